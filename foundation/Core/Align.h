#pragma once

namespace Vantor::Core::Align {

// Skins see these as numbers, in this order.

enum class EHAlign { Left, Center, Right };
enum class EVAlign { Top, Center, Bottom };

} // namespace Vantor::Core::Align

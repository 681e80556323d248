#pragma once

#include <cstddef>

namespace Vantor::Graphics {

/// A share of the memory that all pixels and cells of a plug-in file may take together. Skins say
/// how many pictures there are and how large, so whoever keeps such memory for them holds one of
/// these as long, and draws nothing when it is refused. Shares may be on different threads.
class CPixelAllowance {
public:
    static constexpr std::size_t kTotalBytes = std::size_t{1} << 30;

    CPixelAllowance() = default;
    CPixelAllowance(CPixelAllowance&& other);
    ~CPixelAllowance() { Resize(0); }

    /// False, and the share stays as it was, when that much is not left.
    bool Resize(std::size_t bytes);
    static std::size_t GetBytesLeft();

private:
    std::size_t bytes_ = 0;
};

} // namespace Vantor::Graphics

#pragma once

#include "foundation/Containers/INamedAttributes.h"

namespace Vantor::AppEngine {

/// Replaces "$name$" in all values of the target by the value of that name, or else by its default,
/// and returns whether any changed. Stops once the target has grown beyond what the expansion
/// budget allows an element, so that refusing it comes cheap.
bool SubstituteReferences(Containers::INamedAttributes& target,
                          const Containers::IConstNamedAttributes& values,
                          const Containers::IConstNamedAttributes* defaults = nullptr);

} // namespace Vantor::AppEngine

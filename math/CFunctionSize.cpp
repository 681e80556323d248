/*
 * Measures functions by letting them serialize into a stream that stores nothing and only adds up
 * sizes and watches the nesting.
 */
#include "math/CFunctionSize.h"

#include "foundation/Serialization/ISerializable.h"

namespace Vantor::Math {

bool CFunctionSize::WriteObject(const char*, const Serialization::ISerialize& object) {
    // Checked before Serialize goes deeper: 1500 nested levels are entered, the next one is
    // refused, and the flag then stays set.
    isTooDeep_ |= depth_ == kMaxDepth;
    if (!Count(kObjectBytes)) return false;
    ++depth_;
    object.Serialize(*this);
    --depth_;
    return !IsTooLarge();
}

bool CFunctionSize::Count(std::size_t bytes) {
    bytes_ += bytes;
    return !IsTooLarge();
}

} // namespace Vantor::Math

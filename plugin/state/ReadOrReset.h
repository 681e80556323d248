#pragma once

#include "foundation/Serialization/CMemDataObject.h"

namespace Vantor::Audio::Plugin {

/// Reads a part of a state. When a whole document lacks it, the part reads an empty one instead and
/// so takes its defaults.
inline void ReadOrReset(const Serialization::IReadDataStream& stream, const char* name,
                        Serialization::IDeSerialize& part) {
    // Tells a part that is missing from one that misses something itself.
    struct CFinder : Serialization::IDeSerialize {
        explicit CFinder(Serialization::IDeSerialize& object) : part(object) {}
        bool DeSerialize(const Serialization::IReadDataStream& content) override {
            isFound = true;
            return part.DeSerialize(content);
        }
        Serialization::IDeSerialize& part;
        bool isFound = false;
    };

    CFinder finder(part);
    stream.ReadObject(name, finder);
    if (!finder.isFound && !stream.IsIncremental())
        part.DeSerialize(Serialization::CMemDataObject());
}

} // namespace Vantor::Audio::Plugin

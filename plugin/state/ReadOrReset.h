#pragma once

#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/Reading.h"

namespace Vantor::Audio::Plugin {

/// Reads a part of a state. When a whole document lacks it, the part reads an empty one instead and
/// so takes its defaults.
inline void ReadOrReset(const Serialization::IReadDataStream& stream, const char* name,
                        Serialization::IDeSerialize& part) {
    if (!stream.ReadObject(name, part) && !stream.IsIncremental() && !HasObject(stream, name))
        part.DeSerialize(Serialization::CMemDataObject());
}

} // namespace Vantor::Audio::Plugin

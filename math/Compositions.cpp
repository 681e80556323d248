/*
 * Stores and reads the two members of each composition under separate keys. Both members are tried
 * even if the first one fails.
 */
#include "math/Compositions.h"

namespace Vantor::Math {

bool CBinaryFunctionComposition::Serialize(Serialization::IWriteDataStream& stream) const {
    const bool isFunctionWritten = function_.Write(stream, "function");
    // The call stands left of the && so that it runs even when the function could not be written.
    return binaryFunction_.Write(stream, "binaryFunction") && isFunctionWritten;
}

bool CBinaryFunctionComposition::DeSerialize(const Serialization::IReadDataStream& stream) {
    const bool isFunctionRead = function_.Read(stream, "function");
    const bool isBinaryFunctionRead = binaryFunction_.Read(stream, "binaryFunction");
    // What an increment leaves out counts as unchanged, not as a failure.
    return (isFunctionRead && isBinaryFunctionRead) || stream.IsIncremental();
}

bool CConstantComposition::Serialize(Serialization::IWriteDataStream& stream) const {
    const bool isFunctionWritten = function_.Write(stream, "function");
    return constant_.Write(stream, "constFunction") && isFunctionWritten;
}

bool CConstantComposition::DeSerialize(const Serialization::IReadDataStream& stream) {
    const bool isFunctionRead = function_.Read(stream, "function");
    // As in writing, the second member is read first in the expression, so an earlier failure
    // cannot skip it.
    return constant_.Read(stream, "constFunction") && isFunctionRead;
}

} // namespace Vantor::Math

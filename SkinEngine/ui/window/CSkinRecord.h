#pragma once

#include "foundation/Serialization/ISerializable.h"
#include "foundation/System/threads/CCriticalSection.h"

#include <memory>
#include <optional>

namespace Vantor::AppEngine {

class CSkinModelState;

/// The persistent values of a skin window, as they are saved and as they wait for the next skin. A
/// member of the window, which keeps it current and takes over what was read when its turn comes.
/// Any thread may read and write it; no call waits for the window's.
///
/// Values that were read stay, and are written back, until a skin has had objects of their names:
/// the skin that is shown may only stand in for the one that they belong to.
class CSkinRecord : public Serialization::ISerializable {
public:
    /// Nobody changes the values once they are handed out.
    using CValuesPtr = std::shared_ptr<const CSkinModelState>;
    struct CReadValues {
        CValuesPtr values;
        bool isIncremental;
    };

    CSkinRecord();

    bool Serialize(Serialization::IWriteDataStream& stream) const override;
    bool DeSerialize(const Serialization::IReadDataStream& stream) override;

    /// Ignored while values that were read wait for the skin: these are newer.
    void Keep(std::shared_ptr<CSkinModelState> live);
    /// Has the present values outlast skins that do not name them, like values that were read.
    void Reserve();

    /// The values that were read and have not been taken yet.
    std::optional<CReadValues> TakeReadValues();
    /// For a new skin, whatever their origin.
    CValuesPtr TakeValues();

private:
    mutable System::CCriticalSection lock_;
    CValuesPtr values_;
    CValuesPtr reserved_; // those among them that no skin has named
    std::optional<CReadValues> read_;
};

} // namespace Vantor::AppEngine

/*
 * Holds the current skin values as a shared snapshot behind one lock, for saving and for handing
 * to a skin. DeSerialize and Keep swap in another snapshot instead of editing the present one,
 * which others may still hold. A snapshot that was read blocks Keep until TakeReadValues or
 * TakeValues clears it.
 */
#include "SkinEngine/ui/window/CSkinRecord.h"

#include "SkinEngine/model/state/CSkinModelState.h"
#include "foundation/Core/CAutoLock.h"

#include <utility>

namespace Vantor::AppEngine {

using Core::CAutoLock;

namespace {

constexpr int kVersion = 2;

} // namespace

CSkinRecord::CSkinRecord() : values_(std::make_shared<CSkinModelState>()), reserved_(values_) {}

bool CSkinRecord::Serialize(Serialization::IWriteDataStream& stream) const {
    const CAutoLock lock(lock_);
    // With & instead of &&, both writes are attempted even when one fails.
    return stream.WriteInt("version", kVersion) & stream.WriteObject("state", *values_);
}

bool CSkinRecord::DeSerialize(const Serialization::IReadDataStream& stream) {
    const CAutoLock lock(lock_);
    const auto values = std::make_shared<CSkinModelState>();
    if (stream.IsIncremental()) values->Add(*values_, *values);
    stream.ReadObject("state", *values);
    values->TakeOver(*values_);

    // A step on top of a whole state that the skin has not seen yet is a whole state.
    const bool followsWholeState = read_ && !read_->isIncremental;
    read_ = {values, stream.IsIncremental() && !followsWholeState};
    values_ = reserved_ = values;
    return true;
}

void CSkinRecord::Keep(std::shared_ptr<CSkinModelState> live) {
    // Declared before the lock, hence destroyed after it: what it holds is released once the lock
    // is free.
    CValuesPtr old; // may close a hosted plug-in, for which nobody is to wait
    const CAutoLock lock(lock_);
    if (read_) return;
    const auto reserved = std::make_shared<CSkinModelState>();
    reserved->Add(*reserved_, *live);
    live->Add(*reserved, *live);
    reserved_ = reserved;
    old = std::exchange(values_, std::move(live));
}

void CSkinRecord::Reserve() {
    const CAutoLock lock(lock_);
    reserved_ = values_;
}

std::optional<CSkinRecord::CReadValues> CSkinRecord::TakeReadValues() {
    const CAutoLock lock(lock_);
    return std::exchange(read_, std::nullopt);
}

CSkinRecord::CValuesPtr CSkinRecord::TakeValues() {
    const CAutoLock lock(lock_);
    // Handed out here, the values must not come a second time through TakeReadValues.
    read_.reset();
    return values_;
}

} // namespace Vantor::AppEngine

#pragma once

#include "datamodel/Objects/captured/ICaptureObjects.h"
#include "datamodel/Objects/descriptions/CStringInfo.h"
#include "datamodel/TCaptureEvents.h"
#include "foundation/Core/CCharString.h"

#include <string>

namespace Vantor::DataModel::Objects {

/// A text that stays as it was built, for where a capture object is asked for.
class CConstCaptureString : public TDescribedCapture<IConstCaptureString, CStringInfo> {
public:
    explicit CConstCaptureString(const char* text) : value_(Core::OrEmpty(text)) {}

    /// Never null; valid until the text changes.
    const char* GetValue() const override { return value_.c_str(); }

protected:
    std::string value_;
};

/// A described text. Null counts as the empty text.
class CCaptureString : public TCaptureGesture<CConstCaptureString, ICaptureString> {
public:
    CCaptureString() : TCaptureGesture(nullptr) {}

    void SetValue(const char* text) override;

protected:
    /// Runs for every new text, before the listeners hear of it.
    virtual void StoreValue(const char* text) { value_ = text; }
};

} // namespace Vantor::DataModel::Objects

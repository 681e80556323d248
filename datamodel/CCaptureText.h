#pragma once

#include "datamodel/TCaptureEvents.h"
#include "datamodel/TICaptureValue.h"
#include "foundation/Core/CCharString.h"

#include <string>

namespace Vantor::DataModel {

/// A text of the user interface, without a description. Unlike a described text it tells its
/// listeners of every text set, also of the same one.
class CCaptureText : public TCaptureGesture<TCaptureEvents<TIConstCaptureValue<const char*>>,
                                            TICaptureValue<const char*>> {
public:
    explicit CCaptureText(const char* text) : value_(Core::OrEmpty(text)) {}

    const char* GetValue() const override { return value_.c_str(); }

    void SetValue(const char* text) override {
        value_ = Core::OrEmpty(text);
        NotifyValueChanged();
    }

private:
    std::string value_;
};

} // namespace Vantor::DataModel

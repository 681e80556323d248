#pragma once

#include "datamodel/Objects/descriptions/IProductInfo.h"
#include "foundation/Core/events/CEventProvider.h"

#include <string>

namespace Vantor::Audio::DSP {

class IConstFilterProductInfo : public virtual DataModel::Objects::IConstProductInfo {
public:
    /// 0 analysis, 1 and 3 mastering, 2, 4 and 5 effect, 7 synth, 8 generator; 9 is not known.
    virtual int GetCategory() const = 0;
};

/// The product information of a filter or a plug-in. Its texts are never null; the comment is the
/// description of the product.
class CFilterProductInfo : public virtual IConstFilterProductInfo {
public:
    CFilterProductInfo(const char* vendor, const char* name, const char* version,
                       const char* copyright, const char* description, int category,
                       const char* shortName);
    explicit CFilterProductInfo(const IConstFilterProductInfo& source);
    CFilterProductInfo(const CFilterProductInfo& source);
    CFilterProductInfo& operator=(const CFilterProductInfo&) = delete;

    const char* GetName() const override { return name_.c_str(); }
    const char* GetComment() const override { return description_.c_str(); }
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }
    const char* GetVendor() const override { return vendor_.c_str(); }
    /// The name when there is no shorter one.
    const char* GetShortName() const override;
    const char* GetVersion() const override { return version_.c_str(); }
    const char* GetCopyright() const override { return copyright_.c_str(); }
    int GetCategory() const override { return category_; }

    // Each announces a change, and only a change.
    void SetName(const char* text) { Set(name_, text); }
    void SetDescription(const char* text) { Set(description_, text); }
    void SetVendor(const char* text) { Set(vendor_, text); }
    void SetCopyright(const char* text) { Set(copyright_, text); }
    void SetCategory(int category);
    void CopyFrom(const IConstFilterProductInfo& source);

private:
    void Set(std::string& field, const char* text);

    std::string vendor_;
    std::string name_;
    std::string shortName_;
    std::string version_;
    std::string copyright_;
    std::string description_;
    int category_ = 0;
    mutable Core::CEventProvider changedEvent_;
};

} // namespace Vantor::Audio::DSP

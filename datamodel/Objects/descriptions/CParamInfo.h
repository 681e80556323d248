#pragma once

#include "datamodel/Objects/descriptions/CLinearPositionMapper.h"
#include "datamodel/Objects/descriptions/IParamInfo.h"
#include "foundation/Core/TOwnership.h"
#include "foundation/Core/events/CEventProvider.h"
#include "foundation/Core/values/TStoredValue.h"

namespace Vantor::DataModel::Objects {

/// The description of a parameter, kept by the parameter's owner.
///
/// Without a mapper of its own it maps its range evenly and follows every change of it. A copy owns
/// a mapper frozen at the range it was copied with: whoever changes that range sets a new mapper.
class CParamInfo : public virtual IParamInfo {
public:
    /// Takes over converter and mapper; null gives the number format of the type and the even
    /// mapping.
    explicit CParamInfo(int type = kFloat, const char* name = "", const char* unit = "",
                        const char* comment = "", const IParamValueToText* converter = nullptr,
                        double min = 0, double max = 0, double defaultValue = 0,
                        const IParamPositionMapper* mapper = nullptr);
    explicit CParamInfo(const IConstParamInfo& source);
    CParamInfo(const CParamInfo& source);
    CParamInfo& operator=(const IConstParamInfo& source);
    CParamInfo& operator=(const CParamInfo& source);

    const char* GetName() const override { return name_.Get(); }
    const char* GetComment() const override { return comment_.Get(); }
    Core::IEventProvider& GetChangedEvent() const override { return changedEvent_; }
    int GetType() const override { return type_; }
    const char* GetUnit() const override { return unit_.Get(); }
    const IParamValueToText* GetValueToText() const override { return valueToText_.GetObject(); }
    const IParamPositionMapper* GetPositionMapper() const override {
        return positionMapper_.GetObject();
    }
    double GetMin() const override { return min_; }
    double GetDefault() const override { return default_; }
    double GetMax() const override { return max_; }

    void SetType(int type) override;
    void SetName(const char* name) override;
    void SetUnit(const char* unit) override;
    void SetComment(const char* comment) override;
    void SetMin(double min) override;
    void SetDefault(double value) override;
    void SetMax(double max) override;
    /// Neither may be null.
    void SetValueToText(const IParamValueToText* converter, bool owned) override;
    virtual void SetPositionMapper(const IParamPositionMapper* mapper, bool owned);

    /// The source has both a converter and a mapper.
    void CopyFrom(const IConstParamInfo& source) override;

private:
    int type_;
    Core::TStoredValue<const char*> name_;
    Core::TStoredValue<const char*> unit_;
    Core::TStoredValue<const char*> comment_;
    double min_;
    double max_;
    double default_;
    CLinearPositionMapper linearMapper_;
    Core::TOwnership<const IParamValueToText> valueToText_;
    Core::TOwnership<const IParamPositionMapper> positionMapper_;
    mutable Core::CEventProvider changedEvent_;
};

} // namespace Vantor::DataModel::Objects

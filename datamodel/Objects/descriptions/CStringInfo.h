#pragma once

#include "datamodel/CObjectInfo.h"
#include "datamodel/Objects/descriptions/IStringInfo.h"

namespace Vantor::DataModel::Objects {

/// The description of a text. The inputs of filters start with its default; a
/// CCaptureString starts empty whatever it says.
class CStringInfo : public CObjectInfo, public virtual IConstStringInfo {
public:
    CStringInfo() = default;
    explicit CStringInfo(const IConstStringInfo& source);
    CStringInfo(const CStringInfo&) = default;
    CStringInfo& operator=(const IConstStringInfo& source);
    CStringInfo& operator=(const CStringInfo& source);

    const char* GetDefaultValue() const override { return defaultValue_.c_str(); }
    void SetDefaultValue(const char* text);

    using CObjectInfo::CopyFrom;
    void CopyFrom(const IConstStringInfo& source);

private:
    std::string defaultValue_;
};

} // namespace Vantor::DataModel::Objects

#pragma once

#include "foundation/Serialization/IObjectClipboard.h"
#include "foundation/System/IClipboard.h"

#include <optional>
#include <string>

namespace Vantor::Serialization {

class CXmlDataObject;

/// Puts objects on the system's clipboard as XML documents. Made on the stack for one operation,
/// on the thread of the user interface.
class CObjectClipboard : public IObjectClipboard {
public:
    explicit CObjectClipboard(System::IClipboard& clipboard) : clipboard_(clipboard) {}

    bool Clear() override { return clipboard_.Clear(); }
    bool CopyObject(const ISerialize& object, const char* name, const char* category) override;
    bool CopyTypedObject(const ITypeSerializable& object, const char* name,
                         const char* category) override;
    bool CanPasteObject(const char* name, const char* category) const override;
    bool CanPasteTypedObject(const char* interfaceId, const char* category) const override;
    bool PasteObject(IDeSerialize& object, const char* name, const char* category) const override;

private:
    struct CFormat {
        std::string name;
        std::string dataType;
    };

    bool Copy(const ISerialize& object, const char* classId, const char* name,
              const char* category);
    std::optional<CFormat> FindFormat(const char* name, const char* category) const;
    bool Load(const CFormat& format, CXmlDataObject& document) const;
    void* CreatePastedObjectAs(const char* interfaceId, const char* category) const override;

    System::IClipboard& clipboard_;
};

} // namespace Vantor::Serialization

#include "foundation/Serialization/CObjectClipboard.h"

#include "foundation/Core/CCharString.h"
#include "foundation/Runtime/CObjectsFactory.h"
#include "foundation/Serialization/Values.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"

#include <string_view>

namespace Vantor::Serialization {
namespace {

// The format names and documents are shared with every version of the plug-ins that may be running.
constexpr std::string_view kPrefix = "_MirevalAudio_-[";
constexpr std::string_view kSeparator = "]-";

std::string MakeFormatName(const char* category, const char* dataType) {
    return std::string(kPrefix) + Core::OrEmpty(category) + std::string(kSeparator) +
           Core::OrEmpty(dataType);
}

/// The data type in the name of one of our formats, if it is of the category.
std::optional<std::string> GetDataType(std::string_view format, const char* category) {
    const auto separator = format.find(kSeparator);
    if (!format.starts_with(kPrefix) || separator == std::string_view::npos) return {};
    const auto found = format.substr(kPrefix.size(), separator - kPrefix.size());
    if (category && found != category) return {};
    return std::string(format.substr(separator + kSeparator.size()));
}

} // namespace

bool CObjectClipboard::CopyObject(const ISerialize& object, const char* name,
                                  const char* category) {
    return Copy(object, nullptr, name, category);
}

bool CObjectClipboard::CopyTypedObject(const ITypeSerializable& object, const char* name,
                                       const char* category) {
    return Copy(object, object.GetClassId(), name, category);
}

bool CObjectClipboard::Copy(const ISerialize& object, const char* classId, const char* name,
                            const char* category) {
    CXmlDataObject document("ClipboardData");
    Core::CCharString text;
    if (classId && !document.WriteString("DataType", classId)) return false;
    if (!document.WriteObject("Data", object) || !document.Print(text)) return false;
    return clipboard_.SetData(text.GetString(), text.GetLength() + 1,
                              MakeFormatName(category, name ? name : classId).c_str());
}

std::optional<CObjectClipboard::CFormat> CObjectClipboard::FindFormat(const char* name,
                                                                      const char* category) const {
    const auto formats = clipboard_.GetFormats();
    if (!formats) return {};
    for (formats->First(); !formats->IsEnd(); formats->Next()) {
        const std::string format = Core::OrEmpty(formats->GetValue());
        const auto dataType = GetDataType(format, category);
        if (!dataType) continue;
        if (!name || *dataType == name || Runtime::IsObjectRegistered(dataType->c_str(), name))
            return CFormat{format, *dataType};
    }
    return {};
}

bool CObjectClipboard::Load(const CFormat& format, CXmlDataObject& document) const {
    const auto buffer = clipboard_.GetData(format.name.c_str());
    return buffer && document.Parse(static_cast<const char*>(buffer->GetData()), buffer->GetSize());
}

bool CObjectClipboard::CanPasteObject(const char* name, const char* category) const {
    return FindFormat(name, category).has_value();
}

bool CObjectClipboard::CanPasteTypedObject(const char* interfaceId, const char* category) const {
    if (!interfaceId) return false;
    const auto format = FindFormat(interfaceId, category);
    if (!format) return false;
    if (Runtime::IsObjectRegistered(format->dataType.c_str(), interfaceId)) return true;
    CXmlDataObject document("Root");
    Core::CCharString classId;
    return Load(*format, document) && ReadValue(document, "DataType", classId) &&
           Runtime::IsObjectRegistered(classId, interfaceId);
}

bool CObjectClipboard::PasteObject(IDeSerialize& object, const char* name,
                                   const char* category) const {
    const auto format = FindFormat(name, category);
    CXmlDataObject document("Root");
    return format && Load(*format, document) && document.ReadObject("Data", object);
}

void* CObjectClipboard::CreatePastedObjectAs(const char* interfaceId, const char* category) const {
    const auto format = FindFormat(interfaceId, category);
    CXmlDataObject document("Root");
    Core::CCharString classId;
    if (!format || !Load(*format, document) || !ReadValue(document, "DataType", classId))
        return nullptr;
    return Runtime::CreateObject(classId, interfaceId);
}

} // namespace Vantor::Serialization

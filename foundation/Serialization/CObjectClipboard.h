#pragma once

#include "foundation/Runtime/ClassIds.h"
#include "foundation/Serialization/ISerializable.h"
#include "foundation/System/IClipboard.h"

#include <optional>
#include <string>

namespace Vantor::Serialization {

class CXmlDataObject;

/// Copies objects to the clipboard and pastes them back. Made on the stack for one operation.
///
/// An object is found again by its category, which names who may paste it, and its data type: the
/// name given when copying, or else the class of a typed object. A paste that gives an interface
/// identifier as the name also finds objects of every class that has this interface. Only the first
/// object that fits is looked at. Null stands for any name and any category.
class CObjectClipboard {
public:
    explicit CObjectClipboard(System::IClipboard& clipboard) : clipboard_(clipboard) {}

    /// Copying adds to what is there: clear first.
    bool Clear() { return clipboard_.Clear(); }
    bool CopyObject(const ISerialize& object, const char* name, const char* category);
    /// The object's class is copied too, so that pasting can create it.
    bool CopyTypedObject(const ITypeSerializable& object, const char* name, const char* category);

    bool CanPasteObject(const char* name, const char* category) const;
    /// Whether CreatePastedObject can create it.
    bool CanPasteTypedObject(const char* interfaceId, const char* category) const;
    bool PasteObject(IDeSerialize& object, const char* name, const char* category) const;

    /// A new object of the class that was copied, or null. It is empty: hand it to PasteObject.
    template <class Interface>
    std::unique_ptr<Interface> CreatePastedObject(const char* category) const {
        return std::unique_ptr<Interface>(static_cast<Interface*>(
            CreatePastedObject(Runtime::kInterfaceIdOf<Interface>, category)));
    }

private:
    struct CFormat {
        std::string name;
        std::string dataType;
    };

    bool Copy(const ISerialize& object, const char* classId, const char* name,
              const char* category);
    std::optional<CFormat> FindFormat(const char* name, const char* category) const;
    bool Load(const CFormat& format, CXmlDataObject& document) const;
    void* CreatePastedObject(const char* interfaceId, const char* category) const;

    System::IClipboard& clipboard_;
};

} // namespace Vantor::Serialization

#pragma once

#include "foundation/Runtime/ClassIds.h"
#include "foundation/Serialization/ISerializable.h"

#include <memory>

namespace Vantor::Serialization {

/// Copies objects to a clipboard and pastes them back.
///
/// An object is found again by its category, which names who may paste it, and its data type: the
/// name given when copying, or else the class of a typed object. A paste that gives an interface
/// identifier as the name also finds objects of every class that has this interface. Only the first
/// object that fits is looked at. Null stands for any name and any category.
class IObjectClipboard {
public:
    virtual ~IObjectClipboard() = default;

    /// Copying adds to what is there: clear first.
    virtual bool Clear() = 0;
    virtual bool CopyObject(const ISerialize& object, const char* name, const char* category) = 0;
    /// The object's class is copied too, so that pasting can create it.
    virtual bool CopyTypedObject(const ITypeSerializable& object, const char* name,
                                 const char* category) = 0;

    virtual bool CanPasteObject(const char* name, const char* category) const = 0;
    /// Whether CreatePastedObject can create it.
    virtual bool CanPasteTypedObject(const char* interfaceId, const char* category) const = 0;
    virtual bool PasteObject(IDeSerialize& object, const char* name,
                             const char* category) const = 0;

    /// A new object of the class that was copied, or null. It is empty: hand it to PasteObject.
    template <class Interface>
    std::unique_ptr<Interface> CreatePastedObject(const char* category) const {
        return std::unique_ptr<Interface>(static_cast<Interface*>(
            CreatePastedObjectAs(Runtime::kInterfaceIdOf<Interface>, category)));
    }

private:
    virtual void* CreatePastedObjectAs(const char* interfaceId, const char* category) const = 0;
};

} // namespace Vantor::Serialization

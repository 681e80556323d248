#pragma once

#include "foundation/Containers/IVector.h"
#include "foundation/Core/CCharString.h"
#include "foundation/CoreUtilities/TCollection.h"

namespace Vantor::Containers {

template <class T>
class IFolder {
public:
    virtual const char* GetName() const = 0;
    virtual IVector<T>& GetItems() = 0;
    virtual IVector<IFolder<T>>& GetSubFolders() = 0;
    virtual ~IFolder() = default;
};

/// A named tree of entries C, published as T. Copies are deep. The owner fills the collections.
template <class T, class C>
class Folder : public virtual IFolder<T> {
public:
    using Items = CoreUtilities::TDynamicCollection<C, T, IVector<T>>;
    using SubFolders = CoreUtilities::TDynamicCollection<Folder, IFolder<T>, IVector<IFolder<T>>>;

    explicit Folder(const char* name = nullptr) : name_(name) {}

    const char* GetName() const override { return name_; }
    Items& GetItems() override { return items_; }
    SubFolders& GetSubFolders() override { return subFolders_; }

private:
    Core::CCharString name_;
    SubFolders subFolders_;
    Items items_;
};

} // namespace Vantor::Containers

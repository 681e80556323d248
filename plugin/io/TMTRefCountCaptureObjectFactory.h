#pragma once

#include "datamodel/Objects/captured/IDynamicPropertyValue.h"
#include "datamodel/Objects/descriptions/DefaultValues.h"
#include "foundation/Core/CAutoLock.h"
#include "foundation/Core/RefCountItem.h"
#include "foundation/System/threads/CCriticalSection.h"
#include "math/IBinaryFunction.h"
#include "math/IFunction.h"
#include "plugin/io/TMTCaptureFactory.h"

#include <atomic>
#include <utility>
#include <vector>

namespace Vantor::Audio::Plugin {

/// An input of a filter that is no number. Any thread may set and copy it while the audio thread
/// takes it over.
///
/// Each value is an item that never changes. The audio thread only counts references: an item that
/// was replaced is kept until nobody else has it, and then freed by the next SetValue or by
/// ReleaseUnusedItems, neither of which belongs on the audio thread.
template <class T, class Info, class CInfo>
class TMTRefCountCaptureObjectFactory : public TMTCaptureFactory<T, Info, CInfo> {
public:
    using CItem = Core::IRefCountItem<T>;
    using CItemPtr = Core::RefCountItemPtr<T>;
    using Created = typename Core::TIConstValueFactory<T>::Created;

    /// Holds the default value. The lock guards which item is the present one.
    TMTRefCountCaptureObjectFactory(const Info& info, Core::ILock& lock)
        : lock_(lock), item_(MakeItem(DataModel::Objects::GetDefaultValue(info))) {
        this->GetInfo() = CInfo(info);
    }

    /// The lock that it shares with all of its kind: while it is held, nobody else sets a value.
    void Lock() const { lock_.Lock(); }
    void Unlock() const { lock_.Unlock(); }

    Created CreateValue() const override { return CloneValue(GetItem()->Get()); }

    /// Does nothing when the value is known to be the present one.
    void SetValue(T value) override {
        const bool isNew = !IsSame(value, GetItem()->Get());
        if (isNew) Replace(MakeItem(value));
        ReleaseUnusedItems();
        if (isNew) this->NotifyValueChanged();
    }

    /// Sets the default value.
    void Reset() {
        const Info& info = this->GetInfo();
        SetValue(DataModel::Objects::GetDefaultValue(info));
    }

    CItemPtr GetItem() const {
        const Core::CAutoLock lock(lock_);
        return item_;
    }

    /// Whether there is a value that TakeItem has not handed out yet.
    bool IsChanged() const { return isChanged_; }

    /// For the audio thread, which holds the lock.
    CItem* TakeItem() {
        isChanged_ = false;
        return item_;
    }

    void ReleaseUnusedItems() {
        const Core::CAutoLock lock(retiredLock_);
        std::erase_if(retiredItems_, [](const CItemPtr& item) { return item->GetRefCount() == 1; });
    }

private:
    static bool IsSame(const char* a, const char* b) { return Core::StringsEqual(a, b); }
    static bool IsSame(const DataModel::Objects::IDynamicPropertyValue& a,
                       const DataModel::Objects::IDynamicPropertyValue& b) {
        return a.IsEqual(b);
    }
    static bool IsSame(const Math::IFunction& a, const Math::IFunction& b) { return &a == &b; }
    static bool IsSame(const Math::IBinaryFunction& a, const Math::IBinaryFunction& b) {
        return &a == &b;
    }

    static CItem* CreateItem(const char* text) {
        return new Core::MTRefCountItem<const char*, Core::CCharString>(text);
    }
    template <class Object>
    static CItem* CreateItem(const Object& object) {
        return new Core::MTRefCountItem<T, Core::OwnedPtr<const Object>>(object.Clone());
    }

    static CItemPtr MakeItem(T value) {
        CItem* const item = CreateItem(value);
        const CItemPtr pointer(*item);
        item->Release();
        return pointer;
    }

    void Replace(CItemPtr item) {
        {
            const Core::CAutoLock lock(lock_);
            std::swap(item_, item);
            isChanged_ = true;
        }
        const Core::CAutoLock lock(retiredLock_);
        retiredItems_.push_back(item);
    }

    Core::ILock& lock_;
    CItemPtr item_;
    std::atomic<bool> isChanged_ = true;
    System::CCriticalSection retiredLock_; // the other one is never taken under it
    std::vector<CItemPtr> retiredItems_;
};

} // namespace Vantor::Audio::Plugin

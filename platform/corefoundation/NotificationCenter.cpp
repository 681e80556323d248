#include "platform/corefoundation/NotificationCenter.h"

#include <algorithm>

namespace {

const platform::Registered<NSNotification> registeredNotification;
const platform::Registered<NSNotificationCenter> registeredCenter;

using CenterRef = platform::Ref<NSNotificationCenter>;
__attribute__((init_priority(102))) const CenterRef center =
    CenterRef::Adopt(platform::Create<NSNotificationCenter>());

} // namespace

platform::MethodList NSNotification::Methods() {
    using platform::Method;
    return {Method<&NSNotification::name>("name"), Method<&NSNotification::object>("object")};
}

platform::MethodList NSNotificationCenter::Methods() {
    using platform::Method;
    return {
        platform::ClassMethod<&NSNotificationCenter::defaultCenter>("defaultCenter"),
        Method<&NSNotificationCenter::addObserver>("addObserver:selector:name:object:"),
        Method<&NSNotificationCenter::removeObserver>("removeObserver:name:object:"),
        Method<&NSNotificationCenter::postNotificationName>("postNotificationName:object:"),
    };
}

NSNotificationCenter* NSNotificationCenter::defaultCenter() {
    return center;
}

void NSNotificationCenter::addObserver(id observer, SEL selector, NSString* name, id object) {
    const std::scoped_lock lock(mutex_);
    observations_.push_back(
        std::make_shared<Observation>(Observation{observer, selector, name, object}));
}

void NSNotificationCenter::removeObserver(id observer, NSString* name, id object) {
    const std::scoped_lock lock(mutex_);
    std::erase_if(observations_, [&](const Shared& observation) {
        observation->removed |= observation->observer == observer &&
                                (!name || CFEqual(observation->name.Get(), name)) &&
                                (!object || observation->object == object);
        return observation->removed;
    });
}

void NSNotificationCenter::postNotificationName(NSString* name, id object) {
    std::vector<Shared> matching;
    {
        const std::scoped_lock lock(mutex_);
        // The object first: thousands of views may watch for the same name, each of its own.
        for (const Shared& observation : observations_) {
            if ((!observation->object || observation->object == object) &&
                (!observation->name || CFEqual(observation->name.Get(), name))) {
                matching.push_back(observation);
            }
        }
    }
    if (matching.empty()) return;

    const auto notification =
        platform::Ref<NSNotification>::Adopt(platform::Create<NSNotification>(name, object));
    for (const Shared& observation : matching) {
        const platform::Ref<objc_object> observer = ObserverOf(*observation);
        if (!observer) continue;
        const IMP method = class_getMethodImplementation(observer->isa, observation->selector);
        reinterpret_cast<void (*)(id, SEL, id)>(method)(observer, observation->selector,
                                                        notification.Get());
    }
}

bool NSNotificationCenter::IsObserved(const objc_object* observer, std::string_view name,
                                      const objc_object* object) {
    const std::scoped_lock lock(mutex_);
    return std::ranges::any_of(observations_, [&](const Shared& observation) {
        return observation->observer == observer && observation->object == object &&
               observation->name && observation->name->Text() == name;
    });
}

platform::Ref<objc_object> NSNotificationCenter::ObserverOf(const Observation& observation) {
    const std::scoped_lock lock(mutex_);
    return observation.removed ? nullptr : observation.observer;
}

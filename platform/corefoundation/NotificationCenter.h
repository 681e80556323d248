#pragma once

#include "platform/corefoundation/String.h"

#include <memory>
#include <mutex>

struct NSNotification : platform::Object {
    static constexpr const char* ClassName = "NSNotification";
    using Super = platform::Object;
    static platform::MethodList Methods();

    NSNotification(NSString* name, id object) : name_(name), object_(object) {}

    NSString* name() const { return name_; }
    id object() const { return object_; }

private:
    const platform::Ref<NSString> name_;
    const platform::Ref<objc_object> object_;
};

// Calls the observers of a notification, on the thread that posts it and before posting returns.
// They are not retained, except during their own call, and may be added and removed meanwhile.
struct NSNotificationCenter : platform::Object {
    static constexpr const char* ClassName = "NSNotificationCenter";
    using Super = platform::Object;
    static platform::MethodList Methods();

    static NSNotificationCenter* defaultCenter();

    // A null name or object stands for any; so it does when removing.
    void addObserver(id observer, SEL selector, NSString* name, id object);
    void removeObserver(id observer, NSString* name, id object);
    void postNotificationName(NSString* name, id object);

    // Whether the observer waits for this one notification of this one object.
    bool IsObserved(const objc_object* observer, std::string_view name, const objc_object* object);

private:
    struct Observation {
        id observer;
        SEL selector;
        platform::Ref<NSString> name;
        id object;
        bool removed = false;
    };
    using Shared = std::shared_ptr<Observation>;

    // Null, and nothing retained, when the observation was removed.
    platform::Ref<objc_object> ObserverOf(const Observation& observation);

    std::mutex mutex_;
    std::vector<Shared> observations_;
};

#include "platform/corefoundation/Data.h"

static const platform::Registered<NSData> registered;

platform::MethodList NSData::Methods() {
    using platform::Method;
    return {
        Method<&NSData::initWithBytes>("initWithBytes:length:"),
        Method<&NSData::bytes>("bytes"),
        Method<&NSData::length>("length"),
    };
}

NSData* NSData::initWithBytes(const void* bytes, NSUInteger length) {
    const auto* first = static_cast<const unsigned char*>(bytes);
    if (first) bytes_.assign(first, first + length);
    return this;
}

/*
 * Keeps a stack of the contexts being painted into, with the current one at the end. Push and Pop
 * have to come in pairs; between them the graphics state may be changed, since Push saves it and
 * Pop restores it. The class methods that save and restore act on the current context and do
 * nothing without one.
 */
#include "platform/appkit/views/NSGraphicsContext.h"

namespace {

const platform::Registered<NSGraphicsContext> registered;

std::vector<platform::Ref<NSGraphicsContext>> contexts;

void SaveCurrent() {
    if (NSGraphicsContext* current = NSGraphicsContext::currentContext()) {
        current->saveGraphicsState();
    }
}

void RestoreCurrent() {
    if (NSGraphicsContext* current = NSGraphicsContext::currentContext()) {
        current->restoreGraphicsState();
    }
}

} // namespace

platform::MethodList NSGraphicsContext::Methods() {
    using platform::ClassMethod;
    using platform::Method;
    return {
        Method<&NSGraphicsContext::graphicsPort>("graphicsPort"),
        Method<&NSGraphicsContext::saveGraphicsState>("saveGraphicsState"),
        Method<&NSGraphicsContext::restoreGraphicsState>("restoreGraphicsState"),
        ClassMethod<&NSGraphicsContext::currentContext>("currentContext"),
        ClassMethod<&SaveCurrent>("saveGraphicsState"),
        ClassMethod<&RestoreCurrent>("restoreGraphicsState"),
    };
}

NSGraphicsContext* NSGraphicsContext::currentContext() {
    return contexts.empty() ? nullptr : contexts.back().Get();
}

CGContextRef NSGraphicsContext::Current() {
    const NSGraphicsContext* current = currentContext();
    return current ? current->graphicsPort() : nullptr;
}

void NSGraphicsContext::Push(CGContextRef port) {
    contexts.push_back(
        platform::Ref<NSGraphicsContext>::Adopt(platform::Create<NSGraphicsContext>(port)));
    CGContextSaveGState(port);
}

void NSGraphicsContext::Pop() {
    if (contexts.empty()) return;
    // Restoring comes first because Current reads the entry that pop_back removes. After pushes of
    // A and B, one Pop restores B and leaves A current.
    CGContextRestoreGState(Current());
    contexts.pop_back();
}

#pragma once

#include "platform/objc/Object.h"

#include <CoreGraphics/CGContext.h>

// Where views paint. There is a current one between lockFocus and unlockFocus.
struct NSGraphicsContext : platform::Object {
    static constexpr const char* ClassName = "NSGraphicsContext";
    using Super = platform::Object;
    static platform::MethodList Methods();

    explicit NSGraphicsContext(CGContextRef port) : port_(port) {}

    static NSGraphicsContext* currentContext();
    // The Quartz context of the current one, null when nothing is being painted.
    static CGContextRef Current();

    CGContextRef graphicsPort() const { return port_; }
    void saveGraphicsState() { CGContextSaveGState(port_); }
    void restoreGraphicsState() { CGContextRestoreGState(port_); }

    // Makes a context current until the matching Pop, and keeps its state for after that.
    static void Push(CGContextRef port);
    static void Pop();

private:
    const platform::Ref<CGContext> port_;
};

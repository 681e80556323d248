/*
 * Holds the memory that images draw from and the images themselves, which are views of that
 * memory. The lifetime runs from image to provider: an image holds its provider, and the provider
 * gives the memory back when its last holder lets go.
 */
#pragma once

#include "platform/objc/Object.h"
#include "platform/quartz/PixelBuffer.h"

#include <CoreGraphics/CGDataProvider.h>

struct CGDataProvider : platform::Object {
    static constexpr const char* ClassName = "CGDataProvider";
    using Super = platform::Object;

    CGDataProvider(void* info, const void* data, size_t size,
                   CGDataProviderReleaseDataCallback releaseData)
        : info(info), data(data), size(size), releaseData(releaseData) {}
    ~CGDataProvider() {
        // Without a callback the memory stays the business of whoever supplied it.
        if (releaseData) releaseData(info, data, size);
    }

    void* const info;
    const void* const data;
    const size_t size;
    const CGDataProviderReleaseDataCallback releaseData;
};

struct CGImage : platform::Object {
    static constexpr const char* ClassName = "CGImage";
    using Super = platform::Object;

    // The pixels lie in the provider's memory.
    CGImage(const platform::quartz::PixelBuffer& pixels, CGDataProvider* provider)
        : pixels(pixels), provider(provider) {}

    const platform::quartz::PixelBuffer pixels;
    // Null when something else keeps the pixels alive, as a layer does for the images it is drawn
    // with.
    const platform::Ref<CGDataProvider> provider;
};

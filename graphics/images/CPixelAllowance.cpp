/*
 * Takes shares out of one atomic count of free bytes and returns them on destruction.
 */
#include "graphics/images/CPixelAllowance.h"

#include <atomic>
#include <utility>

namespace Vantor::Graphics {

namespace {

constinit std::atomic<std::size_t> bytesLeft = CPixelAllowance::kTotalBytes;

} // namespace

CPixelAllowance::CPixelAllowance(CPixelAllowance&& other)
    : bytes_(std::exchange(other.bytes_, 0)) {}

bool CPixelAllowance::Resize(std::size_t bytes) {
    if (bytes == bytes_) return true;
    std::size_t left = bytesLeft;
    do {
        // The share's own bytes count as free: with 100 left and 40 held, 140 still fits. A failed
        // exchange reloads left and checks again.
        if (bytes > left + bytes_) return false;
    } while (!bytesLeft.compare_exchange_weak(left, left + bytes_ - bytes));
    bytes_ = bytes;
    return true;
}

std::size_t CPixelAllowance::GetBytesLeft() {
    return bytesLeft;
}

} // namespace Vantor::Graphics

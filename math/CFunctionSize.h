#pragma once

#include "foundation/Serialization/DataStreams.h"

#include <cstddef>

namespace Vantor::Math {

/// Adds up, roughly and in bytes, what function objects take, which also tells what it costs to
/// copy or evaluate them. Whoever builds functions from other functions at a skin's request asks it
/// first: a few steps that each use the last one twice outgrow any memory, and a long chain the
/// stack. It counts what the functions would store, and stops once that is too much.
class CFunctionSize : private Serialization::IWriteDataStream {
public:
    /// What the past of a parameter or a curve keeps within, so that others can build on it.
    static constexpr std::size_t kMaxHistoryBytes = 16 << 20;

    CFunctionSize() = default;
    explicit CFunctionSize(const Serialization::ISerialize& function) { Add(function); }

    void Add(const Serialization::ISerialize& function) { WriteObject("", function); }

    std::size_t GetBytes() const { return bytes_; }
    bool IsTooLarge() const { return bytes_ > kMaxBytes || isTooDeep_; }

private:
    /// The largest history, and some 20,000 operations and operands around it.
    static constexpr std::size_t kMaxBytes = kMaxHistoryBytes + (2 << 20);
    /// Half as much again as the deepest formula needs.
    static constexpr int kMaxDepth = 1500;
    static constexpr std::size_t kValueBytes = 8;
    static constexpr std::size_t kObjectBytes = 32;

    bool WriteBool(const char*, const bool&) override { return Count(kValueBytes); }
    bool WriteInt(const char*, const int&) override { return Count(kValueBytes); }
    bool WriteFloat(const char*, const float&) override { return Count(kValueBytes); }
    bool WriteDouble(const char*, const double&) override { return Count(kValueBytes); }
    bool WriteString(const char*, const char*) override { return Count(kValueBytes); }
    bool WriteData(const char*, const void*, int size) override { return Count(size); }
    bool WriteObject(const char*, const Serialization::ISerialize& object) override;

    bool Count(std::size_t bytes);

    std::size_t bytes_ = 0;
    int depth_ = 0;
    bool isTooDeep_ = false;
};

} // namespace Vantor::Math

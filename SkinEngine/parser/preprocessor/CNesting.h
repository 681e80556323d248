#pragma once

namespace Vantor::AppEngine {

/// Counts one level more for as long as it lives.
class CNesting {
public:
    explicit CNesting(int& depth) : depth_(depth) { ++depth_; }
    CNesting(const CNesting&) = delete;
    CNesting& operator=(const CNesting&) = delete;
    ~CNesting() { --depth_; }

private:
    int& depth_;
};

/// One kind of recursion in a skin. Refusing only the call that goes too deep would not do: what
/// calls itself twice would still run 2^depth times. So once one is refused, all are, until the
/// outermost has ended.
class CRecursionBrake {
public:
    [[nodiscard]] CNesting Enter() {
        if (depth_ == 0) isPulled_ = false;
        return CNesting(depth_);
    }
    int GetDepth() const { return depth_; }
    void Pull() { isPulled_ = true; }
    bool IsPulled() const { return isPulled_ && depth_ > 0; }

private:
    int depth_ = 0;
    bool isPulled_ = false;
};

} // namespace Vantor::AppEngine

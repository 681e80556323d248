/*
 * Counts the nesting and the work of the steps that run on one thread. The steps share one
 * thread-local record, which the outermost destructor resets. A refusal only sets a flag there, so
 * the caller has to stop by the false it gets.
 */
#include "datamodel/CChangeStep.h"

#include "datamodel/CCutShortNotice.h"
#include "math/CFunctionSize.h"

namespace Vantor::DataModel {

namespace {

constexpr int kMaxDepth = 256;
constexpr std::size_t kBytesPerStep = 256;
// Comes to 128,000,000 bytes: 500,000 steps that bring no bytes of their own just fit.
constexpr std::size_t kMaxBytes = 500'000 * kBytesPerStep;

} // namespace

struct CChangeStep::CChange {
    static CChange& OfThisThread() {
        static constinit thread_local CChange change;
        return change;
    }

    int depth = 0;
    std::size_t bytes = 0;
    bool isCutShort = false;
    bool isReported = false;
};

CChangeStep::CChangeStep() : change_(CChange::OfThisThread()) {
    ++change_.depth;
}

CChangeStep::~CChangeStep() {
    if (--change_.depth > 0) return;
    const bool isDue = change_.isCutShort && !change_.isReported;
    // The reset precedes the notice, so that steps taken by its listeners begin a new change.
    change_ = {};
    if (isDue) CCutShortNotice::GetInstance().Raise();
}

bool CChangeStep::IsInReach() {
    if (change_.depth <= kMaxDepth) return true;
    Refuse();
    return false;
}

bool CChangeStep::Spend(std::size_t bytes) {
    change_.bytes += kBytesPerStep + bytes;
    if (change_.bytes <= kMaxBytes) return IsInReach();
    Refuse();
    return false;
}

bool CChangeStep::Spend(const Math::CFunctionSize& size) {
    // Too large a function is refused even when its bytes still fit.
    if (size.IsTooLarge()) Refuse();
    return Spend(size.GetBytes()) && !size.IsTooLarge();
}

void CChangeStep::Refuse() {
    change_.isCutShort = true;
}

bool CChangeStep::IsChangeCutShort() const {
    return change_.isCutShort;
}

void CChangeStep::NoteReported() {
    change_.isReported = true;
}

} // namespace Vantor::DataModel

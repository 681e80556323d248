#pragma once

#include <cstddef>

namespace Vantor::Math {
class CFunctionSize;
}

namespace Vantor::DataModel {

/// One step of a change on its way from object to object; it lives on the stack while the step is
/// taken. The outermost step of a thread begins a change, and all steps inside it share one
/// allowance of depth and work. Skins wire objects as they like: without it a long chain would use
/// up the stack, and a few dozen objects that each follow the last one twice would never finish.
///
/// What lies behind a refused step keeps its old value, and the change ends by raising the
/// CCutShortNotice. Not for the audio thread, since the first use on a thread may allocate.
class CChangeStep {
public:
    CChangeStep();
    CChangeStep(const CChangeStep&) = delete;
    CChangeStep& operator=(const CChangeStep&) = delete;
    ~CChangeStep();

    /// Whether a gesture may be passed on. That takes no work, so that one that began also ends.
    bool IsInReach();
    /// Whether a value may be passed on. The bytes are those that it takes to copy or compute it.
    bool Spend(std::size_t bytes = 0);
    /// The same for a function, or several, which may also be too large in themselves.
    bool Spend(const Math::CFunctionSize& size);
    /// For a step that finds its value too large.
    void Refuse();
    /// Whether a step of the running change has been refused so far.
    bool IsChangeCutShort() const;
    /// For who has told the user so: the change raises no notice.
    void NoteReported();

private:
    struct CChange;

    CChange& change_;
};

} // namespace Vantor::DataModel

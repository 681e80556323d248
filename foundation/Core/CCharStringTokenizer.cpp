#include "foundation/Core/CCharStringTokenizer.h"

namespace Vantor::Core {

void CCharStringTokenizer::First() {
    if (source_.IsEmpty()) return Finish();
    Start(1, -1);
    Next();
}

void CCharStringTokenizer::Next() {
    if (direction_ == -1) {
        // The position lies before the current token: step over it first.
        direction_ = 1;
        Next();
    }
    if (position_ >= source_.GetLength()) return Finish();

    const int first = position_ + 1;
    const int separator = source_.FindChar(separator_, first);
    position_ = separator < 0 ? source_.GetLength() : separator;
    token_.SetSubString(source_, first, position_ - 1, false);
}

void CCharStringTokenizer::Last() {
    if (source_.IsEmpty()) return Finish();
    Start(-1, source_.GetLength());
    Previous();
}

void CCharStringTokenizer::Previous() {
    if (direction_ == 1) {
        direction_ = -1;
        Previous();
    }
    if (position_ < 0) return Finish();

    const int last = position_ - 1;
    position_ = last < 0 ? -1 : source_.ReverseFindChar(separator_, last);
    token_.SetSubString(source_, position_ + 1, last, false);
}

void CCharStringTokenizer::Start(int direction, int position) {
    direction_ = direction;
    position_ = position;
    isEnd_ = false;
}

void CCharStringTokenizer::Finish() {
    token_.Clear(false);
    direction_ = 0;
    position_ = source_.GetLength() + 1;
    isEnd_ = true;
}

} // namespace Vantor::Core

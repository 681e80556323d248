#pragma once

#include "foundation/Core/CCharString.h"

namespace Vantor::Core {

/// Walks the parts of a text between separators, in both directions: k separators give k + 1
/// tokens, empty ones included; an empty text gives none. The source must outlive the tokenizer.
class CCharStringTokenizer {
public:
    CCharStringTokenizer(const CCharString& source, char separator)
        : source_(source), separator_(separator) {}

    void First();
    void Next();
    void Last();
    void Previous();
    bool IsEnd() const { return isEnd_; }
    const CCharString& GetToken() const { return token_; }

private:
    void Start(int direction, int position);
    void Finish();

    const CCharString& source_;
    char separator_;
    CCharString token_;
    int position_ = 0; // of the separator where the next token in walking direction begins
    int direction_ = 0;
    bool isEnd_ = false;
};

} // namespace Vantor::Core

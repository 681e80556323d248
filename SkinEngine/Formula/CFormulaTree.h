#pragma once

#include "SkinEngine/Formula/FormulaLexer.h"
#include "SkinEngine/Formula/FormulaParser.h"

#include <memory>
#include <type_traits>

namespace Vantor::Math {

/// The syntax tree of a formula. The generated headers define macros with short names: include this
/// file in nothing but the sources of the formula language.
///
/// The generated code reports errors on the standard error stream. Characters that begin no token
/// are errors, too, but they are skipped and the formula counts.
class CFormulaTree {
public:
    /// Reads the text in place: it must outlive the tree.
    explicit CFormulaTree(const char* formula);

    /// Null when the text is no formula, or a longer or deeper one than skins need.
    pANTLR3_BASE_TREE GetRoot() const { return root_; }

private:
    struct SClose {
        void operator()(pANTLR3_INPUT_STREAM input) const { input->close(input); }
    };
    struct SFree {
        template <class T>
        void operator()(T* object) const {
            object->free(object);
        }
    };
    template <class Pointer, class Deleter = SFree>
    using TOwner = std::unique_ptr<std::remove_pointer_t<Pointer>, Deleter>;

    bool IsTooDeep() const;

    // Each is built on the one before it.
    TOwner<pANTLR3_INPUT_STREAM, SClose> input_;
    TOwner<pFormulaLexer> lexer_;
    TOwner<pANTLR3_COMMON_TOKEN_STREAM> tokens_;
    TOwner<pFormulaParser> parser_;
    pANTLR3_BASE_TREE root_ = nullptr;
};

} // namespace Vantor::Math

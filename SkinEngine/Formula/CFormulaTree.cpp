#include "SkinEngine/Formula/CFormulaTree.h"

#include <algorithm>
#include <cstring>
#include <string>

namespace Vantor::Math {

// Skins come from anywhere, and hosts open editors on threads with small stacks: the parser needs
// more than a kilobyte of stack for each open parenthesis.
static constexpr std::size_t kMaxLength = 8192;
static constexpr int kMaxOpenParentheses = 100;

CFormulaTree::CFormulaTree(const char* formula) {
    const std::size_t length = strnlen(formula, kMaxLength + 1);
    if (length > kMaxLength) return;

    // Every error message repeats the name.
    constexpr std::size_t kMaxNameLength = 80;
    std::string name(formula, std::min(length, kMaxNameLength));
    const auto toBytes = [](const char* text) {
        return reinterpret_cast<pANTLR3_UINT8>(const_cast<char*>(text));
    };

    input_.reset(
        antlr3StringStreamNew(toBytes(formula), ANTLR3_ENC_8BIT, length, toBytes(name.c_str())));
    if (!input_) return;
    lexer_.reset(FormulaLexerNew(input_.get()));
    if (!lexer_) return;
    tokens_.reset(antlr3CommonTokenStreamSourceNew(ANTLR3_SIZE_HINT, TOKENSOURCE(lexer_)));
    if (!tokens_ || IsTooDeep()) return;
    parser_.reset(FormulaParserNew(tokens_.get()));
    if (!parser_) return;

    const pANTLR3_BASE_TREE root = parser_->formula(parser_.get()).tree;
    if (parser_->pParser->rec->state->errorCount == 0) root_ = root;
}

bool CFormulaTree::IsTooDeep() const {
    // The grammar has no names for "(" and ")", so the generator numbers them.
    constexpr ANTLR3_UINT32 kOpen = T__31;
    constexpr ANTLR3_UINT32 kClose = T__32;

    // The stream holds no tokens before it is asked for the first one.
    tokens_->tstream->_LT(tokens_->tstream, 1);
    const pANTLR3_VECTOR tokens = tokens_->getTokens(tokens_.get());
    int open = 0;
    for (ANTLR3_UINT32 i = 0; i < tokens->count; ++i) {
        const auto token = static_cast<pANTLR3_COMMON_TOKEN>(tokens->get(tokens, i));
        const ANTLR3_UINT32 type = token->getType(token);
        if (type == kOpen && ++open > kMaxOpenParentheses) return true;
        if (type == kClose && open > 0) --open;
    }
    return false;
}

} // namespace Vantor::Math

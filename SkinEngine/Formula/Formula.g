// The formula language of skins: arithmetic, comparisons and logic over numbers, named parameters
// and calls. All infix operators group from the left; a prefix operator takes a primary expression
// and so never another prefix operator.
//
// After a change build the target "generate_formula" and commit what it writes.
grammar Formula;

options {
    language = C;
    output = AST;
    ASTLabelType = pANTLR3_BASE_TREE;
}

tokens {
    PARAM;
    NEGATE;
}

formula
    : logicalExpression EOF!
    ;

logicalExpression
    : andExpression (OR^ andExpression)*
    ;

andExpression
    : equalityExpression (AND^ equalityExpression)*
    ;

equalityExpression
    : relationalExpression ((EQUALS | NOTEQUALS)^ relationalExpression)*
    ;

relationalExpression
    : additiveExpression ((LTH | LTEQ | GT | GTEQ)^ additiveExpression)*
    ;

additiveExpression
    : multiplicativeExpression ((PLUS | MINUS)^ multiplicativeExpression)*
    ;

multiplicativeExpression
    : powerExpression ((MULT | DIV | MOD)^ powerExpression)*
    ;

powerExpression
    : unaryExpression (POW^ unaryExpression)*
    ;

unaryExpression
    : primaryExpression
    | NOT^ primaryExpression
    | MINUS primaryExpression -> ^(NEGATE primaryExpression)
    ;

primaryExpression
    : '('! logicalExpression ')'!
    | value
    ;

value
    : INTEGER
    | FLOAT
    | DATETIME
    | BOOLEAN
    | STRING
    | functionCall
    | parameter
    ;

parameter
    : IDENT -> ^(PARAM IDENT)
    ;

functionCall
    : IDENT '(' (logicalExpression (',' logicalExpression)*)? ')' -> ^(IDENT logicalExpression*)
    ;

OR: '||' | 'or';
AND: '&&' | 'and';
EQUALS: '=' | '==';
NOTEQUALS: '!=' | '<>';
LTH: '<';
LTEQ: '<=';
GT: '>';
GTEQ: '>=';
PLUS: '+';
MINUS: '-';
MULT: '*';
DIV: '/';
MOD: '%';
POW: '^';
NOT: '!' | 'not';

STRING
    : '\'' (EscapeSequence | '\u0020'..'\u0026' | '\u0028'..'\u005B' | '\u005D'..'\uFFFF')* '\''
    ;

INTEGER: '0'..'9'+;
FLOAT: '0'..'9'* '.' '0'..'9'+;
DATETIME: '#' (~'#')* '#';
BOOLEAN: 'true' | 'false';
IDENT: ('a'..'z' | 'A'..'Z' | '_' | '$') ('a'..'z' | 'A'..'Z' | '_' | '$' | '0'..'9' | '.')*;

fragment EscapeSequence: '\\' ('\'' | '\\' | 'n' | 'r' | 't' | UnicodeEscape);
fragment UnicodeEscape: 'u' HexDigit HexDigit HexDigit HexDigit;
fragment HexDigit: '0'..'9' | 'a'..'f' | 'A'..'F';

WS: (' ' | '\t' | '\r' | '\n' | '\u000C') { $channel = HIDDEN; };

/*
 * Checks function objects that are built from other ones: their values, storing and cloning,
 * behaviour without members, and undo. A flag given at construction tells whether an object owns
 * its members, and many tests turn on it: borrowed members live on the stack, so deleting or
 * changing them would show. Reading from a full stream replaces the state, with defaults for what
 * is missing, while reading an increment keeps what the stream doesn't mention.
 */
#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/history/CIncrementalHistoryManager.h"
#include "math/Combinations.h"
#include "math/Compositions.h"
#include "math/Proxies.h"
#include "math/TFunctionsOperation.h"
#include "tests/foundation/Serialization/Fixtures.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace Vantor::Math;
using namespace Vantor::Serialization;

namespace {

// Makes a function object on the heap, for a parent that takes ownership. The signature of the
// argument picks between this template and the binary one.
template <double (*function)(double)>
IFunction* New() {
    return new TFunction<function>;
}
template <double (*function)(double, double)>
IBinaryFunction* New() {
    return new TBinaryFunction<function>;
}

double Evaluate(const IConstant& constant) {
    return constant.GetValue();
}
double Evaluate(const IFunction& function) {
    // The samples are 0.3 here and 0.3, 2 for binary functions; the expected values below follow
    // from them, such as 0.3 * 0.3 = 0.09 and 0.3 * 2 = 0.6.
    return function.Evaluate(0.3);
}
double Evaluate(const IBinaryFunction& function) {
    return function.Evaluate(0.3, 2);
}

/// Stores the object with its class and creates it again.
template <class Interface>
std::unique_ptr<Interface> Store(const Interface& object) {
    CMemDataObject stream;
    EXPECT_TRUE(stream.WriteObject("object", CTypeSerializer(&object)));
    // Stays null if no object could be created, so callers have to check the result.
    Interface* read = nullptr;
    TRuntimeDeSerializer<Interface> reader(read);
    EXPECT_TRUE(stream.ReadObject("object", reader));
    return std::unique_ptr<Interface>(read);
}

template <class Interface>
void ExpectStoredAndCloned(std::unique_ptr<Interface> object, double value) {
    SCOPED_TRACE(object->GetClassId());
    EXPECT_DOUBLE_EQ(Evaluate(*object), value);
    const auto stored = Store(*object);
    const std::unique_ptr<Interface> clone(object->Clone());
    // The original goes before the copies are evaluated, so a copy that still shared its owned
    // members would be caught.
    object.reset();
    for (const Interface* copy : {stored.get(), clone.get()}) {
        ASSERT_TRUE(copy);
        EXPECT_DOUBLE_EQ(Evaluate(*copy), value);
    }
}

/// Two borrowed functions, merged by an operation.
template <double (*operation)(double, double)>
double Merge(IFunction* first, IFunction* second) {
    // Two entries, not owned, so both arguments are left alone when the operation ends. Either may
    // be null.
    TFunctionsOperation<operation> merged(2, false);
    merged.SetFunctionAt(0, first);
    merged.SetFunctionAt(1, second);
    return merged.Evaluate(3);
}

} // namespace

TEST(FunctionObjects, AreStoredAndClonedWithAllTheyAreBuiltFrom) {
    using namespace FunctionsLibrary;
    ExpectStoredAndCloned<IConstant>(std::make_unique<CConstant>(5), 5);
    ExpectStoredAndCloned<IFunction>(std::make_unique<CConstantFunction>(5), 5);
    ExpectStoredAndCloned<IBinaryFunction>(std::make_unique<CConstantBinaryFunction>(5), 5);

    ExpectStoredAndCloned<IFunction>(std::make_unique<CFunctionProxy>(New<Square>(), true), 0.09);
    ExpectStoredAndCloned<IBinaryFunction>(
        std::make_unique<CBinaryFunctionProxy>(New<Product>(), true), 0.6);

    ExpectStoredAndCloned<IConstant>(
        std::make_unique<CConstantComposition>(New<Square>(), new CConstant(3), true), 9);
    // The first function is the outer one: sin(0.3 * 0.3) = sin(0.09). Swapped, it would be the
    // square of sin(0.3).
    ExpectStoredAndCloned<IFunction>(
        std::make_unique<CFunctionsComposition>(New<Sin>(), New<Square>(), true), std::sin(0.09));
    ExpectStoredAndCloned<IBinaryFunction>(
        std::make_unique<CBinaryFunctionComposition>(New<Square>(), New<Product>(), true), 0.36);

    ExpectStoredAndCloned<IConstant>(
        std::make_unique<CConstantsCombination>(new CConstant(3), new CConstant(5),
                                                New<Difference>(), true),
        -2);
    // The third function combines the results of the first two in order: 0.3 - 0.09 = 0.21.
    ExpectStoredAndCloned<IFunction>(std::make_unique<CFunctionsCombination>(
                                         New<Identity>(), New<Square>(), New<Difference>(), true),
                                     0.21);
    ExpectStoredAndCloned<IBinaryFunction>(
        std::make_unique<CBinaryFunctionsCombination>(New<X>(), New<Y>(), New<Difference>(), true),
        -1.7);

    // The middle entry stays null. It is skipped, giving 0.3 + 0.09 = 0.39, and the gap must
    // survive storing and cloning.
    auto sum = std::make_unique<TFunctionsOperation<Sum>>(3, true);
    sum->SetFunctionAt(0, New<Identity>());
    sum->SetFunctionAt(2, New<Square>());
    ExpectStoredAndCloned<IFunction>(std::move(sum), 0.39);
}

TEST(FunctionObjects, WorkWithoutBeingGivenMembers) {
    EXPECT_EQ(CFunctionProxy().Evaluate(3), 3);
    // Claiming to own a null function is allowed and behaves like having none: the argument is
    // passed through.
    EXPECT_EQ(CFunctionProxy(nullptr, true).Evaluate(3), 3);
    // Without a function, two arguments give a value halfway between them, here (1 + 2) / 2 = 1.5.
    EXPECT_EQ(CBinaryFunctionProxy().Evaluate(1, 2), 1.5);
    EXPECT_EQ(CConstantComposition().GetValue(), 0);
    EXPECT_EQ(CFunctionsComposition().Evaluate(3), 3);
    EXPECT_EQ(CBinaryFunctionComposition().Evaluate(1, 2), 1.5);
    EXPECT_EQ(CConstantsCombination().GetValue(), 0);
    EXPECT_EQ(CFunctionsCombination().Evaluate(3), 3);
    EXPECT_EQ(CBinaryFunctionsCombination().Evaluate(1, 2), 1.5);
}

TEST(FunctionObjects, OperationsMergeFromTheFirstToTheLast) {
    using namespace FunctionsLibrary;
    TFunction<Identity> x;
    TFunction<Square> square;
    CConstantFunction zero;
    EXPECT_EQ(Merge<Sum>(&x, &square), 12);
    EXPECT_EQ(Merge<Difference>(&x, &square), -6);
    // A missing first entry counts as 0 in a difference, so the result is 0 - 9 and not 9. A
    // missing factor, in contrast, leaves the other one as it is.
    EXPECT_EQ(Merge<Difference>(nullptr, &square), -9);
    EXPECT_EQ(Merge<Product>(&x, nullptr), 3);
    EXPECT_EQ(Merge<Division>(&x, &zero), HUGE_VAL);
    // With nothing to merge the result is 0, even for a product, where one might expect 1.
    EXPECT_EQ(Merge<Product>(nullptr, nullptr), 0);
    EXPECT_EQ(TFunctionsOperation<Product>().Evaluate(3), 0);
}

TEST(FunctionObjects, AFullStreamWithoutMembersGivesTheDefaults) {
    const CMemDataObject empty;
    CFunctionsCombination combination(new CConstantFunction(1), new CConstantFunction(2),
                                      New<FunctionsLibrary::Sum>(), true);
    // As an increment the empty stream means that nothing changed, so the sum stays 1 + 2 = 3.
    // Read as a full one it fails and drops the members, and the argument 7 comes back.
    EXPECT_TRUE(combination.DeSerialize(CIncrement(empty)));
    EXPECT_EQ(combination.Evaluate(7), 3);
    EXPECT_FALSE(combination.DeSerialize(empty));
    EXPECT_EQ(combination.Evaluate(7), 7);

    CFunctionsComposition composition(New<FunctionsLibrary::Square>(),
                                      New<FunctionsLibrary::Square>(), true);
    EXPECT_TRUE(composition.DeSerialize(CIncrement(empty)));
    EXPECT_EQ(composition.Evaluate(2), 16);
    EXPECT_FALSE(composition.DeSerialize(empty));
    EXPECT_EQ(composition.GetCount(), 0);

    // Borrowed functions stay borrowed when nothing could be read in their place.
    TFunction<FunctionsLibrary::Square> square;
    CFunctionsComposition borrower(&square, &square, false);
    CMemDataObject broken;
    // The list is there but has no content, so reading starts and then fails.
    broken.WriteObject("functions", empty);
    EXPECT_FALSE(borrower.DeSerialize(broken));
    borrower.SetCount(1);
    // The function is on the stack. Had the failed reading left the object as the owner of its
    // entries, it would delete this one at the end.
    borrower.SetFunctionAt(0, &square);
    EXPECT_EQ(borrower.Evaluate(3), 9);

    CConstantFunction constant(5);
    EXPECT_TRUE(constant.DeSerialize(CIncrement(empty)));
    EXPECT_EQ(constant.Evaluate(0), 5);
    EXPECT_FALSE(constant.DeSerialize(empty));
    EXPECT_EQ(constant.Evaluate(0), 0);

    CConstantComposition constantComposition(New<FunctionsLibrary::Square>(), new CConstant(3),
                                             true);
    EXPECT_FALSE(constantComposition.DeSerialize(CIncrement(empty)));
    EXPECT_EQ(constantComposition.GetValue(), 9);
}

TEST(FunctionObjects, AStoredNullCountsAsMissing) {
    CMemDataObject nulls;
    // These are the member names of several classes, so one stream serves all the objects below.
    for (const char* name :
         {"value", "func1", "func2", "combineFunction", "function", "binaryFunction"})
        nulls.WriteObject(name, CTypeSerializer(nullptr));

    CFunctionProxy proxy(new CConstantFunction(5), true);
    EXPECT_TRUE(proxy.DeSerialize(CIncrement(nulls)));
    EXPECT_EQ(proxy.Evaluate(3), 5);
    EXPECT_FALSE(proxy.DeSerialize(nulls));
    EXPECT_EQ(proxy.Evaluate(3), 3);

    TBinaryFunction<FunctionsLibrary::Sum> borrowed;
    // The same stack object fills all three places, so the failed reading must let go of it
    // without deleting it.
    CBinaryFunctionsCombination combination(&borrowed, &borrowed, &borrowed, false);
    EXPECT_FALSE(combination.DeSerialize(nulls));
    EXPECT_EQ(combination.Evaluate(1, 2), 1.5);

    CBinaryFunctionComposition composition;
    EXPECT_FALSE(composition.DeSerialize(nulls));
    EXPECT_EQ(composition.Evaluate(1, 2), 1.5);
}

TEST(FunctionObjects, IncrementsNeverChangeBorrowedFunctions) {
    using namespace FunctionsLibrary;
    CConstantFunction five(5);
    CFunctionProxy proxy(&five, false);
    CFunctionsCombination combination(&five, &five, TBinaryFunction<Sum>::GetInstance(), false);
    TFunctionsOperation<Sum> operation(1, false);
    operation.SetFunctionAt(0, &five);

    CIncrementalHistoryManager proxyHistory(&proxy);
    CIncrementalHistoryManager combinationHistory(&combination);
    CIncrementalHistoryManager operationHistory(&operation);
    for (CIncrementalHistoryManager* history :
         {&proxyHistory, &combinationHistory, &operationHistory}) {
        history->SetIncremental(true);
        // Each round starts from 5 again, because the round before left the shared constant at 6.
        five.SetValue(5);
        history->SaveState();
        five.SetValue(6);
        history->SaveState();
        history->Undo();
        // Undo must bring back 5 without writing to the borrowed constant, which keeps its 6.
        EXPECT_EQ(five.Evaluate(0), 6);
    }
    // As the constant is still 6, a result of 5 shows that the object now evaluates something
    // other than the borrowed constant. The combination gives 5 + 5 = 10.
    EXPECT_EQ(proxy.Evaluate(0), 5);
    EXPECT_EQ(combination.Evaluate(0), 10);
    EXPECT_EQ(operation.Evaluate(0), 5);
}

TEST(FunctionObjects, ReplacingAnEntryByOneOfAnotherClassIsUndone) {
    CFunctionsComposition composition(New<FunctionsLibrary::Square>(), new CConstantFunction(3),
                                      true);
    CIncrementalHistoryManager history(&composition);
    history.SetIncremental(true);
    history.SaveState();
    // Entries count from the innermost: entry 0 is the constant 3, and entry 1 is the square,
    // although it was the first argument. The value therefore goes from 9 to -3, and undo has to
    // bring back an object of the former class.
    composition.SetFunctionAt(1, New<FunctionsLibrary::Negate>());
    history.SaveState();
    EXPECT_EQ(composition.Evaluate(0), -3);
    history.Undo();
    EXPECT_EQ(composition.Evaluate(0), 9);
    history.Redo();
    EXPECT_EQ(composition.Evaluate(0), -3);
}

TEST(FunctionObjects, DamagedListsAreRefused) {
    const auto read = [](int count) {
        CMemDataObject stream;
        stream.WriteObject(
            "functions", CScript([&](IWriteDataStream& list) {
                // The count is whatever the test claims, while only one item is written.
                list.WriteInt("itemCount", count);
                return list.WriteObject(
                    "item0", CTypeSerializer(TFunction<FunctionsLibrary::Sin>::GetInstance()));
            }));
        TFunctionsOperation<FunctionsLibrary::Sum> operation;
        const bool isRead = operation.DeSerialize(stream);
        // A refused list must leave no entries behind, not even the one that could be read.
        EXPECT_EQ(operation.GetCount(), isRead ? count : 0);
        return isRead;
    };
    EXPECT_TRUE(read(1));
    // A huge or negative count has to end in a refusal, not in an attempt to make room for that
    // many entries.
    EXPECT_FALSE(read(2'000'000'000));
    EXPECT_FALSE(read(-1));
}

/*
 * Checks undo and redo that hand an object just the values that differ between two states. CTarget
 * writes a flat and a nested set of numbers and records what the last read delivered, which
 * separates a real increment from a full state with the same outcome. The fixture adds a log with
 * one letter for each notification, so order and number of events can be compared as text. A test
 * changes target, saves, and then moves through the history; changes that are not saved are
 * unknown to the history.
 */
#include "foundation/Serialization/history/CIncrementalHistoryManager.h"

#include "tests/foundation/Serialization/Fixtures.h"
#include "tests/foundation/System/Fixtures.h"

#include <gmock/gmock.h>

#include <map>

// Only there when a sanitizer's allocator is linked in.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace Vantor::Serialization {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::Pair;
using ::testing::UnorderedElementsAre;

/// An object with values of its own and some in a nested object; tells what the last read gave it.
class CTarget : public ISerializable {
public:
    using Values = std::map<std::string, int>;

    // Reading goes through the names already in these maps, so a stored name that is absent here
    // is not noticed.
    Values values, nested;
    Values received, receivedNested;
    bool isIncremental = false;
    // Switched off to make the values above the whole state.
    mutable bool isNestedWritten = true;

    bool Serialize(IWriteDataStream& stream) const override {
        Write(stream, values);
        if (!isNestedWritten) return true;
        return stream.WriteObject("nested", CScript([this](IWriteDataStream& inner) {
                                      Write(inner, nested);
                                      return true;
                                  }));
    }

    bool DeSerialize(const IReadDataStream& stream) override {
        isIncremental = stream.IsIncremental();
        // Emptied on each read, so the maps show the last step and not a sum of several.
        received.clear();
        receivedNested.clear();
        Read(stream, values, received);
        CScript reader([this](const IReadDataStream& inner) {
            Read(inner, nested, receivedNested);
            return true;
        });
        // The result is that of the nested object alone; whether a flat value arrived shows in
        // received.
        return stream.ReadObject("nested", reader);
    }

private:
    static void Write(IWriteDataStream& stream, const Values& values) {
        for (const auto& [name, value] : values)
            stream.WriteInt(name.c_str(), value);
    }

    static void Read(const IReadDataStream& stream, Values& values, Values& received) {
        // The value is bound by reference, so ReadInt writes straight into the map. A name the
        // stream lacks keeps its value and stays out of received.
        for (auto& [name, value] : values)
            if (stream.ReadInt(name.c_str(), value)) received[name] = value;
    }
};

class CIncrementalHistoryManagerTest : public ::testing::Test {
protected:
    CIncrementalHistoryManagerTest() {
        history.SetIncremental(true);
        history.GetStateSavedEvent().Connect(&saved_);
        history.GetCanUndoChangedEvent().Connect(&undo_);
        history.GetCanRedoChangedEvent().Connect(&redo_);
    }

    void Save(int a) {
        target.values["a"] = a;
        history.SaveState();
    }

    // Empties the log as it returns it, so a check covers the notifications since the one before.
    std::string TakeLog() { return std::exchange(log_, ""); }

    CTarget target;

private:
    std::string log_; // a letter for each notification
    System::CLambda saved_{[this] { log_ += 's'; }};
    System::CLambda undo_{[this] { log_ += 'u'; }};
    System::CLambda redo_{[this] { log_ += 'r'; }};

protected:
    // Declared last so that it is destroyed first, while target, the log and the connected lambdas
    // still exist.
    CIncrementalHistoryManager history{&target};
};

TEST_F(CIncrementalHistoryManagerTest, HandsBackOnlyWhatChanges) {
    target.values = {{"a", 1}, {"b", 2}};
    target.nested = {{"x", 1}, {"y", 2}};
    history.SaveState();
    target.values["a"] = 10;
    history.SaveState();
    target.nested["y"] = 20;
    history.SaveState();

    // The states are a=1 y=2, then a=10 y=2, then a=10 y=20. The first undo therefore brings back
    // y=2 alone and the second a=1 alone; b and x never change and are not delivered.
    history.Undo();
    EXPECT_TRUE(target.isIncremental);
    EXPECT_THAT(target.received, IsEmpty());
    EXPECT_THAT(target.receivedNested, ElementsAre(Pair("y", 2)));
    history.Undo();
    EXPECT_THAT(target.received, ElementsAre(Pair("a", 1)));
    EXPECT_THAT(target.receivedNested, IsEmpty());
    history.Redo();
    EXPECT_THAT(target.received, ElementsAre(Pair("a", 10)));
    history.Redo();
    EXPECT_THAT(target.receivedNested, ElementsAre(Pair("y", 20)));

    // The switch applies to states saved before it as well: this undo delivers a=10 and b=2,
    // though y is all that differs.
    history.SetIncremental(false);
    history.Undo();
    EXPECT_FALSE(target.isIncremental);
    EXPECT_THAT(target.received, UnorderedElementsAre(Pair("a", 10), Pair("b", 2)));
}

TEST_F(CIncrementalHistoryManagerTest, AnIncrementOfEverythingIsAWholeState) {
    // Without the nested object a is the only value, so going from 2 back to 1 replaces everything
    // and arrives as a full state.
    target.isNestedWritten = false;
    Save(1);
    Save(2);
    history.Undo();
    EXPECT_FALSE(target.isIncremental);
    EXPECT_THAT(target.received, ElementsAre(Pair("a", 1)));
}

TEST_F(CIncrementalHistoryManagerTest, AnnouncesWhatBecomesPossible) {
    // The first state can't be undone, since nothing lies before it. The second makes undo
    // possible; the third adds nothing new to announce but itself.
    Save(1);
    EXPECT_EQ("s", TakeLog());
    Save(1);
    EXPECT_EQ("", TakeLog()) << "nothing changed";
    Save(2);
    EXPECT_EQ("su", TakeLog());
    Save(3);
    EXPECT_EQ("s", TakeLog());
    // From state 3 the first undo makes redo possible and the second reaches state 1, where undo
    // ends. A third has nowhere to go and stays silent.
    history.Undo();
    EXPECT_EQ("r", TakeLog());
    history.Undo();
    EXPECT_EQ("u", TakeLog());
    history.Undo();
    EXPECT_EQ("", TakeLog());
    // Saved at state 1, so 2 and 3 are dropped: undo becomes possible and redo ends. The next undo
    // has to lead to 1.
    Save(4);
    EXPECT_EQ("sur", TakeLog()) << "saving drops what could be redone";
    history.Undo();
    EXPECT_EQ(1, target.values["a"]);
    EXPECT_EQ("ur", TakeLog());
    // The direction that was used is announced first: "ru" here, "ur" for the undo above.
    history.Redo();
    EXPECT_EQ("ru", TakeLog());
    // At state 4 undo was possible and redo was not, so clearing announces just undo.
    history.Clear();
    EXPECT_EQ("u", TakeLog());
    history.Clear();
    EXPECT_EQ("", TakeLog());
}

TEST_F(CIncrementalHistoryManagerTest, ForgetsTheOldestStates) {
    // Of the four states 3 and 4 remain, which leaves a single undo.
    history.SetMaxStatesCount(2);
    for (int a = 1; a <= 4; ++a)
        Save(a);
    history.Undo();
    EXPECT_EQ(3, target.values["a"]);
    EXPECT_FALSE(history.CanUndo());

    CIncrementalHistoryManager none(&target);
    // With no room for a state, saving has to work without leaving anything to undo or redo.
    none.SetMaxStatesCount(0);
    none.SaveState();
    none.SaveState();
    EXPECT_FALSE(none.CanUndo() || none.CanRedo());
}

TEST_F(CIncrementalHistoryManagerTest, RedoesNestedValuesAfterTheStateWasUpdated) {
    target.values = {{"a", 1}};
    target.nested = {{"x", 1}, {"y", 2}};
    history.SaveState();
    target.nested["x"] = 10;
    history.SaveState();
    history.Undo();

    // As when the editor opens again and adds the state of its skin.
    target.values["skin"] = 5;
    // Changes the state reached by the undo and must keep the one after it, or the redo below
    // would have nothing to go to.
    history.UpdateState();
    // Set after the update, so no state knows of it. The two saved states differ in x alone; y has
    // to stay 0 through redo and undo, where a full nested object would reset it to 2.
    target.nested["y"] = 0;
    history.Redo();
    EXPECT_THAT(target.receivedNested, ElementsAre(Pair("x", 10)));
    EXPECT_THAT(target.received, IsEmpty());
    history.Undo();
    EXPECT_THAT(target.nested, ElementsAre(Pair("x", 1), Pair("y", 0)));
}

TEST_F(CIncrementalHistoryManagerTest, UpdatingAnEmptyHistoryMakesTheFirstState) {
    target.values["a"] = 1;
    // With no state to update this acts as a first save, so the value 1 can be returned to later.
    history.UpdateState();
    EXPECT_EQ("s", TakeLog());
    Save(2);
    history.Undo();
    EXPECT_EQ(1, target.values["a"]);
}

TEST(CIncrementalHistoryManager, DoesNothingWithoutATarget) {
    // Each call has to cope with the null target; the test passes if none of them crashes and
    // nothing can be undone.
    CIncrementalHistoryManager history(nullptr);
    history.SaveState();
    history.UpdateState();
    history.Undo();
    history.Redo();
    EXPECT_FALSE(history.CanUndo());
}

TEST_F(CIncrementalHistoryManagerTest, ASmallChangeOfALargeStateTakesLittleMemory) {
    // A weak function that is not linked in has a null address, so it must be tested before the
    // call.
    if (!__sanitizer_get_current_allocated_bytes) GTEST_SKIP() << "no allocator to ask";
    for (int i = 0; i < 2000; ++i)
        target.values["value" + std::to_string(i)] = i;
    Save(1);
    Save(2);
    // Taken after two saves, so the full first state is not counted. The twenty saves that follow
    // use 3 to 22 for a, which makes each a new state with one changed value out of 2001.
    const std::size_t before = __sanitizer_get_current_allocated_bytes();
    constexpr int kChanges = 20;
    for (int i = 0; i < kChanges; ++i)
        Save(3 + i);
    const std::size_t used = (__sanitizer_get_current_allocated_bytes() - before) / kChanges;
    EXPECT_LT(used, 4000) << "2000 values of 16 bytes would be 32000";
}

TEST(CIncrementalMemDataObject, IsOnlyUnchangedAgainstAPreviousOne) {
    const auto write = [](CIncrementalMemDataObject& state, int b) {
        state.WriteString("a", nullptr);
        state.WriteObject("o", CScript([&](IWriteDataStream& inner) {
                              return inner.WriteInt("b", b) & inner.WriteData("c", "xy", 2);
                          }));
    };
    CIncrementalMemDataObject first;
    // Without a previous state there is nothing to be unchanged against.
    EXPECT_FALSE(first.IsUnchanged());
    write(first, 1);
    // Each state is tied to the one before it while that is still empty, so second has to be
    // filled before third is compared with it.
    CIncrementalMemDataObject second(&first), third(&second), other;
    write(second, 1);
    EXPECT_TRUE(second.IsUnchanged());
    write(third, 2);
    EXPECT_FALSE(third.IsUnchanged());

    // No increment can be made between first and third, which are two steps apart. Third and
    // second are neighbours, and the order of the arguments makes it lead backwards, to b=1. The
    // null text "a" is equal in both and left out.
    EXPECT_FALSE(CIncrementalMemDataObject::MakeIncrement(first, third, other));
    EXPECT_TRUE(CIncrementalMemDataObject::MakeIncrement(third, second, other));
    EXPECT_FALSE(other.HasValue("a"));
    CScript reader([](const IReadDataStream& inner) {
        return inner.IsIncremental() && IntOf(inner, "b") == 1;
    });
    EXPECT_TRUE(other.ReadObject("o", reader));
}

} // namespace
} // namespace Vantor::Serialization

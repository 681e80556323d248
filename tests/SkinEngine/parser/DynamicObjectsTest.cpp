/*
 * Checks objects that answer queries by interface id, and the dictionary that keeps such objects
 * under string ids. The fixture gathers events and deletions in one string: the listener appends
 * the id on each added or removed event, and a test object appends "deleted " when it dies. The
 * string therefore shows the order of events and deletions as well as their number.
 */
#include "SkinEngine/parser/objects/CDynamicObject.h"
#include "SkinEngine/parser/objects/CDynamicObjectsDictionary.h"
#include "foundation/Core/events/TCommand.h"
#include "foundation/CoreUtilities/CMemMessageLog.h"

#include <gtest/gtest.h>

#include <string>

using namespace Vantor;
using namespace Vantor::AppEngine;
using Runtime::CDynamicObject;

namespace {

struct IFirst {
    static constexpr const char* kInterfaceId = "{first}";
    virtual ~IFirst() = default;
    int first = 1;
};
struct ISecond {
    static constexpr const char* kInterfaceId = "{second}";
    int second = 2;
};
// With virtual bases the address of a view depends on the object's layout, so the pointer has to
// be converted to ISecond while the full type is still known.
struct Both : virtual IFirst, virtual ISecond {};

struct Dictionary : testing::Test {
    using Entry = CDynamicObjectsDictionary::Entry;

    struct Object : CDynamicObject {
        explicit Object(std::string& log) : story(log) {}
        ~Object() override { story += "deleted "; }
        std::string& story;
    };

    Dictionary() {
        dictionary.GetAddedEvent().Connect(&listener);
        dictionary.GetRemovedEvent().Connect(&listener);
    }

    void OnEvent(Entry& entry) {
        // Holds for both events: the entry is already in the table when the added event fires, and
        // still there when the removed event does.
        EXPECT_EQ(dictionary.Find(entry.id), entry.object);
        story += std::string(entry.id) + " ";
    }

    std::string ListIds() const {
        std::string list;
        const auto ids = dictionary.CreateIdIterator();
        EXPECT_TRUE(ids->IsEnd());
        for (ids->First(); !ids->IsEnd(); ids->Next())
            list += std::string(ids->GetValue()) + " ";
        return list;
    }

    std::string story;
    CoreUtilities::CMemMessageLog log;
    Core::TArgCommand<Dictionary, Entry&> listener{this, &Dictionary::OnEvent};
    CDynamicObjectsDictionary dictionary{&log};
};

} // namespace

TEST(DynamicObject, AnswersWithTheViewAskedFor) {
    Both both, other;
    CDynamicObject object;
    EXPECT_TRUE(object.AddInterface<ISecond>(both));
    EXPECT_FALSE(object.AddInterface<ISecond>(other));
    EXPECT_EQ(Runtime::Query<ISecond>(object), &both);
    EXPECT_EQ(Runtime::Query<IFirst>(object), nullptr);
    EXPECT_EQ(object.QueryInterface("{SECOND}"), nullptr);
}

TEST_F(Dictionary, OwnsWhatItIsGivenAndRefusesDuplicates) {
    Object borrowed(story);
    EXPECT_TRUE(dictionary.Add("a", new Object(story), true));
    EXPECT_TRUE(dictionary.Add("A", &borrowed, false));
    // The refused object is deleted on the spot, as ownership passed with the call. That is the
    // first "deleted " in the story; removing the borrowed "A" adds none.
    EXPECT_FALSE(dictionary.Add("a", new Object(story), true));
    EXPECT_STREQ(log.GetMessage(0).text,
                 "'a' : this object identifier already exists, use another identifier.");
    dictionary.Remove("A");
    dictionary.Remove("a");
    dictionary.Remove("a");
    EXPECT_EQ(std::exchange(story, ""), "a A deleted A a deleted ");

    dictionary.Add(nullptr, new Object(story), true);
    EXPECT_EQ(dictionary.Find(nullptr), nullptr);
    bool wasOwned = false;
    // The two leading spaces in the story are the nameless entry being added and detached. Clear
    // deletes "b" without a removed event, so its id appears once.
    dictionary.Add("b", dictionary.Detach("", &wasOwned), true);
    EXPECT_TRUE(wasOwned);
    dictionary.Clear();
    EXPECT_EQ(story, "  b deleted ");
}

TEST_F(Dictionary, WalksInTheOrderOfItsTable) {
    // "ag" and "bb" share the hash 588, which is bucket 9 of 193 and bucket 199 of 389.
    for (const char* id : {"b", "ag", "a", "bb"})
        dictionary.Add(id, new CDynamicObject, true);
    EXPECT_EQ(ListIds(), "bb ag a b ");
    // These 190 fillers bring the table to 194 entries, past its 193 buckets. Growth reverses the
    // chain "bb ag", and removing the fillers does not shrink the table, so the new order stays.
    for (int i = 4; i < 194; ++i)
        dictionary.Add(("filler" + std::to_string(i)).c_str(), new CDynamicObject, true);
    for (int i = 4; i < 194; ++i)
        dictionary.Remove(("filler" + std::to_string(i)).c_str());
    EXPECT_EQ(ListIds(), "a b ag bb ");
}

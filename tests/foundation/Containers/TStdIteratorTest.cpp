/*
 * Checks the adapters that offer standard containers through the library's iterator interfaces.
 * The converter or access parameter decides what GetValue yields: the object inside an ownership
 * holder, or the key or value of a map entry. Stepping beyond either end must lead to the end
 * state.
 */
#include "foundation/Containers/TStdIterator.h"

#include "foundation/Core/TOwnership.h"
#include "foundation/CoreUtilities/TTextMap.h"

#include <gtest/gtest.h>

#include <list>
#include <memory>
#include <set>
#include <string>

namespace Vantor::Containers {
namespace {

TEST(TStdIterator, WalksBothWaysOverHeldObjects) {
    using List = std::list<std::unique_ptr<Core::TOwnership<std::string>>>;
    List list;
    TStd2WaysIterator<std::string, List, TOwnershipToRefConverter> iterator(list);
    I2WaysIterator<std::string>& walk = iterator;
    // On an empty list First, Next and Last all have to arrive at the end.
    for (const auto go :
         {&I2WaysIterator<std::string>::First, &I2WaysIterator<std::string>::Next}) {
        (walk.*go)();
        EXPECT_TRUE(walk.IsEnd());
    }
    walk.Last();
    EXPECT_TRUE(walk.IsEnd());

    for (const char* text : {"a", "b", "c"})
        list.push_back(
            std::make_unique<Core::TOwnership<std::string>>(new std::string(text), true));
    std::string seen;
    // The iterator was made while the list was empty; First makes it start at the new elements.
    for (walk.First(); !walk.IsEnd(); walk.Next())
        seen += walk.GetValue();
    EXPECT_EQ(seen, "abc");
    // Next stays put at the end, and from there Previous returns to the last element. Going back
    // before the first one counts as the end, too.
    walk.Next();
    EXPECT_TRUE(walk.IsEnd());
    walk.Previous();
    EXPECT_EQ(walk.GetValue(), "c");
    walk.Previous();
    walk.Previous();
    EXPECT_EQ(walk.GetValue(), "a");
    walk.Previous();
    EXPECT_TRUE(walk.IsEnd());
}

TEST(TStdIterator, WalksKeysAndValuesOfAMapInStep) {
    using Map = CoreUtilities::TTextMap<std::string>;
    Map map;
    // The key text is a temporary that dies with the statement, so the map has to keep its own
    // copy for the walk below.
    for (int i = 0; i < 500; ++i)
        map[std::to_string(i).c_str()] = std::to_string(i);

    TStdConstValueIterator<const char*, Map, TStdPairFirstValueAccess> names(map);
    TStdConstIterator<std::string, Map, TStdPairSecondValueAccess> values(map);
    // An iterator is at its end until First is called.
    EXPECT_TRUE(names.IsEnd());
    std::set<std::string> seen;
    // Both iterators walk the same unchanged map, so each step must give a matching key and value,
    // whatever the order.
    for (names.First(), values.First(); !names.IsEnd(); names.Next(), values.Next()) {
        EXPECT_EQ(names.GetValue(), values.GetValue());
        seen.insert(names.GetValue());
    }
    EXPECT_EQ(seen.size(), 500u);
    EXPECT_TRUE(values.IsEnd());
    EXPECT_TRUE(map.contains("499"));
}

} // namespace
} // namespace Vantor::Containers

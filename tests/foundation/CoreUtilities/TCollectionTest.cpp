/*
 * Checks containers that show their elements through an abstract interface. Some own their
 * elements and copy them, such as the collections and the folder tree; others, the mux and the
 * adapters, only look at a source and must follow its changes. Dirty flags serve as elements, and
 * Read turns a whole vector into a text of ones and zeros for comparison.
 */
#include "foundation/CoreUtilities/TCollection.h"

#include "foundation/Containers/Folder.h"
#include "foundation/Containers/TVectorAdapter.h"
#include "foundation/Containers/TVectorMux.h"
#include "foundation/Core/values/IDirty.h"

#include <gtest/gtest.h>

#include <numeric>

namespace Vantor::CoreUtilities {
namespace {

using Core::CDirty;
using Core::IDirty;
using Flags = Containers::IVector<IDirty>;
using ConstFlags = Containers::IConstVector<IDirty>;

// Goes through the interface alone, so it works for every container here.
std::string Read(const ConstFlags& flags) {
    std::string text;
    for (int i = 0; i < flags.GetCount(); ++i)
        text += flags.GetItem(i).IsDirty() ? '1' : '0';
    return text;
}

TEST(TCollection, CopiesItsSource) {
    CDirty table[3];
    table[1].SetDirty();
    TCollection<CDirty, IDirty, Flags> flags(3, table);
    // Set after the collection was built, so it must not show: "010", not "110".
    table[0].SetDirty();
    EXPECT_EQ(Read(flags), "010");
    const TCollection<CDirty, IDirty, Flags> copy(flags);
    // Cleared in the original; the copy keeps its flag.
    flags.GetItem(1).SetClean();
    EXPECT_EQ(Read(copy), "010");
    EXPECT_EQ(Read(TCollection<CDirty, IDirty, ConstFlags>(2)), "00");
}

TEST(TDynamicCollection, PublishesWhatItsOwnerFills) {
    TDynamicCollection<CDirty, IDirty, Flags> flags;
    EXPECT_EQ(flags.GetCount(), 0);
    flags.GetStorage().Resize(2, true);
    static_cast<Flags&>(flags).GetItem(1).SetDirty();
    // Growing moves the elements to a larger storage, and the flag at index 1 has to move along.
    flags.GetStorage().Resize(4, true);
    EXPECT_EQ(Read(flags), "0100");
}

TEST(TVectorMux, ShowsItsPartsOneAfterTheOther) {
    TDynamicCollection<CDirty, IDirty, Flags> first, second(3);
    second.GetItem(0).SetDirty();
    // The first part is still empty, so index 0 already belongs to the second.
    Containers::TVectorMux<IDirty> mux(first, second);
    EXPECT_EQ(Read(mux), "100");
    first.GetStorage().Resize(2, true);
    // The first part now has two elements, so index 4 is the third of the second part. The mux has
    // to ask for the sizes at each access instead of remembering them.
    mux.GetItem(4).SetDirty();
    EXPECT_EQ(Read(mux), "00101");
    // Exchanges the order of the parts, not their elements: "00" + "101" becomes "101" + "00".
    mux.Swap();
    EXPECT_EQ(Read(mux), "10100");
    EXPECT_EQ(Read(Containers::TConstVectorMux<IDirty>(second, first)), "10100");
}

TEST(TVectorAdapter, FollowsItsSource) {
    Core::TDynamicVector<CDirty> source;
    const Containers::TConstVectorAdapter<CDirty, IDirty, Core::TDynamicVector<CDirty>> flags(
        source);
    EXPECT_EQ(Read(flags), "");
    // The adapter was built on an empty source, so it may not keep the size or the address of the
    // elements from that time.
    source.Resize(4, true);
    source[3].SetDirty();
    EXPECT_EQ(Read(flags), "0001");

    // Here the source is itself an interface, a vector of CDirty that is shown as one of IDirty.
    TDynamicCollection<CDirty, CDirty, Containers::IVector<CDirty>> concrete(2);
    Containers::TVectorAdapter<CDirty, IDirty> adapter(concrete);
    adapter.GetItem(1).SetDirty();
    EXPECT_EQ(Read(adapter), "01");
}

TEST(Folder, CopiesItsWholeTree) {
    using Presets = Containers::Folder<int, int>;
    EXPECT_STREQ(Presets(nullptr).GetName(), "");
    Presets root("User Presets");
    root.GetSubFolders().GetStorage().Resize(1, true);
    // The reference points into root's storage, so that storage must not be resized while sub is
    // in use.
    auto& sub = root.GetSubFolders().GetStorage()[0] = Presets("Bass");
    sub.GetItems().GetStorage().Resize(3, true);
    // The items become 7, 8 and 9.
    std::iota(sub.GetItems().GetStorage().begin(), sub.GetItems().GetStorage().end(), 7);

    Presets copy(root);
    // Changes the original after the copy. The copy must still hold 9 two levels down, which a
    // copy sharing its subfolders would not.
    sub.GetItems().GetItem(2) = 0;
    Containers::IFolder<int>& copied = copy.GetSubFolders().GetItem(0);
    EXPECT_STREQ(copied.GetName(), "Bass");
    EXPECT_EQ(copied.GetItems().GetCount(), 3);
    EXPECT_EQ(copied.GetItems().GetItem(2), 9);
}

} // namespace
} // namespace Vantor::CoreUtilities

/*
 * Checks the wrappers that present a getter and setter of an arbitrary owner as a parameter or
 * string with events. Most tests write through the wrapper and then look at the owner, the value
 * read back or the log of announced events. Owners with and without events of their own are
 * covered, and so is what remains of a wrapper after Disconnect.
 */
#include "SkinEngine/wrappers/WrapValue.h"

#include "foundation/Core/C2DGeometry.h"
#include "foundation/Core/values/TValue.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"

#include <gtest/gtest.h>

#include <climits>

namespace Vantor::DataModel {
namespace {

using Core::C2DSize;

// Holds a value and announces nothing, so any event seen in a test with it comes from the wrapper.
template <typename T>
struct TOwner {
    T Get() const { return value; }
    void Set(T newValue) { value = newValue; }

    T value{};
};

template <typename T>
std::unique_ptr<CParamWrapper> Wrap(TOwner<T>& owner) {
    return WrapParam(MakeFloatInfo(0, 1, 0.25), owner, &TOwner<T>::Get, &TOwner<T>::Set);
}

// Sends a number through the wrapper into a T and back to double, which shows the conversion in
// both directions.
template <typename T>
double WriteAndRead(double value) {
    TOwner<T> owner;
    const auto wrapper = Wrap(owner);
    wrapper->SetValue(value);
    return wrapper->GetValue();
}

TEST(WrapParam, ConvertsButDoesNotClamp) {
    enum class EStyle { kDots, kLines };
    // Anything but zero is true, even -0.001. NaN must be caught separately, since a plain C++
    // cast would make it true.
    EXPECT_EQ(1, WriteAndRead<bool>(-0.001));
    EXPECT_EQ(0, WriteAndRead<bool>(NAN));
    // Fractions are cut towards zero, and -2 lies outside the range 0 to 1 of the info, so nothing
    // was clamped to it.
    EXPECT_EQ(-2, WriteAndRead<int>(-2.9));
    EXPECT_EQ(0, WriteAndRead<int>(NAN));
    // A plain cast of NaN or 1e300 to int is undefined in C++; the wrapper has to yield 0 and the
    // nearest int instead.
    EXPECT_EQ(INT_MAX, WriteAndRead<int>(1e300));
    EXPECT_EQ(0.1f, WriteAndRead<float>(0.1));
    EXPECT_EQ(7.5, WriteAndRead<double>(7.5));
    EXPECT_EQ(1, WriteAndRead<EStyle>(1.9));
}

TEST(WrapParam, AnnouncesWhatItsOwnerDoesNot) {
    TOwner<int> owner;
    const auto wrapper = Wrap(owner);
    CEventLog log;
    log.ListenTo(*wrapper);
    // An end without a begin is silent. Of two begins only the first is announced, and one end
    // closes both. Setting an equal value is still announced.
    wrapper->EndCapture();
    wrapper->BeginCapture();
    wrapper->BeginCapture();
    wrapper->SetValue(1);
    wrapper->SetValue(1);
    wrapper->EndCapture();
    EXPECT_EQ("begin value value end", log.Take());
}

TEST(WrapParam, LeavesAnnouncingToAnOwnerWithEvents) {
    using Objects::ICaptureParam;
    Objects::CRangedParam param(0, 10, 0);
    ICaptureParam& owner = param;
    const auto wrapper =
        WrapParam(param.GetInfo(), owner, &ICaptureParam::GetValue, &ICaptureParam::SetValue,
                  {&owner.GetValueChangedEvent(), &owner.GetBeginCaptureEvent(),
                   &owner.GetEndCaptureEvent()});
    // Capturing is handed on to the owner, whose own events then come back through the wrapper.
    wrapper->SetCaptureMembers([&] { owner.BeginCapture(); }, [&] { owner.EndCapture(); });
    CEventLog log;
    log.ListenTo(*wrapper);

    wrapper->BeginCapture();
    EXPECT_TRUE(owner.IsCaptured());
    wrapper->SetValue(3);
    // The owner does not announce an unchanged value, and the wrapper adds no event of its own, so
    // the log holds a single value.
    wrapper->SetValue(3);
    // Ended at the owner, not at the wrapper, yet the wrapper's capture ends with it.
    owner.EndCapture();
    EXPECT_EQ("begin value end", log.Take());
    EXPECT_FALSE(wrapper->IsCaptured());
}

TEST(WrapParam, ForgetsItsOwnerWhenDisconnected) {
    using Value = Core::TValue<double>;
    auto owner = std::make_unique<Value>(1);
    const auto wrapper = WrapParam(MakeFloatInfo(0, 9, 5), *owner, &Value::GetValue,
                                   &Value::SetValue, owner->GetValueChangedEvent());
    // Captured before the log listens, so an empty log later shows that Disconnect drops the
    // capture without announcing an end.
    wrapper->BeginCapture();
    CEventLog log;
    log.ListenTo(*wrapper);

    wrapper->Disconnect();
    owner->SetValue(2);
    owner.reset();
    EXPECT_EQ("", log.Take());
    EXPECT_FALSE(wrapper->IsCaptured());
    // A write still announces itself but has nowhere to go: reading gives the default 5, not 3.
    wrapper->SetValue(3);
    EXPECT_EQ("value", log.Take());
    EXPECT_EQ(5, wrapper->GetValue());
}

TEST(WrapMember, KeepsTheRestOfTheStructure) {
    using Owner = TOwner<C2DSize>;
    Owner owner{{10, 20}};
    const auto info = MakeIntegerInfo(0, 100, 0);
    const auto width =
        WrapMember(info, owner, &Owner::Get, &Owner::Set, &C2DSize::GetWidth, &C2DSize::SetWidth);
    const auto height = WrapConstMember(info, owner, &Owner::Get, &C2DSize::GetHeight);
    // Changed behind the wrappers' back. Writing the width must fetch the current structure first,
    // or the height would fall back to 20.
    owner.value.SetHeight(30);
    // Becomes 120: the fraction is cut, and the maximum of 100 is not enforced.
    width->SetValue(120.7);
    EXPECT_EQ(C2DSize(120, 30), owner.value);
    EXPECT_EQ(30, height->GetValue());
}

TEST(WrapConstString, ShowsTheDefaultWithoutItsOwner) {
    TOwner<const char*> owner{"Jet Plane"};
    Objects::CStringInfo info;
    info.SetDefaultValue("No Name");
    const auto wrapper = WrapConstString(info, owner, &TOwner<const char*>::Get);
    EXPECT_STREQ("Jet Plane", wrapper->GetValue());
    wrapper->Disconnect();
    EXPECT_STREQ("No Name", wrapper->GetValue());
}

} // namespace
} // namespace Vantor::DataModel

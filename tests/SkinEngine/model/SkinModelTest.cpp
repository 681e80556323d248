/*
 * Drives a skin model from outside: parameters, curves and actions go in under an id with request
 * flags, come back through typed lookups, and leave by removal, disconnection or clearing. The
 * fixture supplies timers, a message log, two ranged parameters and a model that points at the
 * timers and the log. Refused ids and failed lookups report into that log. Several tests turn on
 * ownership: the last argument of an add call says whether the model takes the object over.
 */
#include "SkinEngine/model/AddSkinObject.h"
#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/model/FindSkinObject.h"
#include "SkinEngine/model/KeywordAttributes.h"
#include "SkinEngine/model/ObjectIds.h"
#include "SkinEngine/model/exposure/RemoveModelObjects.h"
#include "SkinEngine/wrappers/WrapValue.h"
#include "datamodel/Objects/captured/CAction.h"
#include "datamodel/Objects/captured/CCaptureCurve.h"
#include "datamodel/Objects/links/CCaptureParamLink.h"
#include "datamodel/Objects/time/CCaptureParamTimerProxy.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "foundation/Core/values/TValue.h"
#include "foundation/CoreUtilities/CMemMessageLog.h"
#include "tests/datamodel/ClockedTimers.h"
#include "tests/datamodel/EventLog.h"
#include "tests/datamodel/RangedParam.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Vantor::AppEngine {
namespace {

using namespace DataModel;
using namespace DataModel::Objects;

// Five flag bits, 1+2+4+8+16; a parameter added with them yields five objects, as "c",
// "c.default", "c.info", "c.max" and "c.min" show below.
constexpr int kEverything = 31;

struct SkinModel : testing::Test {
    template <typename Interface>
    Interface* Find(const char* id) {
        return FindSkinObject<Interface>(model.GetObjects(), id);
    }

    std::string GetIds() {
        std::vector<std::string> ids = GetObjectIds(model.GetObjects());
        std::ranges::sort(ids);
        std::string text;
        for (const std::string& id : ids)
            text += (text.empty() ? "" : " ") + id;
        return text;
    }

    // Gives the text only if exactly one message is logged; no message and several both read
    // "none". Clearing lets the next call see only what came after.
    std::string TakeError() {
        const std::string text =
            log.GetMessagesCount() == 1 ? log.GetMessage(0).text.GetString() : "none";
        log.Clear();
        return text;
    }

    CClockedTimers timers;
    CoreUtilities::CMemMessageLog log;
    CRangedParam gain{-6, 6, 1};
    CRangedParam other{-6, 6, 0};
    // Declared last, hence destroyed first, while the timers, log and parameters it was given
    // still exist.
    CSkinModel model{&timers, nullptr, &log};
};

TEST(SkinModelExposure, GivesUpFilteringWithTooManyPatterns) {
    CSkinModelExposure requests;
    for (int i = 0; i < 20'000; ++i)
        requests.AddRequest(("*." + std::to_string(i)).c_str());
    // "any" matches none of the patterns "*.0" to "*.19999", so a yes can only come from a filter
    // that lets everything through.
    EXPECT_TRUE(requests.IsRequested("any"));
}

TEST(SkinModelExposure, AnswersForNamesAndPatterns) {
    CSkinModelExposure requests;
    for (const char* name : {"gain", "gain.min", "band[*].q", "eq.y_info", "map.z_info"})
        requests.AddRequest(name);
    EXPECT_EQ(kRequestObject | kRequestMin, requests.GetParamRequest("gain"));
    EXPECT_EQ(kRequestObject, requests.GetParamRequest("band[12].q"));
    EXPECT_EQ(0, requests.GetParamRequest("Band[12].q"));
    EXPECT_EQ(kRequestInfo, requests.GetCurveRequest("eq"));
    EXPECT_EQ(0, requests.GetCurveRequest("map"));
    EXPECT_EQ(kRequestInfo, requests.GetSurfaceRequest("map"));
    requests.AddRequest("*");
    EXPECT_EQ(kEverything, requests.GetParamRequest("any"));
}

TEST(KeywordAttributes, FallBackOnUnknownWords) {
    Containers::CNamedAttributes attributes;
    attributes.SetValue("a", "enumeration");
    attributes.SetValue("b", "Boolean");
    attributes.SetValue("c", "square_root");
    EXPECT_EQ(kInteger, GetParamTypeAttribute(attributes, "a"));
    EXPECT_EQ(kFloat, GetParamTypeAttribute(attributes, "b"));
    EXPECT_EQ(EParamValueCurve::SquareRoot, GetResponseCurveAttribute(attributes, "c"));
    EXPECT_EQ(EParamValueCurve::Linear, GetResponseCurveAttribute(attributes, "d"));
}

TEST_F(SkinModel, RegistersWhatTheFlagsAskFor) {
    // Flags of 0 are no failure: the call returns true and registers nothing.
    EXPECT_TRUE(model.AddParam("a", &gain, 0, false));
    EXPECT_TRUE(model.AddParam("b", &gain, kRequestMax, false));
    EXPECT_TRUE(model.AddParam("c", &gain, kEverything, false));
    EXPECT_TRUE(model.AddCurve("d", new CCaptureCurve, kEverything, true));
    EXPECT_EQ("b.max c c.default c.info c.max c.min d d.x_info d.y_info", GetIds());
    EXPECT_EQ(&gain, Find<ICaptureParam>("c"));
    EXPECT_EQ(&gain.GetInfo(), Find<IConstParamInfo>("c.info"));
}

// The static type of the pointer decides: passed as a CRangedParam, the parameter gets a writable
// max; passed as an ICaptureParam, its min is found only through the const interface. Lowering the
// max to 0.5 pulls the value down from 1, and writing 0.5 again raises no second event.
TEST_F(SkinModel, LetsOnlyTheRangeOfAPlainParameterBeWritten) {
    model.AddParam("gain", &gain, kEverything, false);
    ICaptureParam& max = *Find<ICaptureParam>("gain.max");
    CEventLog events;
    events.ListenTo(max);
    max.SetValue(0.5);
    max.SetValue(0.5);
    EXPECT_EQ("value", events.Take());
    EXPECT_EQ(0.5, gain.GetValue());

    model.AddParam("other", static_cast<ICaptureParam*>(&other), kEverything, false);
    EXPECT_FALSE(Find<ICaptureParam>("other.min"));
    const IConstParamInfo& info = Find<IConstCaptureParam>("other.min")->GetInfo();
    EXPECT_STREQ(" Min", info.GetName());
    EXPECT_EQ(-6, info.GetMax());
}

TEST_F(SkinModel, ReportsBadIdentifiers) {
    model.AddParam("gain", static_cast<IConstCaptureParam*>(&gain), kRequestObject, false);
    // A refused id adds nothing, not even the "gain.min" and other extras that the flags ask for,
    // and logs a single message.
    EXPECT_FALSE(model.AddParam("gain", &other, kEverything, false));
    EXPECT_EQ("'gain' : this object identifier already exists, use another identifier.",
              TakeError());
    EXPECT_EQ("gain", GetIds());
    EXPECT_FALSE(Find<ICaptureParam>("gain"));
    EXPECT_EQ("gain: Unknown parameter identifier (wrong object type).", TakeError());
    EXPECT_FALSE(Find<IConstAction>("go"));
    EXPECT_EQ("go: Unknown identifier (object does not exist).", TakeError());
}

TEST_F(SkinModel, DisconnectsAllItOwnsEvenWhatItRefused) {
    using Value = Core::TValue<double>;
    auto widget = std::make_unique<Value>();
    auto param = std::make_unique<CRangedParam>(0, 1, 0);
    model.AddParam("borrowed", param.get(), kEverything, false);
    model.MakePersistent("borrowed", true);
    // Flags of 0 ask for no object, the first 1 takes the id "x" and the second finds it taken.
    // The model must still release the tie of each wrapper to the widget.
    for (const int flags : {0, 1, 1})
        AddSkinObject(model, "x",
                      WrapConstParam(MakeBooleanInfo(), *widget, &Value::GetValue,
                                     widget->GetValueChangedEvent()),
                      flags);
    // Has to come before the sources die: it cuts the ties but keeps the ids, and Clear then runs
    // with widget and parameter already gone.
    model.DisconnectAll();
    EXPECT_TRUE(model.GetObjects().Find("x"));
    widget.reset();
    param.reset();
    model.Clear();
    EXPECT_EQ("", GetIds());
}

TEST_F(SkinModel, LeavesABorrowedActionForTheNextSkin) {
    Core::TCommand<Core::ICapture> command(&gain, &Core::ICapture::BeginCapture);
    CAction action(&command, false);
    model.AddAction("go", &action, false);
    model.Clear();
    action.Execute();
    EXPECT_TRUE(gain.IsCaptured());
}

TEST_F(SkinModel, RefreshesProxiesAndResumesLinksWhenEnabled) {
    auto* proxy = new CConstCaptureParamTimerProxy(&gain, &timers);
    model.AddParam("gain", proxy, kRequestObject, true);
    EXPECT_EQ(proxy, Runtime::Query<Core::IRefreshTime>(*model.GetObjects().Find("gain")));
    auto* link = new CCaptureParamLink;
    model.AddDisconnectAndPause(link, true);
    link->SetSource(proxy);
    link->SetTarget(&other);
    link->SetEnabled(true);

    // The model starts out disabled, which holds the link back although the link itself is
    // enabled. Enabling the model brings the 3 across at once, without the timers advancing.
    gain.SetValue(3);
    EXPECT_EQ(0, other.GetValue());
    model.SetEnabled(true);
    EXPECT_EQ(3, other.GetValue());

    model.SetRefreshEnabled(false);
    gain.SetValue(4);
    timers.Advance(50);
    EXPECT_EQ(3, other.GetValue());
    model.DisconnectAll();
    EXPECT_EQ(0, timers.GetCount());
}

TEST_F(SkinModel, TellsOfPersistentObjectsUntilTheyAreRemoved) {
    model.AddParam("gain", &gain, kRequestObject, false);
    model.AddParam("other", &other, kRequestObject, false);
    // The flag picks the events: a change of "gain" raises state and then tracked, one of "other"
    // only state. A repeated call or an unknown id returns false.
    EXPECT_TRUE(model.MakePersistent("gain", true));
    EXPECT_FALSE(model.MakePersistent("gain", true));
    EXPECT_FALSE(model.MakePersistent("unknown", true));
    EXPECT_TRUE(model.MakePersistent("other", false));
    CEventLog events;
    events.Listen(model.GetStateChangedEvent(), "state");
    events.Listen(model.GetTrackedStateChangedEvent(), "tracked");

    gain.SetValue(2);
    other.SetValue(2);
    EXPECT_EQ("state tracked state", events.Take());
    model.RemoveObject("gain");
    gain.SetValue(3);
    EXPECT_EQ("", events.Take());
}

TEST_F(SkinModel, LosesOnlyTheObjectsOfAnItemWithIt) {
    CSkinModel item(&timers, nullptr, nullptr);
    model.AddParam("taken", &gain, kRequestObject, false);
    for (const char* id : {"taken", "free"}) {
        item.AddParam(id, &other, kRequestObject, false);
        model.GetObjects().Add(id, item.GetObjects().Find(id), false);
    }
    // Only "free" was added, since the model already had "taken". Removal has to go by object and
    // not by id, or the model's own "taken" would go too, and it must happen while the item that
    // owns the borrowed object lives.
    RemoveModelObjects(model, item);
    EXPECT_EQ("taken", GetIds());
}

TEST_F(SkinModel, HasHarmlessStandIns) {
    // The write of 5 is swallowed; the value still reads 0 below.
    model.GetMissingParam().SetValue(5);
    model.GetMissingAction().Execute();
    EXPECT_EQ(0, model.GetMissingParam().GetValue());
    EXPECT_STREQ("?", model.GetMissingString().GetValue());
    EXPECT_STREQ("?", model.GetMissingSurface().GetInfo().GetZInfo().GetUnit());
}

} // namespace
} // namespace Vantor::AppEngine

/*
 * Checks the three skin models a plugin instance can have: its own, one shared between instances
 * and a global one kept in the preferences. Connect loads them from the files that CModelPaths
 * names, and a model whose file is absent or faulty stays null. Serialize and DeSerialize carry
 * the state of the own model within the host's state. Loaded models live on their own threads, so
 * the tests reach parameters only through With, which runs the access there and waits.
 */
#include "plugin/model/CAudioPluginModel.h"

#include "SkinEngine/model/FindSkinObject.h"
#include "SkinEngine/model/ISkinModel.h"
#include "foundation/Serialization/CMemDataObject.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"
#include "foundation/System/threads/Invoke.h"
#include "plugin/settings/CAudioPluginDllFilePaths.h"
#include "tests/Eventually.h"
#include "tests/Repeat.h"
#include "tests/plugin/TestProduct.h"

#include <atomic>

namespace Vantor::Audio::Plugin {
namespace {

using DataModel::Objects::ICaptureParam;

/// Model files and preferences lie in one folder.
class CModelPaths : public CAudioPluginDllFilePaths {
public:
    explicit CModelPaths(const std::filesystem::path& home)
        : CAudioPluginDllFilePaths(nullptr), folder(home), own(home / "model.model"),
          shared(home / "shared.model"), global(home / "global.model") {}

    const char* GetModelFilePath() const override { return own.c_str(); }
    const char* GetSharedModelFilePath() const override { return shared.c_str(); }
    const char* GetGlobalModelFilePath() const override { return global.c_str(); }
    const char* GetPreferencesFolderPath() const override { return folder.c_str(); }

    // Kept as members because the getters return pointers into them, which have to stay valid as
    // long as this object.
    const std::filesystem::path folder, own, shared, global;
};

struct AudioPluginModelThreads : CFilesTest {
    // Changes only the fixture's copy of the connections; the instance keeps its own paths.
    AudioPluginModelThreads() { connections.dataPath = &paths; }

    std::unique_ptr<CAudioPluginModel> Load() {
        auto model = std::make_unique<CAudioPluginModel>();
        model->Connect(&connections);
        return model;
    }

    template <typename Use>
    static void With(AppEngine::ISkinModel* model, const char* id, Use use) {
        // A failed assertion leaves only this function, so a caller goes on without its access
        // having run.
        ASSERT_TRUE(model);
        // Waiting for the end is what lets the callers capture local variables by reference. An
        // object with the id must exist, as the result is dereferenced at once.
        System::InvokeAndWait(*model->GetThreadInvoker(), [&] {
            use(*AppEngine::FindSkinObject<ICaptureParam>(model->GetObjects(), id));
        });
    }

    static void Set(AppEngine::ISkinModel* model, const char* id, double value) {
        With(model, id, [&](ICaptureParam& param) { param.SetValue(value); });
    }

    static double Get(AppEngine::ISkinModel* model, const char* id) {
        // Remains -1 if there is no model, which no test expects as a value.
        double value = -1;
        With(model, id, [&](ICaptureParam& param) { value = param.GetValue(); });
        return value;
    }

    static std::string Model(const std::string& attributes, const std::string& more = "") {
        return "<MODEL " + attributes +
               "><PARAM id='x' max='10' default='1' persistent='true' exposed='true'/>" + more +
               "</MODEL>";
    }

    // Comes first because the connections below are copied from it, and goes last because they
    // point into it.
    CInstance instance;
    CModelPaths paths{home};
    CGUIConnections connections = instance.gui.connections;
};

TEST_F(AudioPluginModelThreads, NeedsNoThreadWithoutFiles) {
    const auto countThreads = [] {
        // Linux lists one entry here for each thread of the process.
        return std::ranges::distance(std::filesystem::directory_iterator("/proc/self/task"));
    };
    const auto before = countThreads();
    const auto model = Load();
    model->SetEnabled(false);
    // With no model there is nothing to switch off, so the request has no effect.
    EXPECT_TRUE(model->IsEnabled());
    EXPECT_TRUE(model->DeSerialize(Serialization::CMemDataObject()));
    // Threads left over from earlier may end meanwhile, so fewer is fine too.
    EXPECT_LE(countThreads(), before);
}

TEST_F(AudioPluginModelThreads, TakesAFileWithAnErrorForNone) {
    // Well-formed XML, but the link leads to an object that does not exist. The shared file fails
    // earlier, as its element is never closed.
    Write(paths.own, Model("", "<PARAM_LINK from='x' to='nothing'/>"));
    Write(paths.shared, "<MODEL>");
    const auto model = Load();
    EXPECT_FALSE(model->GetModel());
    EXPECT_FALSE(model->GetSharedModel());
}

TEST_F(AudioPluginModelThreads, StoresItsOwnModelUnderItsName) {
    Write(paths.own, Model("id='first'"));
    const auto model = Load();
    Set(model->GetModel(), "x", 5);
    Serialization::CMemDataObject state;
    model->Serialize(state);
    Set(model->GetModel(), "x", 6);
    model->DeSerialize(state);
    EXPECT_EQ(5, Get(model->GetModel(), "x"));

    Write(paths.own, Model("id='second'"));
    model->Connect(&connections);
    Set(model->GetModel(), "x", 7);
    model->DeSerialize(state);
    // The state holds values for "first" only. The second model finds none under its name and goes
    // back to the default 1 instead of keeping 7.
    EXPECT_EQ(1, Get(model->GetModel(), "x"));
}

TEST_F(AudioPluginModelThreads, LoadsWhatItStoredWhateverItsNameAndCurves) {
    // A sum of 131 terms and a constant are linked into persistent curves, so both functions
    // become part of the stored state.
    const std::string curves = "<CURVE id='sum' formula='x" + Repeat("+x", 130) +
                               "'/><CURVE id='seven' formula='7'/>"
                               "<CURVE id='a' persistent='true'/><CURVE_LINK from='sum' to='a'/>"
                               "<CURVE id='b' persistent='true'/><CURVE_LINK from='seven' to='b'/>";
    // An XML element name may contain no space and not start with a digit, so the first two ids
    // cannot serve as element names.
    const std::pair<const char*, std::string> cases[] = {
        {"id='my model'", ""}, {"id='3band'", ""}, {"", curves}};
    for (const auto& [attributes, more] : cases) {
        Write(paths.own, Model(attributes, more));
        const auto model = Load();
        Set(model->GetModel(), "x", 5);
        Serialization::CXmlDataObject document("a");
        Core::CCharString text;
        model->Serialize(document);
        document.Print(text);
        Set(model->GetModel(), "x", 6);
        // Going through text shows that the output can be parsed again, which handing over the
        // document in memory would not.
        EXPECT_TRUE(document.Parse(text, text.GetLength())) << attributes;
        EXPECT_TRUE(document.HasValue("model")) << attributes;
        model->DeSerialize(document);
        EXPECT_EQ(5, Get(model->GetModel(), "x")) << attributes;
    }
}

TEST_F(AudioPluginModelThreads, TellsItsCallerThatMemoryRanOut) {
    struct CFullMemory : Serialization::CMemDataObject {
        bool ReadObject(const char*, Serialization::IDeSerialize&) const override {
            throw std::bad_alloc();
        }
    };
    Write(paths.own, Model(""));
    // The exception has to arrive in the calling thread, wherever the model does its reading.
    EXPECT_THROW(Load()->DeSerialize(CFullMemory()), std::bad_alloc);
}

TEST_F(AudioPluginModelThreads, SharesAModelAsLongAsAnInstanceHoldsIt) {
    Write(paths.shared, Model("id='all'"));
    auto first = Load();
    Set(first->GetSharedModel(), "x", 5);
    auto second = Load();
    // The second instance has joined before the first goes, so the model never loses its last
    // holder and keeps the 5.
    first.reset();
    EXPECT_EQ(5, Get(second->GetSharedModel(), "x"));
    second.reset();
    // Now nobody held it in between, so it is loaded from the file again with its default.
    EXPECT_EQ(1, Get(Load()->GetSharedModel(), "x"));
}

TEST_F(AudioPluginModelThreads, KeepsTheGlobalModelInThePreferences) {
    for (const auto& [attributes, name] : {std::pair("id='P'", "P"), {"", "global.model"}}) {
        Write(paths.global, Model(attributes));
        // The temporary model is destroyed at the end of the statement, and by then the value must
        // be in the file. Without an id the model goes by its file name, which gives
        // global.model.xml.
        Set(Load()->GetGlobalModel(), "x", 5);
        const std::string file = Read(home / (std::string(name) + ".xml"));
        EXPECT_NE(std::string::npos, file.find(std::string("<") + name + ">")) << file;
        EXPECT_EQ(5, Get(Load()->GetGlobalModel(), "x"));
    }
}

TEST_F(AudioPluginModelThreads, KeepsAGlobalModelWhoseNameSuitsNoElement) {
    Write(paths.global, Model("id='my model'"));
    Set(Load()->GetGlobalModel(), "x", 5);
    EXPECT_EQ(5, Get(Load()->GetGlobalModel(), "x"));
}

TEST_F(AudioPluginModelThreads, LinksThePluginToTheOtherModelsUntilItCloses) {
    Write(paths.shared, Model("id='all'"));
    // The value travels from the plugin's parameter to the shared x and from there to the own x.
    Write(paths.own, Model("refresh_time_ms='10'", "<PARAM_LINK from='dsp.input1' to='all.x'/>"
                                                   "<PARAM_LINK from='all.x' to='x'/>"));
    // Atomic, since the command may run on another thread than the test. It is declared before the
    // model so that it outlives it.
    std::atomic<int> changes = 0;
    System::TFunctionCommand count([&] { ++changes; });
    const auto model = Load();
    model->GetStateChangedEvent().Connect(&count);
    instance.host.SetParameter(1, 1);
    // The host's 1 stands for the maximum, 10. The links work on other threads, so the test polls
    // for the result.
    EXPECT_TRUE(Eventually([&] { return Get(model->GetSharedModel(), "x") == 10; }));
    EXPECT_GT(changes, 0);

    for (int i = 0; i < 10; ++i) {
        // Each round opens and closes another instance with the same links while the shared value
        // changes, so closing has to undo links that are in use.
        const auto other = Load();
        Set(model->GetSharedModel(), "x", i);
    }
    EXPECT_TRUE(Eventually(
        [&] { return Get(model->GetModel(), "x") == Get(model->GetSharedModel(), "x"); }));
}

} // namespace
} // namespace Vantor::Audio::Plugin

/*
 * Turns the text of a model into a running one for a test. Load and LoadLazily wrap a body in a
 * MODEL element, write it to a file and let the factory parse it into the model. The accessors
 * then look objects up by id. Timers and invoker belong to the fixture, so a test decides when
 * time passes.
 */
#pragma once

#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"
#include "tests/SkinEngine/parser/SkinFolder.h"
#include "tests/datamodel/ClockedTimers.h"
#include "tests/foundation/System/Fixtures.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace Vantor::AppEngine {

/// A model that is built from the text of a file.
struct ModelFile {
    /// Builds everything.
    bool Load(const std::string& body, const std::string& rootAttributes = "") {
        return Parse(body, rootAttributes, false);
    }
    bool LoadLazily(const std::string& body) { return Parse(body, "", true); }

    bool Parse(const std::string& body, const std::string& rootAttributes, bool isLazy) {
        const std::string text = "<MODEL " + rootAttributes + ">" + body + "</MODEL>";
        return factory.Parse(folder.Write("test.model", text).c_str(), isLazy);
    }

    // Unlike Find, it does not throw for an unknown id.
    bool Has(const char* id) { return model.GetObjects().Find(id); }

    template <class Interface>
    Interface& Find(const char* id) {
        auto* const object = FindSkinObject<Interface>(model.GetObjects(), id, false);
        // Throwing ends the test at once, where a null reference would be undefined behaviour.
        if (!object) throw std::runtime_error(std::string("no such object: ") + id);
        return *object;
    }

    double Get(const char* id) { return Find<Objects::IConstCaptureParam>(id).GetValue(); }
    void Set(const char* id, double value) { Find<Objects::ICaptureParam>(id).SetValue(value); }
    std::string Text(const char* id) { return Find<Objects::IConstCaptureString>(id).GetValue(); }

    // The order matters: the model, parser and factory get the addresses of members declared above
    // them and are destroyed before those.
    SkinFolder folder;
    DataModel::CClockedTimers timers;
    System::CManualInvoker invoker;
    CoreUtilities::CMemMessageLog log;
    CSkinModel model{&timers, &invoker, &log};
    CSkinParser parser{&log};
    CSkinModelFactory factory{&log, parser, model};
};

} // namespace Vantor::AppEngine

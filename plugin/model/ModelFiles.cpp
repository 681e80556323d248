#include "plugin/model/ModelFiles.h"

#include "SkinEngine/model/CSkinModel.h"
#include "SkinEngine/model/factory/LoadSkinModel.h"
#include "foundation/CoreUtilities/CMemMessageLog.h"
#include "foundation/CoreUtilities/TDestroyAdapter.h"
#include "foundation/Serialization/xml/XmlScanner.h"
#include "foundation/System/files/CFilePath.h"
#include "foundation/System/files/Files.h"
#include "foundation/System/threads/CMessageLoop.h"
#include "plugin/model/CGlobalModelAutoLoadSaveUtility.h"

#include <map>
#include <string>

namespace Vantor::Audio::Plugin {

using AppEngine::ISkinModel;

namespace {

std::weak_ptr<ISkinModel>& GetCachedModel(const char* path) {
    static auto& models = *new std::map<std::string, std::weak_ptr<ISkinModel>>;
    return models[path];
}

void KeepStateInFolder(ISkinModel& model, const char* modelPath, const char* folder) {
    System::CreateFolder(folder);
    const std::string name =
        *model.GetName() ? model.GetName() : System::CFilePath(modelPath).GetFileName();
    System::CFilePath path(folder);
    path.Append((name + ".xml").c_str());
    model.AddOwnedObject(new CoreUtilities::TDestroyAdapter(
        new CGlobalModelAutoLoadSaveUtility(model, path.GetString())));
}

} // namespace

const char* GetStoredName(const char* name) {
    return Serialization::IsXmlName(name) ? name : "model";
}

CModelPtr LoadModel(System::CMessageLoop& thread,
                    const std::function<void(ISkinModel&, Core::IMessageLog&)>& load) {
    CoreUtilities::CMemMessageLog log;
    auto model = std::make_shared<AppEngine::CSkinModel>(&thread.GetTimerProvider(), &thread, &log);
    load(*model, log);
    model->SetMessageLog(nullptr);
    thread.GetTimerProvider().ResetCounters();
    return log.GetMessagesCountOfKind(Core::kErrorMessage) == 0 ? model : nullptr;
}

CModelPtr LoadSharedModel(System::CMessageLoop& thread, const char* path) {
    std::weak_ptr<ISkinModel>& cached = GetCachedModel(path);
    if (CModelPtr model = cached.lock()) return model;
    CModelPtr model = LoadModel(thread, [=](ISkinModel& empty, Core::IMessageLog& log) {
        AppEngine::LoadSkinModel(path, empty, &log);
    });
    cached = model;
    return model;
}

CModelPtr LoadGlobalModel(System::CMessageLoop& thread, const char* path, const char* stateFolder) {
    const bool isNew = GetCachedModel(path).expired();
    CModelPtr model = LoadSharedModel(thread, path);
    if (model && isNew && *stateFolder) KeepStateInFolder(*model, path, stateFolder);
    return model;
}

} // namespace Vantor::Audio::Plugin

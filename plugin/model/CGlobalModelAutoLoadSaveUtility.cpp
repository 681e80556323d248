#include "plugin/model/CGlobalModelAutoLoadSaveUtility.h"

#include "SkinEngine/model/ISkinModel.h"
#include "foundation/Serialization/xml/CXmlDataObject.h"
#include "foundation/System/files/CFilePath.h"
#include "plugin/model/ModelFiles.h"

namespace Vantor::Audio::Plugin {

namespace {

constexpr const char* kRootName = "Global";

} // namespace

CGlobalModelAutoLoadSaveUtility::CGlobalModelAutoLoadSaveUtility(AppEngine::ISkinModel& model,
                                                                 const char* path)
    : model_(model), path_(path),
      elementName_(GetStoredName(
          *model.GetName() ? model.GetName()
                           : System::CFilePath(path).GetFileNameWithoutExtension().c_str())),
      listener_(this, &CGlobalModelAutoLoadSaveUtility::Save) {
    Serialization::CXmlDataObject document(kRootName);
    if (document.LoadFile(path)) document.ReadObject(elementName_.c_str(), model);
    listener_.ListenTo(&model.GetStateChangedEvent());
}

void CGlobalModelAutoLoadSaveUtility::Save() {
    Serialization::CXmlDataObject document(kRootName);
    if (document.WriteObject(elementName_.c_str(), model_)) document.WriteFile(path_.c_str());
}

} // namespace Vantor::Audio::Plugin

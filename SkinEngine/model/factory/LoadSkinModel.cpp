/*
 * Loads one model file by giving a factory, made for this call alone, a parser and the model.
 */
#include "SkinEngine/model/factory/LoadSkinModel.h"

#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/parser/CSkinParser.h"

namespace Vantor::AppEngine {

bool LoadSkinModel(const char* path, ISkinModel& model, Core::IMessageLog* log) {
    CSkinParser parser(log);
    return CSkinModelFactory(log, parser, model).Parse(path, false);
}

} // namespace Vantor::AppEngine

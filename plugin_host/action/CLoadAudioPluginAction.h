#pragma once

#include "SkinEngine/model/actions/CBaseCustomAction.h"
#include "foundation/Containers/CNamedAttributes.h"
#include "plugin_host/action/CHostingContext.h"

#include <memory>
#include <vector>

namespace Vantor::Audio::PluginHost {

struct CHostingObjects;
class CPluginSlot;

/// Ties a custom property that holds a hosted plug-in to the objects of a skin that its attributes
/// name, and opens the plug-in's menu. It may be disconnected and deleted while that is open.
class CLoadAudioPluginAction : public AppEngine::CBaseCustomAction {
public:
    CLoadAudioPluginAction(const CHostingContext& context,
                           const Containers::IConstNamedAttributes& attributes);
    ~CLoadAudioPluginAction() override { Disconnect(); }

    bool Connect(AppEngine::IAppModelConnect& model) override;
    void Disconnect() override;
    void Execute() override;

private:
    using Model = AppEngine::IAppModelConnect;

    const char* GetAttribute(const char* name, const char* fallback = "") const;
    CHostingObjects FindObjects(Model& model) const;
    template <class Object>
    void Require(Model& model, const char* id, Object*& object) const;
    template <class Object>
    void FindOptional(Model& model, const char* attribute, Object*& object) const;
    template <class Object>
    void FindList(Model& model, const char* attribute, std::vector<Object*>& objects) const;

    const CHostingContext context_;
    const Containers::CNamedAttributes attributes_;
    std::shared_ptr<CPluginSlot> slot_; // while it is connected
};

} // namespace Vantor::Audio::PluginHost

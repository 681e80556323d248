#include "SkinEngine/ui/custom/CustomWidgetElement.h"

#include "SkinEngine/model/actions/AppModels.h"
#include "SkinEngine/model/factory/CSkinModelFactory.h"
#include "SkinEngine/ui/builder/AddWidget.h"
#include "SkinEngine/ui/builder/CElement.h"
#include "SkinEngine/ui/builder/CSkinUIFactory.h"
#include "SkinEngine/ui/custom/CCustomWidgetWrapper.h"

namespace Vantor::AppEngine {

namespace {

constexpr int kNoPreference = ICustomWidgetDrawer::kNoPreference;

/// The model of one pass together with the widget's host.
template <class AppModel>
class TGuiConnect : public AppModel, public IAppGuiConnect {
public:
    TGuiConnect(const AppModel& model, IAppGuiNotifier& host) : AppModel(model), host_(host) {}
    IAppGuiNotifier* GetGuiNotifier() override { return &host_; }

private:
    IAppGuiNotifier& host_;
};

CPlacement GetPlacement(const CElement& element, ICustomWidget& widget) {
    const ICustomWidgetDrawer* const drawer = widget.GetDrawer();
    const int preferredWidth = drawer ? drawer->GetWidth() : 0;
    const int preferredHeight = drawer ? drawer->GetHeight() : 0;
    const auto choose = [&](const char* name, int preferred) {
        const int given = element.GetInt(name, kNoPreference);
        return given == kNoPreference ? preferred : given;
    };
    const int width = choose("width", preferredWidth);
    const int height = choose("height", preferredHeight);
    return {.size = {width, height},
            .hasAutoWidth = width == kNoPreference,
            .hasAutoHeight = height == kNoPreference,
            .usesSize = preferredWidth != kNoPreference && preferredHeight != kNoPreference,
            .takesMouse = widget.GetMouseHandler() != nullptr};
}

class CCustomWidgetParser {
public:
    CCustomWidgetParser(const ICustomWidgetFactory* factory, bool isOwned)
        : factory_(factory, isOwned) {}

    void OnPreParseOpen(CElement& element) const {
        const auto host = Create(element);
        if (!host) return;
        TGuiConnect skin(CPreProAppModel(element.GetModelFactory()), *host);
        RequestObjectsOf(host->GetCustomWidget(), skin);
    }

    void OnOpen(CElement& element) const {
        auto host = Create(element);
        if (!host) return;
        element.QueueLink([&factory = element.GetModelFactory(), &host = *host] {
            TGuiConnect skin(CLinkAppModel(factory, [&host] { host.Disconnect(); }), host);
            return ConnectWithLog(host.GetCustomWidget(), skin, factory.GetLog());
        });
        element.GetModel().AddDisconnect(host.get(), false);
        const CPlacement placement = GetPlacement(element, host->GetCustomWidget());
        AddWidget(element, std::move(host), placement);
    }

private:
    std::unique_ptr<CCustomWidgetWrapper> Create(CElement& element) const {
        std::unique_ptr<ICustomWidget> widget = factory_->Create(element.GetAttributes());
        element.Require(widget != nullptr);
        return widget ? std::make_unique<CCustomWidgetWrapper>(std::move(widget)) : nullptr;
    }

    Core::TOwnership<const ICustomWidgetFactory> factory_;
};

} // namespace

bool RegisterCustomWidgetFactory(CSkinUIFactory& builder, const char* tag,
                                 const ICustomWidgetFactory* factory, bool isOwned) {
    const auto parser = std::make_shared<CCustomWidgetParser>(factory, isOwned);
    builder.RegisterCustomElement({Core::OrEmpty(tag),
                                   std::bind_front(&CCustomWidgetParser::OnPreParseOpen, parser),
                                   std::bind_front(&CCustomWidgetParser::OnOpen, parser)});
    return true;
}

} // namespace Vantor::AppEngine

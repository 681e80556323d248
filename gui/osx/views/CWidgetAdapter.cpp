#include "gui/osx/views/CWidgetAdapter.h"

#include "foundation/System/threads/CSynchronizedList.h"
#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/NativeViews.h"
#include "gui/osx/views/ViewOwners.h"

namespace Vantor::GUI {
namespace {

struct CAdapterRegistry : System::CSynchronizedList<IObjectAdapter> {
    // No view may keep a class whose code is about to go.
    ~CAdapterRegistry() { Clear(std::default_delete<IObjectAdapter>()); }
};

CAdapterRegistry& GetAdapters() {
    static CAdapterRegistry adapters;
    return adapters;
}

} // namespace

CWidgetAdapter::CWidgetAdapter(id view) {
    if (CastToNSView(view) && !HasWidget(view)) AdoptNativeView(view);
    GetAdapters().Add(this);
}

CWidgetAdapter::~CWidgetAdapter() {
    GetAdapters().Remove(this);
    CWidgetAdapter::Detach();
}

void CWidgetAdapter::AdoptNativeView(id view) {
    SetCanBecomeKeyView(SendMessage<BOOL>(view, "canBecomeKeyView"));
    isVisible_ = !SendMessage<BOOL>(view, "isHidden");
    object_setClass(view, GetObjCClass(object_getClass(view), "GUIWidgetAdapter"));
    AddAdoptedView(view, this);
    AttachView(view);
}

void CWidgetAdapter::Detach() {
    if (handle_) CWidgetAdapter::DetachView();
}

void CWidgetAdapter::DetachView() {
    object_setClass(handle_, GetAppKitClass());
    ForgetAdoptedView(handle_);
    CWidgetBase::DetachView();
}

void CWidgetAdapter::OnNativeDealloc(const Private::COSXNativeEvent& event) {
    CWidgetBase::OnNativeDealloc(event);
    delete this;
}

IWidget* GetOrCreateWidgetOfNativeView(id view) {
    if (!CastToNSView(view)) return nullptr;
    IWidget* widget = GetIWidgetOfNativeView(view);
    return widget ? widget : new CWidgetAdapter(view);
}

} // namespace Vantor::GUI

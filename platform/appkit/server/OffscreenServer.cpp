#include "platform/appkit/server/WindowServer.h"

namespace platform::appkit {
namespace {

// Nothing happens to its windows but what a test does to them; their pixels stay with their owners.
class OffscreenWindow final : public ServerWindow {
public:
    void SetFrame(const PixelRect&) override {}
    void SetTitle(const std::string&) override {}
    void SetAlpha(double) override {}
    void SetFloating(bool) override {}
    void Show() override {}
    void Hide() override {}
    void TakeFocus() override {}
    void GrabInput(bool) override {}
    void Present(const uint32_t*, const PixelSize&, const PixelRect&) override {}
};

class OffscreenServer final : public WindowServer {
public:
    std::unique_ptr<ServerWindow> CreateWindow(WindowKind, const PixelRect&, WindowListener&,
                                               unsigned long) override {
        return std::make_unique<OffscreenWindow>();
    }
    PixelSize ScreenSize() const override { return {1920, 1080}; }
    void SetCursor(CursorShape) override {}
    bool HasWork() override { return false; }
    void Work() override {}
};

} // namespace

std::unique_ptr<WindowServer> MakeOffscreenServer() {
    return std::make_unique<OffscreenServer>();
}

} // namespace platform::appkit

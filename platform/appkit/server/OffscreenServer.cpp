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
    explicit OffscreenServer(bool hasUser) : hasUser_(hasUser) {}

    std::unique_ptr<ServerWindow> CreateWindow(WindowKind, const PixelRect&, WindowListener&,
                                               unsigned long) override {
        return std::make_unique<OffscreenWindow>();
    }
    bool HasUser() const override { return hasUser_; }
    PixelSize ScreenSize() const override { return {1920, 1080}; }
    void SetCursor(CursorShape) override {}
    bool HasWork() override { return false; }
    void Work() override {}

private:
    const bool hasUser_;
};

} // namespace

std::unique_ptr<WindowServer> MakeOffscreenServer(bool hasUser) {
    return std::make_unique<OffscreenServer>(hasUser);
}

} // namespace platform::appkit

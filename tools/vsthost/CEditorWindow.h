#pragma once

#include "tools/vsthost/CHostedEffect.h"

#include <chrono>
#include <cstdint>

struct xcb_connection_t;

namespace VSTHost {

struct CPicture {
    uint32_t At(int x, int y) const { return pixels[static_cast<size_t>(y * width + x)]; }
    bool operator==(const CPicture&) const = default;

    int width = 0;
    int height = 0;
    std::vector<uint32_t> pixels; // 0xRRGGBB, row by row
};

// A window on the X11 screen with the editor of an effect in it, which is open as long as the
// window lives and decides on its size. For the thread that uses the effect.
class CEditorWindow {
public:
    // Throws std::runtime_error with a reason for the user when there is no editor or no screen.
    explicit CEditorWindow(CHostedEffect& effect);
    ~CEditorWindow();
    CEditorWindow(const CEditorWindow&) = delete;
    CEditorWindow& operator=(const CEditorWindow&) = delete;

    uint32_t GetId() const { return window_; }

    // Lets the editor work once.
    void Idle();
    // The same as often as hosts do, for that long or until the user closes the window.
    void Run(std::chrono::milliseconds time);
    bool IsClosed() const { return isClosed_; }

    // What the screen shows there; black until the editor has painted.
    CPicture TakePicture() const;

private:
    struct Disconnect {
        void operator()(xcb_connection_t* connection) const;
    };

    void Create();
    void FitToEditor();
    uint32_t GetAtom(const std::string& name) const;

    CHostedEffect& effect_;
    std::unique_ptr<xcb_connection_t, Disconnect> connection_;
    uint32_t window_ = 0;
    uint32_t closeRequest_ = 0;
    uint16_t width_ = 1;
    uint16_t height_ = 1;
    bool isClosed_ = false;
};

// Throws when the file cannot be written.
void WritePng(const CPicture& picture, const std::string& path);

} // namespace VSTHost

/*
 * Hosts a plug-in's editor in an X11 window of its own, through XCB. The constructor makes the
 * window, sizes and maps it, and only then opens the editor inside; the destructor closes the
 * editor while window and connection still stand. Idle has to be called again and again, by Run or
 * the owner, since it takes in window events, gives the editor its time and follows its size.
 * TakePicture reads the pixels back and WritePng saves them.
 */
#include "tools/vsthost/CEditorWindow.h"

#include "tools/vsthost/CNewFile.h"

#include <cairo.h>
#include <xcb/xcb.h>

#include <cstdlib>
#include <cstring>
#include <stdexcept>
#include <thread>

namespace VSTHost {
namespace {

constexpr std::chrono::milliseconds kIdlePeriod(16);

template <typename Reply>
auto Own(Reply* reply) {
    // XCB hands out replies and events made with malloc, which the caller has to free.
    return std::unique_ptr<Reply, decltype(&std::free)>(reply, std::free);
}

} // namespace

void CEditorWindow::Disconnect::operator()(xcb_connection_t* connection) const {
    xcb_disconnect(connection);
}

CEditorWindow::CEditorWindow(CHostedEffect& effect) : effect_(effect) {
    if (!(effect.GetEffect().flags & effFlagsHasEditor))
        throw std::runtime_error("the plug-in has no editor");
    // XCB returns an object even when it fails, which must be disconnected too, so it is owned
    // before the check.
    connection_.reset(xcb_connect(nullptr, nullptr));
    if (xcb_connection_has_error(connection_.get()))
        throw std::runtime_error("there is no screen; xvfb-run makes one");

    Create();
    // Done before the window is mapped, so that it can appear at the editor's size and not as 1 by
    // 1.
    FitToEditor();
    // The editor has a connection of its own: the window must be there before it hears of it.
    Own(xcb_request_check(connection_.get(), xcb_map_window_checked(connection_.get(), window_)));
    // The effect gets the window's number itself in the pointer, not its address.
    effect_.Dispatch(effEditOpen, 0, 0, reinterpret_cast<void*>(uintptr_t{window_}));
}

CEditorWindow::~CEditorWindow() {
    effect_.Dispatch(effEditClose);
}

void CEditorWindow::Create() {
    xcb_connection_t* const connection = connection_.get();
    const xcb_screen_t* screen = xcb_setup_roots_iterator(xcb_get_setup(connection)).data;
    window_ = xcb_generate_id(connection);
    xcb_create_window(connection, XCB_COPY_FROM_PARENT, window_, screen->root, 0, 0, width_,
                      height_, 0, XCB_WINDOW_CLASS_INPUT_OUTPUT, screen->root_visual,
                      XCB_CW_BACK_PIXEL, &screen->black_pixel);

    const std::string title = effect_.GetText(effGetEffectName);
    xcb_change_property(connection, XCB_PROP_MODE_REPLACE, window_, XCB_ATOM_WM_NAME,
                        XCB_ATOM_STRING, 8, static_cast<uint32_t>(title.size()), title.data());
    closeRequest_ = GetAtom("WM_DELETE_WINDOW");
    // With this the window manager sends a message when the user closes the window, where it would
    // otherwise cut the connection.
    xcb_change_property(connection, XCB_PROP_MODE_REPLACE, window_, GetAtom("WM_PROTOCOLS"),
                        XCB_ATOM_ATOM, 32, 1, &closeRequest_);
}

uint32_t CEditorWindow::GetAtom(const std::string& name) const {
    const auto cookie =
        xcb_intern_atom(connection_.get(), false, static_cast<uint16_t>(name.size()), name.data());
    const auto reply = Own(xcb_intern_atom_reply(connection_.get(), cookie, nullptr));
    return reply ? reply->atom : uint32_t{XCB_ATOM_NONE};
}

void CEditorWindow::FitToEditor() {
    ERect* rect = nullptr;
    effect_.Dispatch(effEditGetRect, 0, 0, &rect);
    if (!rect || rect->right <= rect->left || rect->bottom <= rect->top) return;
    const uint32_t size[] = {static_cast<uint32_t>(rect->right - rect->left),
                             static_cast<uint32_t>(rect->bottom - rect->top)};
    if (size[0] == width_ && size[1] == height_) return;
    width_ = static_cast<uint16_t>(size[0]);
    height_ = static_cast<uint16_t>(size[1]);
    xcb_configure_window(connection_.get(), window_,
                         XCB_CONFIG_WINDOW_WIDTH | XCB_CONFIG_WINDOW_HEIGHT, size);
    // Idle merely polls, which sends nothing, so the request could wait in the buffer.
    xcb_flush(connection_.get());
}

void CEditorWindow::Idle() {
    while (const auto event = Own(xcb_poll_for_event(connection_.get()))) {
        const auto* message = reinterpret_cast<const xcb_client_message_event_t*>(event.get());
        // The top bit marks events sent by another client, as the window manager's message is:
        // 0x80 | 33 is 161, and the mask gives 33 back.
        const bool isMessage = (event->response_type & 0x7F) == XCB_CLIENT_MESSAGE;
        if (isMessage && message->data.data32[0] == closeRequest_) isClosed_ = true;
    }
    if (xcb_connection_has_error(connection_.get())) isClosed_ = true;
    effect_.Dispatch(effEditIdle);
    // The host merely says yes when an effect asks for a new size; here the size itself is read
    // from the editor.
    FitToEditor();
}

void CEditorWindow::Run(std::chrono::milliseconds time) {
    const auto end = std::chrono::steady_clock::now() + time;
    while (!isClosed_ && std::chrono::steady_clock::now() < end) {
        Idle();
        std::this_thread::sleep_for(kIdlePeriod);
    }
}

CPicture CEditorWindow::TakePicture() const {
    const auto cookie = xcb_get_image(connection_.get(), XCB_IMAGE_FORMAT_Z_PIXMAP, window_, 0, 0,
                                      width_, height_, 0xFFFFFF);
    const auto image = Own(xcb_get_image_reply(connection_.get(), cookie, nullptr));
    CPicture picture = {width_, height_, std::vector<uint32_t>(size_t{width_} * height_)};
    const size_t size = picture.pixels.size() * sizeof(uint32_t);
    // At 4 bytes a pixel 300 by 200 makes 240000, while 16-bit colours give half that. No image
    // comes at all when part of the window is off the screen.
    if (!image || static_cast<size_t>(xcb_get_image_data_length(image.get())) != size)
        throw std::runtime_error("the window is not wholly on a screen with 24-bit colours");
    std::memcpy(picture.pixels.data(), xcb_get_image_data(image.get()), size);
    return picture;
}

void WritePng(const CPicture& picture, const std::string& path) {
    CNewFile file(path);
    // Cairo wants writable memory, and it must last until the surface is destroyed.
    std::vector<uint32_t> pixels = picture.pixels;
    cairo_surface_t* surface = cairo_image_surface_create_for_data(
        reinterpret_cast<unsigned char*>(pixels.data()), CAIRO_FORMAT_RGB24, picture.width,
        picture.height, picture.width * static_cast<int>(sizeof(uint32_t)));
    const cairo_status_t status = cairo_surface_write_to_png(surface, file.GetWorkPath().c_str());
    cairo_surface_destroy(surface);
    if (status != CAIRO_STATUS_SUCCESS) throw std::runtime_error("cannot write '" + path + "'");
    file.Finish();
}

} // namespace VSTHost

#include "gui/osx/windows/CenterOnScreen.h"

#include "gui/osx/runtime/NativeObjects.h"
#include "gui/osx/views/Coordinates.h"
#include "gui/osx/windows/CWindow.h"

#include <algorithm>

namespace Vantor::GUI {

void CenterOnScreen(CWindow& window) {
    const Core::C2DRectangle area = FromNativeRect(
        GetMainScreenFrame().size.height, SendMessage<NSRect>(GetMainScreen(), "visibleFrame"));
    const Core::C2DSize size = window.GetSize();
    const auto margin = [](int room, int length) { return std::max(room - length, 0) / 2; };
    window.SetPosition({area.GetOrigin().GetX() + margin(area.GetWidth(), size.GetWidth()),
                        area.GetOrigin().GetY() + margin(area.GetHeight(), size.GetHeight())});
}

} // namespace Vantor::GUI

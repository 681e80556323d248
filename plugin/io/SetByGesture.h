#pragma once

namespace Vantor::Audio::Plugin {

/// Sets a capture object as if somebody had moved its knob, so that the host can record the change.
/// While somebody does hold it, the change becomes part of that gesture, which stays open.
template <class Object, class Value>
void SetByGesture(Object& object, const Value& value) {
    const bool isFree = !object.IsCaptured();
    if (isFree) object.BeginCapture();
    object.SetValue(value);
    if (isFree) object.EndCapture();
}

} // namespace Vantor::Audio::Plugin

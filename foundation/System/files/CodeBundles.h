#pragma once

struct CFBundle;

namespace Vantor::System {

/// A loaded bundle of code that is not linked to this one, such as a plug-in to be hosted.
using ModuleHandle = CFBundle*;

/// Loads the bundle's executable. Null when there is none that can be loaded; release the module
/// when nothing of it is in use any more.
ModuleHandle LoadModule(const char* bundlePath);
void ReleaseModule(ModuleHandle module);

using ModuleFunction = void (*)();
/// Null when the module exports no function of that name.
ModuleFunction GetModuleFunction(ModuleHandle module, const char* name);

} // namespace Vantor::System

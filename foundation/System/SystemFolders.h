#pragma once

#include "foundation/Core/CCharString.h"

namespace Vantor::System {

// Where the user's system wants files of a kind to be. Empty when it has no such place.

Core::CCharString GetUserDocumentsFolder();
Core::CCharString GetUserPreferencesFolder();

} // namespace Vantor::System

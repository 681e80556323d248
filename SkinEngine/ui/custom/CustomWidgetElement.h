#pragma once

namespace Vantor::AppEngine {

class CSkinUIFactory;
class ICustomWidgetFactory;

/// From the next pass on, each element of that tag becomes a widget of the factory. A borrowed one
/// outlives the builder. Always true.
bool RegisterCustomWidgetFactory(CSkinUIFactory& builder, const char* tag,
                                 const ICustomWidgetFactory* factory, bool isOwned);

} // namespace Vantor::AppEngine

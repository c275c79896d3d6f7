#pragma once

namespace Mornel {

/// Opens the app's own page in the platform's store; does nothing on a desktop.
void RouteToAppStore();

}  // namespace Mornel

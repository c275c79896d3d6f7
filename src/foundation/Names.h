#pragma once

// Opens the engine inside the app's namespaces, and the reusable packages inside the app's own. No other
// header has a `using namespace`.
namespace Engine {}
namespace Zelmor {
using namespace Engine;
}
namespace Mornel {
using namespace Engine;
using namespace Zelmor;
}  // namespace Mornel
namespace TandrelDatabase {
using namespace Engine;
using namespace Zelmor;
}  // namespace TandrelDatabase
namespace TandrelBackend {
using namespace Engine;
using namespace Zelmor;
using namespace TandrelDatabase;
}  // namespace TandrelBackend
namespace Tandrel {
using namespace Engine;
using namespace Zelmor;
using namespace TandrelDatabase;
using namespace TandrelBackend;
}  // namespace Tandrel

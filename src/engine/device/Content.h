#pragma once

#include <string>

namespace Engine {

/// Where a file of the app's content lies: `ContentFile("pictures/dog.png")`.
std::string ContentFile(const std::string& path);

}  // namespace Engine

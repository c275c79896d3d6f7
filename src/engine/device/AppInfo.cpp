#include "engine/device/AppInfo.h"

namespace Engine {

const char* const AppInfo::name = APP_NAME;
const char* const AppInfo::company = APP_COMPANY;
const char* const AppInfo::packageId = APP_PACKAGE;
const char* const AppInfo::version = APP_VERSION;

}  // namespace Engine

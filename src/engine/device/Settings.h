#pragma once

#include <string>

namespace Engine {

/// What differs from one installation to the next, and secrets: keys, salts, passwords. Never log a value.
///
/// The setting "mail-password" of an app named Example is the environment variable EXAMPLE_MAIL_PASSWORD or
/// else the member "mail-password" of settings.json in the folder "example" of the user's configuration.
struct Settings {
  /// Empty when it isn't set.
  static std::string Get(const std::string& name);
  /// Overrules a setting for this run; nothing is written.
  static void Set(const std::string& name, std::string value);
  /// The app's folder in the user's configuration; it need not exist.
  static std::string folder();
};

}  // namespace Engine

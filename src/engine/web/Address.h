#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Engine {

/// An absolute address, taken apart. What may not stand in one is escaped on the way in.
struct Address {
  std::string site;      ///< "https://example.org"; "file://" for a file; "mailto:"
  std::string path;      ///< "/stories/sea.json"
  std::string query;     ///< with its "?"
  std::string fragment;  ///< with its "#"

  /// Nothing when the text is no absolute address.
  static std::optional<Address> Parse(std::string_view text);
  /// Makes `reference` absolute, as a browser does with a link on the page at `base`. Nothing when neither is
  /// an absolute address.
  static std::optional<std::string> Resolve(std::string_view base, const std::string& reference);
  static Address OfFile(std::string_view path);

  std::string text() const { return site + path + query + fragment; }
  /// The address for logs and names, since the query may hold a secret.
  std::string withoutQuery() const { return site + path; }
  /// The extension of the path's last part, with its dot; empty when there is none.
  std::string extension() const;
};

/// Writes "%" and two digits for every byte but ASCII letters, digits and the characters to keep.
std::string Escape(std::string_view text, std::string_view kept = "-_.~");
/// The reverse; a "%" without its two digits stays.
std::string Unescape(std::string_view text);

}  // namespace Engine

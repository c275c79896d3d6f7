#include "engine/web/Address.h"

#include <algorithm>
#include <charconv>

#include "engine/data/Format.h"

namespace Engine {

namespace {

constexpr std::string_view allowed = "-_.~!$&'()*+,;=:@/%?[]";

bool IsLetterOrDigit(char c) {
  return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
}

/// Cuts the text at the first of the characters and answers the rest, which begins with it.
std::string_view CutAt(std::string_view& text, std::string_view characters) {
  const size_t end = std::min(text.find_first_of(characters), text.size());
  const std::string_view rest = text.substr(end);
  text = text.substr(0, end);
  return rest;
}

}  // namespace

std::optional<Address> Address::Parse(std::string_view text) {
  text = Trim(text);
  if (constexpr std::string_view mail = "mailto:"; ToLower(text).starts_with(mail) && text != mail) {
    std::string_view receiver = text.substr(mail.size());
    const std::string_view query = CutAt(receiver, "?");
    return Address{std::string(mail), Escape(receiver, allowed), Escape(query, allowed)};
  }
  const size_t colon = text.find("://");
  if (colon == text.npos || colon == 0) return std::nullopt;
  const std::string_view scheme = text.substr(0, colon);
  if (!std::ranges::all_of(scheme, IsLetterOrDigit)) return std::nullopt;

  std::string_view host = text.substr(colon + 3);
  std::string_view path = CutAt(host, "/?#");
  if (host.empty() && scheme != "file") return std::nullopt;
  const std::string_view fragment = CutAt(path, "#"), query = CutAt(path, "?");
  return Address{std::string(scheme) + "://" + Escape(host, allowed),
                 path.empty() ? "/" : Escape(path, allowed), Escape(query, allowed),
                 fragment.empty() ? "" : "#" + Escape(fragment.substr(1), allowed)};
}

std::optional<std::string> Address::Resolve(std::string_view base, const std::string& reference) {
  if (Parse(reference)) return reference;
  const std::optional<Address> page = Parse(base);
  if (!page) return std::nullopt;
  if (reference.starts_with('/')) return page->site + reference;
  return page->site + page->path.substr(0, page->path.rfind('/') + 1) + reference;
}

Address Address::OfFile(std::string_view path) { return {"file://", Escape(path, "-_.~/")}; }

std::string Address::extension() const {
  const std::string_view name = std::string_view(path).substr(path.rfind('/') + 1);
  const size_t dot = name.rfind('.');
  return dot == name.npos ? "" : std::string(name.substr(dot));
}

std::string Escape(std::string_view text, std::string_view kept) {
  std::string escaped;
  for (const char c : text) {
    if (IsLetterOrDigit(c) || kept.find(c) != kept.npos) {
      escaped += c;
    } else {
      escaped += Format("%{0:X2}", uint8_t(c));
    }
  }
  return escaped;
}

std::string Unescape(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    const std::string_view digits = text.substr(i + 1, 2);
    uint8_t byte = 0;
    const bool isEscape =
        text[i] == '%' && std::from_chars(digits.begin(), digits.end(), byte, 16).ptr - digits.begin() == 2;
    plain += isEscape ? char(byte) : text[i];
    if (isEscape) i += 2;
  }
  return plain;
}

}  // namespace Engine

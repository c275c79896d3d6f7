#include "engine/web/Mail.h"

#include "engine/core/Time.h"
#include "engine/data/Crypto.h"
#include "engine/data/DateTime.h"
#include "engine/data/Text.h"

namespace Engine {

/// Encodes a header's text, so that nothing in it can begin another header.
static std::string Encoded(const std::string& text) {
  constexpr size_t longestWord = 11;  // characters, of up to four bytes
  const std::u32string codes = CodePoints(text);
  std::vector<std::string> words;
  for (size_t at = 0; at < codes.size(); at += longestWord)
    words.push_back("=?UTF-8?B?" + ToBase64(ToUTF8(codes.substr(at, longestWord))) + "?=");
  return Join(words, "\r\n ");
}

static std::string Written(const Mail::Person& person) {
  if (person.address.empty() || person.address.find_first_of("\r\n<> ") != std::string::npos)
    throw ArgumentError("This is no e-mail address", "address");
  return Encoded(person.name) + " <" + person.address + ">";
}

std::string Mail::Text() const {
  std::string text =
      "Date: " + (DateTime() + TimeSpan::FromTicks(WallClock::utcTicks())).ToText("dd MMM yyyy HH:mm:ss") +
      " +0000\r\n" + "From: " + Written(from) + "\r\nTo: " + Written(to) +
      "\r\nSubject: " + Encoded(subject) +
      "\r\nMIME-Version: 1.0\r\nContent-Type: text/plain; charset=utf-8\r\n"
      "Content-Transfer-Encoding: base64\r\n\r\n";
  constexpr size_t longestLine = 76;
  const std::string encoded = ToBase64(Replace(body, "\n", "\r\n"));
  for (size_t at = 0; at < encoded.size(); at += longestLine)
    text += encoded.substr(at, longestLine) + "\r\n";
  return text;
}

}  // namespace Engine

#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "engine/device/Content.h"
#include "foundation/Names.h"

/// Small book files for tests, which need no particular book or story of the app's own.
namespace TandrelDatabase::BookText {

/// Some picture from the app's books and stories.
inline const std::string pictureKey =
    std::filesystem::directory_iterator(ContentFile("images"))->path().stem();

inline const std::string picture = R"(<image imageKey=")" + pictureKey + R"("/>)";
inline const std::string question = R"(
  <assessment shape="cat">
    <question audioKey="library.howlong.1"/><correct audioKey="library.welcome.1"/>
    <incorrect audioKey="library.keptplace.1"/>
  </assessment>
  <image imageKey=")" + pictureKey + R"(">
    <shape name="cat"><point x="-7e2" y="-200"/><point x="-400" y="-200"/><point x="-550" y="100"/></shape>
  </image>)";

/// A paragraph whose phrases have no recordings.
inline std::string ParagraphOf(const std::vector<std::string>& phrases, const std::string& more = {}) {
  std::string text = R"(<paragraph audioKey="">)";
  for (const std::string& phrase : phrases)
    text += R"(<phrase fullAudioKey="" truncatedAudioKey="" endWordAudioKey="">)" + phrase + "</phrase>";
  return text + more + "</paragraph>";
}

/// The pronunciation of "broken" doesn't spell it, which fails a paragraph that has "Broken".
inline std::string BookOf(const std::string& paragraphs) {
  return R"(<book><metadata><uniqueId> a b </uniqueId></metadata>
    <cover imageKey=")" +
         pictureKey + R"("><blurb audioKey="no key"/>
      <bookTitle audioKey=""><title>Cat</title><writtenBy>Ann</writtenBy><illustratedBy>Bo</illustratedBy></bookTitle>
    </cover><content>)" +
         paragraphs + R"(</content>
    <lexicon><mainDialect code="en-GB">
      <processedPronunciation pronunciation="c-c/a-a1/t-t">cat</processedPronunciation>
      <processedPronunciation pronunciation="b-b/a-a1/th-th">bath</processedPronunciation>
      <processedPronunciation pronunciation="c-c/a-a3/n-n/'/t-t">can't</processedPronunciation>
      <processedPronunciation pronunciation="h/m">hm</processedPronunciation>
      <manualPronunciation pronunciation="x-x">broken</manualPronunciation>
    </mainDialect><dialect code="en-GB-south">
      <processedPronunciation pronunciation="b-b/a-a3/th-th">bath</processedPronunciation>
    </dialect></lexicon></book>)";
}

}  // namespace TandrelDatabase::BookText

#pragma once

#include <string>
#include <vector>

/// Small book files for tests. They borrow the pictures and recordings of one of the app's books.
namespace TandrelDatabase::BookText {

inline const std::string picture = R"(<image imageKey="wet-pets.page2.1"/>)";
inline const std::string question = R"(
  <assessment shape="cat">
    <question audioKey="wet-pets.question2.1"/><correct audioKey="wet-pets.correct2.1"/>
    <incorrect audioKey="wet-pets.incorrect2.1"/>
  </assessment>
  <image imageKey="wet-pets.page2.1">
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
    <cover imageKey="wet-pets.cover.1"><blurb audioKey="no key"/>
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

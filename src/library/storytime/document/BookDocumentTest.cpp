#include "library/storytime/document/BookDocument.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "engine/data/Text.h"

namespace Tandrel::StoryTimeZone::Document {

static const std::string book = R"(<?xml version="1.0"?>
<book>
  <metadata><uniqueId> the hat
  </uniqueId></metadata>
  <cover imageKey="hat.cover.1">
    <bookTitle audioKey="hat.title.1"><title>The Hat</title><writtenBy>Ann</writtenBy></bookTitle>
    <blurb audioKey="hat.blurb">It hops.</blurb>
  </cover>
  <content>
    <session>
      <paragraph audioKey="hat.page1.1">
        <image imageKey="hat.page1.1">A hat<shape name="hat"><point x="1e2" y="-0.5"/></shape></image>
        <assessment shape="hat">
          <question audioKey="hat.ask.1">Where?</question>
          <correct audioKey="hat.yes.1">There!</correct>
          <incorrect audioKey="hat.no.1">No.</incorrect>
        </assessment>
      </paragraph>
      <paragraph audioKey="hat.page2.1"><assessment/></paragraph>
    </session>
    <session/>
  </content>
</book>)";

TEST(BookDocumentTest, ReadsABookAndWritesItAgain) {
  const auto read = BookDocumentSaveLoadUtility::Load(book);
  EXPECT_EQ(read->metadata.uniqueId(), "thehat");
  EXPECT_EQ(read->cover.bookTitle.byLine(), "by Ann");
  EXPECT_TRUE(read->cover.blurb.audioKey.isEmpty());  // not a key
  ASSERT_EQ(read->content.sessions.size(), 2u);

  const auto& paragraphs = read->content.sessions[0].paragraphs;
  ASSERT_TRUE(paragraphs[0].assessment());
  EXPECT_EQ(paragraphs[0].assessment()->correct.text, "There!");
  EXPECT_EQ(paragraphs[0].image()->description, "A hat");
  EXPECT_EQ(paragraphs[0].image()->shapes[0].points[0], Vec2(100, -.5f));
  EXPECT_FALSE(paragraphs[1].assessment());  // no picture to tap

  const std::string written = read->ToXDocument().ToXMLText();
  EXPECT_EQ(BookDocumentSaveLoadUtility::Load(written)->ToXDocument().ToXMLText(), written);
  EXPECT_NE(written.find(R"(<point x="100" y="-0.5"/>)"), std::string::npos);
}

TEST(BookDocumentTest, AQuestionIsAskedOnlyAboutAPicture) {
  auto paragraph = BookDocumentSaveLoadUtility::Load(book)->content.sessions[0].paragraphs[0];
  EXPECT_EQ(paragraph.image()->ToString(), "hat.page1.1 (1)");
  EXPECT_TRUE(paragraph.image()->ContainsShape("hat"));
  EXPECT_FALSE(paragraph.image()->ContainsShape("Hat"));
  paragraph.DestroyAssessment();
  EXPECT_TRUE(paragraph.image() && !paragraph.assessment());
  EXPECT_TRUE(paragraph.CreateAssessment());
  paragraph.DestroyImageAndAssessment();
  EXPECT_FALSE(paragraph.image() || paragraph.assessment() || paragraph.CreateAssessment());
}

TEST(BookDocumentTest, TakesAWholeBookOrNone) {
  EXPECT_THROW(BookDocumentSaveLoadUtility::Load(" \n"), ArgumentError);
  for (const auto& [good, bad] : std::vector<std::pair<std::string, std::string>>{
           {"</book>", ""},
           {"<book>", "<book xmlns=\"other\">"},
           {"<metadata>", "<metadata/><metadata>"},
           {" imageKey=\"hat.cover.1\"", ""},
           {"<question audioKey=\"hat.ask.1\">Where?</question>", ""},
           {"x=\"1e2\"", "x=\"1,5\""},
       }) {
    EXPECT_THROW(BookDocumentSaveLoadUtility::Load(Replace(book, good, bad)), InvalidDataError) << bad;
  }
}

}  // namespace Tandrel::StoryTimeZone::Document

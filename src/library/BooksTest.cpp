#include "engine/device/Content.h"
#include "engine/device/ContentTable.h"
#include "engine/device/Files.h"
#include "engine/test/TestApp.h"
#include "library/database/BookEnumerator.h"
#include "library/selection/BookLoaders.h"
#include "literacy/curriculum/Curriculum.h"
#include "literacy/curriculum/Taught.h"
#include "literacy/phonics/PhonicsUtility.h"

namespace Tandrel::Library {

using namespace LibraryBook;

static constexpr auto Bare = &Document::WordStrippingUtility::StripNonAlphabetCharactersAndToLowerCase;
/// The lessons that teach them bring no new spelling by which they could be found.
static const ProgressNumber afterNeighbouringConsonants{6, 6};

/// Reads the app's own books as the library does.
class BooksTest : public TestApp {
 protected:
  /// In the lessons before the one at which a book opens, for it opens as soon as that has begun.
  Taught TaughtBefore(ProgressNumber opening) {
    return Taught::Before(curriculum, {int(opening.level) - 1, int(opening.lesson) - 1});
  }

  static bool IsReadable(const GPCText& word, const Taught& taught) {
    return taught.words.contains(Bare(word.text())) || std::ranges::all_of(word, [&](const GPC& piece) {
             const std::string letters = Bare(piece.grapheme);
             const bool isMark = piece.phoneme == PhonemeKey::NONE && (letters.empty() || letters == "'");
             return isMark || taught.CanRead({letters, piece.phoneme});
           });
  }

  /// Not counting an s at the end, or two words that children know from their first lessons on.
  static bool HasNeighbouringConsonants(const GPCText& word) {
    if (Bare(word.text()) == "and" || Bare(word.text()) == "ant") return false;
    std::string sounds;
    for (const GPC& piece : word) {
      if (piece.phoneme == PhonemeKey::NONE) continue;
      sounds += PhonicsUtility::IsVowel(piece.phoneme) ? 'v' : 'c';
    }
    if (Bare(word.text()).ends_with('s')) sounds.pop_back();
    return sounds.find("cc") != std::string::npos;
  }

  /// Its phrases and words that can't be heard, or the page itself.
  static std::set<std::string> Unrecorded(const Paragraph& page) {
    std::set<std::string> unrecorded;
    for (const auto& [full, split, words] : page.phrases) {
      const bool canStart = split.truncated.audio || split.truncated.text.isEmpty();
      if (!full.audio || !canStart || !split.endWord.audio) unrecorded.insert(full.text.text());
      for (const GPCText& word : words) {
        const std::string text = Bare(word.text());
        if (ContentTable::Current().FileAt("bookwords." + text + ".1.en-GB", ".ogg").empty())
          unrecorded.insert(text);
      }
    }
    if (Books::Present(page.audio).size() != 1) unrecorded.insert("a whole page");
    return unrecorded;
  }

  const Curriculum curriculum{JSONNode::Parse(ReadFile(ContentFile("curriculum/curriculum.json")))};
};

TEST_F(BooksTest, EachCanBeReadWhenItOpensAndLacksNothing) {
  const JSONNode list =
      JSONNode::Parse(ReadFile(ContentTable::Current().FileAt("book-availability_1_en-GB", ".json")));
  size_t listed = 0;
  for (const auto& [opening, keys] : list.members()) {
    const Taught taught = TaughtBefore(ProgressNumber::Parse(opening));
    const bool isEarly = ProgressNumber::Parse(opening) < afterNeighbouringConsonants;
    for (const JSONNode& key : keys.elements()) {
      SCOPED_TRACE(key.text());
      ++listed;
      const auto book = Await(BookSelectionLoader::Fetch(key.text()));
      Await(book->LoadAllAsync());
      EXPECT_TRUE(book->title.coverImage);
      std::set<std::string> untaught, unrecorded, tooHard;
      if (!book->title.audio) unrecorded.insert("the title");
      for (const auto& paragraph : book->paragraphs) {
        unrecorded.merge(Unrecorded(*paragraph));
        ASSERT_TRUE(paragraph->image && paragraph->image->image);
        if (paragraph->assessment)
          EXPECT_TRUE(AssessmentPageEnumeration(*paragraph->assessment, *paragraph->image).isUsable())
              << "A question isn't recorded, or the thing to tap is too small.";
        for (const Phrase& phrase : paragraph->phrases) {
          for (const GPCText& word : phrase.allUniqueWords) {
            const std::string text = Bare(word.text());
            if (!IsReadable(word, taught)) untaught.insert(text);
            if (isEarly && HasNeighbouringConsonants(word) && !taught.words.contains(text))
              tooHard.insert(text);
          }
        }
      }
      const std::set<std::string> none;
      EXPECT_EQ(untaught, none) << "are taught only after the book opens";
      EXPECT_EQ(unrecorded, none) << "have no recording";
      EXPECT_EQ(tooHard, none) << "have two consonant sounds side by side";
    }
  }
  EXPECT_GT(listed, 0u);
  EXPECT_EQ(listed, Await(BookAvailabilityLoader::GetAllBooksInBucket()).size());
}

}  // namespace Tandrel::Library

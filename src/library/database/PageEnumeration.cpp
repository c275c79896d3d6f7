#include "library/database/PageEnumeration.h"

#include "engine/core/Log.h"

namespace TandrelDatabase::LibraryBook {

std::string PageEnumeration::ToString() const {
  return "[" + ShortTypeName(typeid(*this)) + "] " + Details();
}

static std::vector<GPCText> PhrasesOf(const Paragraph& paragraph) {
  std::vector<GPCText> phrases;
  for (const Phrase& phrase : paragraph.phrases) phrases.push_back(phrase.fullPhrase.text);
  return phrases;
}

NormalParagraphPageEnumeration::NormalParagraphPageEnumeration(const Paragraph& paragraph)
    : PageEnumeration(BaseType::NormalPhraseOrParagraph),
      phrases(PhrasesOf(paragraph)),
      text(GPCText::Join(GPC::space, phrases)) {}

std::string HybridPhrasePageEnumeration::Details() const {
  return phrase.splitPhrase.truncated.text.ToString() + " + " + phrase.splitPhrase.endWord.text.ToString();
}

}  // namespace TandrelDatabase::LibraryBook

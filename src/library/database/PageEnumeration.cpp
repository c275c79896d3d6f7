#include "library/database/PageEnumeration.h"

#include "engine/core/Log.h"

namespace TandrelDatabase::LibraryBook {

std::string PageEnumeration::ToString() const {
  return "[" + ShortTypeName(typeid(*this)) + "] " + Details();
}

static GPCText TextOf(const Paragraph& paragraph) {
  std::vector<GPCText> phrases;
  for (const Phrase& phrase : paragraph.phrases) phrases.push_back(phrase.fullPhrase.text);
  return GPCText::Join(GPC::space, phrases);
}

NormalParagraphPageEnumeration::NormalParagraphPageEnumeration(const Paragraph& paragraph)
    : PageEnumeration(BaseType::NormalPhraseOrParagraph), text(TextOf(paragraph)) {}

std::string HybridPhrasePageEnumeration::Details() const {
  return phrase.splitPhrase.truncated.text.ToString() + " + " + phrase.splitPhrase.endWord.text.ToString();
}

}  // namespace TandrelDatabase::LibraryBook

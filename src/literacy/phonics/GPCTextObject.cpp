#include "literacy/phonics/GPCTextObject.h"

namespace Zelmor {

Ref<GPCTextObject> GPCTextObject::Create(GPCText gPCText) {
  const auto made = MakeAsset<GPCTextObject>("");
  made->gPCText = std::move(gPCText);
  return made;
}

std::vector<Ref<GPCTextObject>> GPCTextObject::CreateSequenceObjects(const GPCText& gPCText) {
  std::vector<Ref<GPCTextObject>> objects;
  for (const GPC& gpc : gPCText) objects.push_back(Create(gpc));
  return objects;
}

GPC GPCTextObject::ToGPC(PhonemeKey phonemeKey) {
  if (phonemeKey == PhonemeKey::NONE) return {};
  return {PhonemeKeyUtility::WrittenForm(phonemeKey).substr(0, 1), phonemeKey};
}

GPC GPCTextObject::ToGPC(LetterKey letterKey) {
  return {std::string(1, LetterKeyUtility::GetCharForLetterKey(letterKey)), PhonemeKey::A1};
}

}  // namespace Zelmor

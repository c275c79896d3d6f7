#include "minigames/search-shooters/roomtidy/RoomTidyBox.h"

#include "foundation/collections/ListExtensions.h"
#include "foundation/movement/Gestures.h"
#include "literacy/characters/SoundFriends.h"
#include "literacy/phonics/PhonicsUtility.h"

namespace Tandrel::RoomTidy {

static constexpr float faceSize = 1.38f;

RoomTidyBox::RoomTidyBox() {
  At({0, -1.58f}).Add<Sprite>("soft-shadow", .62f)->order = 19;
  _glow = Add<Sprite>("halo", 5.2f);
  _glow->order = 18;
  _glow->takesTouch = false;
  _glow->SetActive(false);
  _chest = Add<SkeletonAnimation>("toy-chest", 3.3f);
  _chest->Get<SortingGroup>()->order = 20;
  _chest->SetAnimation("wait", true);
  _face = _chest->At({0, -.67f}).Add("Face")->Add<Sprite>("soft-shadow", faceSize);
  _face->order = 50;
  _face->SetActive(false);
  _sparkle = At({0, .6f}).Add<Particles>(ParticleStyles::sparkle);
  _sparkle->order = 45;

  _boxCollider2D = Attach<BoxCollider>(Vec2{1, 1});
  _boxCollider2D->isTrigger = true;
  Add<RoomTidyDropBox>(Ref<RoomTidyBox>(this))->Attach<BoxCollider>(Vec2{3, 3}, Vec2{0, -.6f})->isTrigger =
      true;
}

void RoomTidyBox::Initialize(PhonemeKey phonemeKey) {
  _phonemeKey = phonemeKey;
  SetHungry(false);
  _face->picture(soundFriends->Item(phonemeKey).idlePose);
  _face->SetActive(true);
  _face->object().localScale(std::min(1.f, faceSize / _face->size().x));
  Gestures::PopUp(*_face->object().parent(), .4f);
}

void RoomTidyBox::AdjustBoxCollider(Vec2 size, Vec2 offset) {
  _boxCollider2D->size(size);
  _boxCollider2D->offset(offset);
}

bool RoomTidyBox::Fits(const RoomTidyMatchable& matchable) const {
  return FirstPhonemeComparer::Compare(_phonemeKey, matchable.gameElement()->gPCText);
}

bool RoomTidyBox::CheckMatching(RoomTidyMatchable& matchable) {
  const bool fits = Fits(matchable);
  SetHungry(false);
  _chest->Act(fits ? "gulp" : "spit", "wait");
  if (fits) {
    _sparkle->Play();
    onCorrectMatch(matchable);
  } else {
    onIncorrectMatch(matchable);
  }
  return fits;
}

void RoomTidyBox::SetHungry(bool value) {
  if (value == isHungry()) return;
  _glow->SetActive(value);
  _chest->SetAnimation(value ? "hungry" : "wait", true);
}

void RoomTidyMinigameData::InitializeBoxes(std::vector<PhonemeKey> phonemeKeys) {
  Random::Shuffle(phonemeKeys);
  std::vector<PhonemeKey> fillers = PhonemeKeyUtility::Keys();
  std::erase(fillers, PhonemeKey::K);  // it sounds like C, but no word would fit it
  const int keyCount = int(phonemeKeys.size()), boxCount = int(boxes.size());
  const int ofRound = keyCount == 0 ? 0 : boxCount - std::max(0, lumaglyphCharacterCount - keyCount);
  for (int index = 0; index < boxCount; ++index) {
    boxes[index]->Initialize(index < ofRound ? phonemeKeys[index % keyCount] : RandomItem(fillers));
  }
}

}  // namespace Tandrel::RoomTidy

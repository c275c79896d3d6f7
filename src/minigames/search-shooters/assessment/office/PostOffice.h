#pragma once

#include "app-frame/audio/AudioEvent.h"
#include "engine/drawing/SkeletonAnimation.h"
#include "engine/ui/Layout.h"
#include "minigame/models/MinigameFlow.h"

namespace Tandrel::ReadingAssessor {

/// The post office on the pier, seen from behind its counter. The learner is the postmaster and reads for
/// those who come: the pelican can't find its glasses, and the islanders ask for letters with their names.
class PostOffice : public MinigameModule {
 public:
  /// `customer` is one of the figures "pelican" and "islander".
  explicit PostOffice(const std::string& customer = "pelican");

  /// Where a letter without its stamp sticks out of the pelican's bill, and where the stamp belongs.
  static constexpr Vec2 letterPlace{-196, 26}, postagePlace{-117, 36};

  /// In front of all that is on the counter, for what flies across it. Fingers reach through.
  Canvas& air() const { return *_air; }
  void HoldLetter(bool value) { _letter->SetActive(value); }
  /// The customer cheers or is puzzled, once the stamp has landed.
  void React(bool isRight);

  // Both begin after a breath of game time, so that no line starts under the pause or the help.
  Routine Say(std::string audioKey);
  Routine Say(Ref<AudioClip> clip);

 private:
  void OnEnableModule() override;
  void OnFrame() override;

  Needs<MinigameFlow> _flow{*this, Optional};
  Ref<Canvas> _air;
  Ref<SkeletonAnimation> _customer;
  Ref<Component> _letter;
};

/// Two pegs that hold something to the line across the post office.
void AddPegs(Builder& screen, float middle, float apart);

}  // namespace Tandrel::ReadingAssessor

#include "library/Owl.h"

#include "app-frame/audio/AudioChannel.h"

namespace Tandrel::Library {

Owl::Owl(float height, std::string atRest) : SkeletonAnimation("owl", height) { Rest(std::move(atRest)); }

void Owl::Rest(std::string animation) {
  _atRest = std::move(animation);
  SetAnimation(_atRest, true);
}

void Owl::Wonder() {
  SetAnimation("puzzled");
  AddAnimation(_atRest, true);
}

void Owl::OnEnabled() {
  Listen(AudioChannel::onVOXStartPlay(), [this] { SetAnimation("talk", true); });
  Listen(AudioChannel::onVOXFinishPlay(), [this] {
    if (animation() == "talk") SetAnimation(_atRest, true);
  });
}

}  // namespace Tandrel::Library

#include "teamplay/rooms/Properties.h"

#include "engine/core/Random.h"
#include "engine/data/Format.h"
#include "literacy/characters/SoundFriends.h"

namespace Tandrel::Multiplayer {

void UserIdentityPlayerProperties::name(const std::string& value) {
  if (_player != roomService().localPlayer())
    throw InvalidOperationError("A device names only its own player");
  roomService().SetNickName(value);
}

std::string UserIdentityPlayerProperties::avatarPicture() const {
  const PhonemeKey code = avatarCode.value();
  if (std::ranges::count(PhonemeKeyUtility::Keys(), code)) return PictureOf(code);
  Log::Warning(Format("There is no avatar {0}", int(code)));
  return "";
}

void UserIdentityPlayerProperties::SetDummy() {
  UserIdentityPlayerProperties identity;
  identity.id.value(0);
  identity.teamId.value(0);
  identity.name(Format("learner-{0}", Random::Range(0, 1000)));
  identity.type.value(UserType::Learner);
  identity.avatarCode.value(PhonemeKey::A1);
}

}  // namespace Tandrel::Multiplayer

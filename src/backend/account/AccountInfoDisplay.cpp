#include "backend/account/AccountInfoDisplay.h"

#include "backend/lms/LMSManager.h"
#include "engine/core/App.h"
#include "engine/data/Text.h"
#include "engine/ui/Theme.h"
#include "foundation/web/RemoteAsset.h"

namespace Tandrel {

AccountInfoDisplay::AccountInfoDisplay(float height) : Row(Theme::gap * .75f) {
  const LMS::User& user = *LMSManager::currentUser();
  userAvatar = Size(height, height).Add<Image>("bust-in-silhouette");
  const auto words = Grow().Add<Column>(0.f);
  words->align = Align::Fill;
  nameDisplay = words->Height(54).Add<NameLabel>(user.fullName(), nameInList, Align::Start);
  emailDisplay = words->Height(54).Add<NameLabel>(user.email, Theme::caption, Align::Start);
}

Task<> AccountInfoDisplay::ShowAvatar(Ref<Image> image) {
  struct Cached {
    int userId = 0;
    PictureRef picture;
  };
  const LMS::User* user = LMSManager::currentUser();
  if (!user) co_return;
  if (const int id = user->id; RunState<Cached>().userId != id) {
    const std::string address = ToLower(user->avatarUri);
    if (!address.starts_with("http://") && !address.starts_with("https://")) co_return;
    try {
      const PictureRef picture = co_await RemoteAsset::DownloadTexture(user->avatarUri);
      RunState<Cached>() = {id, picture};
    } catch (const RemoteAssetLoadingException&) {
      co_return;
    }
  }
  if (image) image->picture(RunState<Cached>().picture);
}

}  // namespace Tandrel

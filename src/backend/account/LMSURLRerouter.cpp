#include "backend/account/LMSURLRerouter.h"

#include "engine/device/Settings.h"
#include "engine/ui/Button.h"

namespace Tandrel {

static Ref<URLOpener> Page(const std::string& setting) {
  const auto page = MakeAsset<URLOpener>(setting);
  page->urlString = Settings::Get(setting);
  return page;
}

void LMSURLRerouter::OnLoaded() {
  lms = Page("main-page");
  passwordReset = Page("password-reset-page");
  pendingInvitations = Page("invitations-page");
  requestAccountDeletion = Page("account-deletion-page");
  signUp = Page("sign-up-page");
}

void AddLink(Builder& parent, const std::string& text, const Ref<URLOpener>& page) {
  if (page->isValidURL()) parent.Add<Button>(text, Theme::quiet)->onClicked += [page] { page->Open(); };
}

}  // namespace Tandrel

#pragma once

#include "app-frame/web-pages/URLOpener.h"

namespace Engine {
class Builder;
}

namespace Tandrel {

/// The back end's web pages, for what isn't done in the app. Their addresses are settings.
class LMSURLRerouter : public Asset {
 public:
  Ref<URLOpener> lms, passwordReset, pendingInvitations, requestAccountDeletion, signUp;

 private:
  void OnLoaded() override;
};

inline const AssetOf<LMSURLRerouter> webPages("Back-End Web Pages");

/// A link that opens the page in the browser; a page without an address gets none.
void AddLink(Builder& parent, const std::string& text, const Ref<URLOpener>& page);

}  // namespace Tandrel

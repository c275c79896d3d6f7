#pragma once

#include "app-frame/forms/NameLabel.h"
#include "engine/core/Task.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"

namespace Tandrel {

/// The user's picture, name and e-mail. The picture is downloaded once for each user.
class AccountInfoDisplay : public Row {
 public:
  explicit AccountInfoDisplay(float height);

  Ref<Image> userAvatar;
  Ref<NameLabel> nameDisplay, emailDisplay;

 private:
  void OnFirstFrame() override { ShowAvatar(userAvatar); }
  static Task<> ShowAvatar(Ref<Image> image);
};

}  // namespace Tandrel

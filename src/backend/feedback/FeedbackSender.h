#pragma once

#include "backend/lms/Records.h"
#include "engine/core/Task.h"
#include "engine/data/OrderedMap.h"
#include "foundation/variables/GenericReference.h"

namespace Tandrel::Feedback {

/// Sends a grown-up's message, together with who they are, which child it is about, and what the device is.
class FeedbackSender : public Asset {
 public:
  StringReference messageBody;
  IntReference sessionLevelIndex, sessionLessonIndex;  ///< Both count from 0.
  /// The child that the message is about; without one it is the current learner.
  std::optional<LMS::Learner> about;

  /// Answers whether the message was delivered, and never fails. Nothing is sent unless user, team and
  /// learner are loaded.
  Task<bool> Send();

 protected:
  /// Texts by the names of their fields.
  using Fields = OrderedMap<std::string, std::string>;

  const LMS::Learner* learner() const;
  std::string curriculum() const;
  /// The fields about the user, the team and the learner.
  Fields PeopleFields() const;
  static Fields SystemFields();

 private:
  virtual Task<bool> SendAsync() = 0;
};

/// Posts the message to a form on the web.
class GoogleFormsFeedbackSender : public FeedbackSender {
 public:
  /// JSON with the form's address and an entry id for each field; it is read at every send. When it is empty,
  /// the fields go to the back end's own form under their names.
  StringReference formEntryMappingConfig;

 protected:
  static constexpr char systemMapping[] = "system_form_entry_mapping",
                        userMapping[] = "user_form_entry_mapping";

 private:
  Task<bool> SendAsync() override;
  virtual Fields UserFields() const = 0;
  /// The member of the configuration that holds the entry ids of the `UserFields`.
  virtual const char* mappingOfUserFields() const { return userMapping; }
};

/// For feedback on the app as a whole.
class GoogleFormsV2FeedbackSender : public GoogleFormsFeedbackSender {
  Fields UserFields() const override;
};

/// For a tester's feedback on one game.
class MinigamePrototypeFeedbackSender : public GoogleFormsFeedbackSender {
 public:
  StringReference minigameId, minigameFeedbackName, minigameRatingName;

 private:
  Fields UserFields() const override;
  const char* mappingOfUserFields() const override { return systemMapping; }
};

/// Mails the message as a report. Accounts, password, host and subject are settings.
class EmailFeedbackSender : public FeedbackSender {
 public:
  static bool isConfigured();
  std::string CreateMessageBody() const;

 private:
  Task<bool> SendAsync() override;
};

}  // namespace Tandrel::Feedback

#include "literacy/api/APICallHandler.h"

#include "engine/core/Scene.h"
#include "engine/test/TestApp.h"

namespace Zelmor {
namespace {

using Told = std::vector<std::string>;

struct ScriptedCall : APICallEvent {
  WebResult<int> result;
  bool throws = false;

  Task<APIAnswer> APICallAsync() override {
    co_await Seconds(.1f);
    if (throws) throw FormatError("broken");
    co_return result;
  }
};

struct NotingProcessor : APISuccessResponseProcessor {
  Told* told;
  void ProcessAPISuccessResponse(const std::any& response) override {
    told->push_back(response.has_value() ? std::to_string(std::any_cast<int>(response)) : "nothing");
  }
};

struct APICalls : TestApp {
  APICalls() {
    const Assembly assembly;
    handler = app.scenes.Create("Form")->Add<APICallHandler>();
    handler->apiCall = call;
    handler->onAPICallStart += [this] { told.push_back("start"); };
    handler->onAPICallFinish += [this] { told.push_back("finish"); };
    const auto processor = MakeAsset<NotingProcessor>("");
    processor->told = &told;
    const auto success = handler->Attach<DefaultAPISuccessHandler>();
    success->successProcessor = processor;
    success->onAPICallSuccess += [this] { told.push_back("success"); };
    const auto errors = handler->Attach<FormValidationAPIErrorHandler>();
    errors->onNonFieldError += Note("form");
    errors->onAPICallNetworkError += Note("network");
    errors->onAPICallExceptionError += Note("exception");
    for (const std::string key : {"email", "password"}) {
      auto& field = errors->AddField(key);
      field.onValidationSuccess += [=, this] { told.push_back(key + " fine"); };
      field.onValidationFailure += Note(key);
    }
  }

  std::function<void(std::string)> Note(std::string who) {
    return [=, this](const std::string& message) { told.push_back(who + ": " + message); };
  }
  Told Press() {
    handler->RunAPICall();
    Run(.3f);
    return std::exchange(told, {});
  }

  Told told;
  Ref<ScriptedCall> call = MakeAsset<ScriptedCall>("");
  Ref<APICallHandler> handler;
};

TEST_F(APICalls, OnlyAResponseThatCameIsKeptForLaterRuns) {
  handler->shouldCacheSuccessResponse = true;
  EXPECT_EQ(Press(), (Told{"start", "finish", "nothing", "success"}));
  call->result = {1, WebRequestError::NetworkError("offline")};
  EXPECT_EQ(Press(), (Told{"start", "finish", "network: offline"}));
  call->result = {2};
  EXPECT_EQ(Press(), (Told{"start", "finish", "2", "success"}));
  call->result = {3};
  EXPECT_EQ(Press(), (Told{"2", "success"}));
}

TEST_F(APICalls, ARejectedFormAlwaysGetsOneMessage) {
  const std::pair<const char*, Told> cases[] = {
      {R"({"email": ["Taken"], "non_field_errors": ["No", "Never"]})", {"form: No"}},
      {R"({"email": null, "password": ["Short", "Dull"]})", {"email fine", "password: Short"}},
      {R"({"password": ["Short"], "email": ["Taken"]})", {"email: Taken"}},
      {R"({"detail": "Too many tries"})", {"form: Too many tries"}},
      {"<html>Bad gateway</html>", {"form: Something went wrong. Please try again."}}};
  for (auto [answer, expected] : cases) {
    call->result.error = WebRequestError::ServerError(answer);
    expected.insert(expected.begin(), {"start", "finish"});
    EXPECT_EQ(Press(), expected) << answer;
  }
}

TEST_F(APICalls, AScreenWithoutAFormGetsTheServersOwnWords) {
  {
    const Assembly assembly;
    handler = app.scenes.Create("Plain")->Add<APICallHandler>();
    handler->apiCall = call;
    handler->Attach<DefaultAPIErrorHandler>()->onAPICallServerError += Note("server");
  }
  call->result.error = WebRequestError::ServerError("Closed for the night");
  EXPECT_EQ(Press(), Told{"server: Closed for the night"});
}

TEST_F(APICalls, ACallThatThrowsFinishesAndOneWhoseScreenHasGoneEndsQuietly) {
  call->throws = true;
  EXPECT_EQ(Press(), (Told{"start", "finish", "exception: broken"}));
  handler->object().Destroy();
  EXPECT_EQ(Press(), Told{"start"});
}

}  // namespace
}  // namespace Zelmor

#include "teamplay/test/TeamPlayTest.h"

#include "backend/startup/AppVersion.h"
#include "engine/data/Format.h"
#include "engine/test/Finger.h"
#include "engine/ui/Label.h"
#include "engine/web/Web.h"

namespace Tandrel::Multiplayer {

ScriptedPeer::ScriptedPeer(int port, const Family& family, const std::string& name, int avatar)
    : _client(port), _family(family) {
  _client.Upgrade(Format("/rooms?team={0}", family.team), "Token " + family.token);
  Say(JSONNode()
          .Set("op", "hello")
          .Set("version", AppVersionConfig::GetAppVersion())
          .Set("nick", name)
          .Set("props", JSONNode().Set("_avc", ByteToWire(avatar)))
          .ToJSONText());
}

std::vector<JSONNode> ScriptedPeer::Say(const std::string& message) {
  _client.Send(message);
  _client.Send(R"({"op":"ping"})");
  std::vector<JSONNode> heard;
  while (const std::optional<std::string> text = _client.Receive()) {
    if (JSONNode::Parse(*text)["ev"].text() == "pong") break;
    heard.push_back(JSONNode::Parse(*text));
  }
  return heard;
}

JSONNode ScriptedPeer::Join(const std::string& emblem, int maxPlayers) {
  return Say(JSONNode()
                 .Set("op", "join")
                 .Set("name", Format("{0}_{1}_{2}", _family.user, _family.team, emblem))
                 .Set("max", maxPlayers)
                 .Set("props", JSONNode().Set("C0", ToWire(_family.user)).Set("C1", ToWire(_family.team)))
                 .ToJSONText())
      .at(0);
}

void TeamPlayTest::Step() {
  Web::ReceiveAll();
  roomService().CatchUp();
  app.Frame(.1f);
}

void TeamPlayTest::Pass(float seconds) {
  for (; seconds > 0; seconds -= .1f) Step();
}

void TeamPlayTest::PassUntil(const std::function<bool()>& condition) {
  const auto limit = std::chrono::steady_clock::now() + std::chrono::minutes(5);
  for (; !condition(); Step()) {
    if (std::chrono::steady_clock::now() > limit) throw InvalidOperationError("Waited in vain");
  }
}

void TeamPlayTest::Tap(const std::string& look) {
  Finger::Tap(*Finger::Find(look));
  Pass(1);
}

bool TeamPlayTest::IsIn(const std::string& scene) { return bool(App::Current().scenes.Find(scene)); }

bool TeamPlayTest::IsInPhase(const std::string& phase) {
  const auto flow = FindAny<IGameFlow>();
  return flow && flow->GetNode(phase)->isCurrent();
}

bool TeamPlayTest::Shows(const std::string& text) {
  return std::ranges::any_of(FindAll<Label>(), [&](Ref<Label> label) {
    return label->isActiveAndEnabled() && label->text().find(text) != std::string::npos;
  });
}

void TeamPlayTest::BoardTheLion() {
  PassUntil([] { return Shows("Team Lion"); });
  Pass(1);
  Tap("Team Lion");
  ASSERT_TRUE(roomService().inRoom());
}

void TeamPlayTest::TapTarget(size_t index) {
  Finger::Tap(FindAny<NetworkTargets>()->allTargets.at(index)->object().position().xy());
}

}  // namespace Tandrel::Multiplayer

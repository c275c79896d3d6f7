#include "literacy/speech/TextToSpeech.h"

#include "engine/core/Scene.h"
#include "engine/data/Crypto.h"
#include "engine/data/Text.h"
#include "engine/device/Files.h"
#include "engine/device/Settings.h"
#include "engine/test/TestApp.h"
#include "engine/test/TestServer.h"
#include "literacy/speech/SpeechTesters.h"

namespace Zelmor::Speech {
namespace {

std::string Bytes(uint32_t number, size_t count) {
  std::string bytes;
  for (; bytes.size() < count; number >>= 8) bytes += char(number);
  return bytes;
}

std::string Chunk(const std::string& name, const std::string& content) {
  return name + Bytes(content.size(), 4) + content;
}

/// Three samples behind a header of unusual length.
const std::string wav = Chunk("RIFF", "WAVE" +
                                          Chunk("fmt ", Bytes(1, 2) + Bytes(1, 2) + Bytes(24000, 4) +
                                                            Bytes(48000, 4) + Bytes(2, 2) + Bytes(16, 2)) +
                                          Chunk("JUNK", "not sound.") +
                                          Chunk("data", Bytes(0x4000, 2) + Bytes(0x8000, 2) + Bytes(0, 2)));

struct TextToSpeechTest : TestApp {
  TextToSpeechTest() {
    Settings::Set("speech-address", server.Address("/v1/index"));
    Settings::Set("speech-key", "sesame");
    server.Serve("/v1/synthesize", {R"({"audioContent": ")" + ToBase64(wav) + R"("})"});
  }
  std::string LastBody() {
    const std::string request = server.requests().back();
    return request.substr(request.find("\r\n\r\n") + 4);
  }

  TestServer server;
};

TEST_F(TextToSpeechTest, ATextComesBackAsAClipOfAllItsSamples) {
  const Ref<AudioClip> clip = Await(TextToSpeech::SynthesizeSpeechAsync("ship", "word")).value.value();
  EXPECT_EQ(clip->name(), "word");
  EXPECT_EQ(clip->rate(), 24000);
  EXPECT_EQ(clip->samples(), (std::vector{.5f, -1.f, 0.f}));
  EXPECT_TRUE(server.requests()[0].starts_with("POST /v1/synthesize?key=sesame "));
  EXPECT_EQ(LastBody(),
            R"({"input":{"text":"ship"},"voice":{"languageCode":"en-GB","name":"en-GB-Standard-C"},)"
            R"("audioConfig":{"audioEncoding":"LINEAR16","speakingRate":1,"pitch":0,)"
            R"("effectsProfileId":["handset-class-device"]}})");
}

TEST_F(TextToSpeechTest, MarkUpAndMannerReachTheService) {
  using namespace SSMLDocument;
  TextToSpeech::SetSpeed(10);
  TextToSpeech::SetPitch(-50);
  XElement speak = CreateSpeakElement();
  speak.Add(CreateEmphasisElement("a<b", EmphasisLevel::Reduced))
      .Add(CreateBreakElement(250))
      .Add(CreateBreakElement(BreakStrength::ExtraWeak));
  Await(TextToSpeech::SynthesizeSpeechRawAsync(speak));
  const JSONNode body = JSONNode::Parse(LastBody());
  const XElement sent = XElement::Parse(body["input"]["ssml"].text());
  EXPECT_EQ(sent.Element("emphasis").text(), "a<b");
  EXPECT_EQ(sent.Element("emphasis").Attribute("level"), "reduced");
  EXPECT_EQ(sent.Element("break").Attribute("time"), "250ms");
  EXPECT_EQ(sent.Elements("break").at(1)->Attribute("strength"), "x-weak");
  EXPECT_EQ(body["audioConfig"]["speakingRate"].number(), 4);
  EXPECT_EQ(body["audioConfig"]["pitch"].number(), -20);
}

TEST_F(TextToSpeechTest, BadAnswersAreErrorsThatNeverShowTheKey) {
  using enum WebRequestError::ErrorType;
  const std::pair<TestServer::Answer, WebRequestError::ErrorType> cases[] = {
      {{"No access to /v1/synthesize?key=sesame", 403}, ServerError},
      {{.body = "half of this", .breaksOff = true}, NetworkError},
      {{"<html>"}, ExceptionError},
      {{"{}"}, ExceptionError},
      {{R"({"audioContent": "#?"})"}, ExceptionError},
      {{R"({"audioContent": "bm8gc291bmQ="})"}, ExceptionError}};
  for (const auto& [answer, type] : cases) {
    server.Serve("/v1/synthesize", answer);
    const auto [clip, error] = Await(TextToSpeech::SynthesizeSpeechAsync("ship", ""));
    ASSERT_TRUE(error && !clip) << answer.body;
    EXPECT_EQ(error->errorType, type) << answer.body;
    log.push_back(error->errorResponse);
  }
  for (const std::string& line : log) EXPECT_EQ(line.find("sesame"), line.npos) << line;
}

TEST_F(TextToSpeechTest, VoicesAreListedAndSavedButNeverOutsideTheDataFolder) {
  server.Serve("/v1/voices", {R"({"voices": [
      {"name": "Ann", "ssmlGender": "FEMALE", "naturalSampleRateHertz": 24000, "languageCodes": ["en-GB"]},
      {"name": "../Bob", "ssmlGender": "BASS", "languageCodes": ["en-IE"]}]})"});
  const std::vector<Voice> voices = Await(TextToSpeech::GetVoicesAsync()).value.value().voices;
  ASSERT_EQ(voices.size(), 2);
  EXPECT_EQ(voices[0].ssmlGender, SsmlVoiceGender::FEMALE);
  EXPECT_EQ(voices[1].ssmlGender, SsmlVoiceGender::SSML_VOICE_GENDER_UNSPECIFIED);
  EXPECT_TRUE(
      ListVoicesAPIRequest("en-GB").BuildWebRequest().address.ends_with("?languageCode=en-GB&key=sesame"));

  const auto saver = app.scenes.Create("Voices")->Add<SaveTTSAudioFilesTester>();
  for (const Voice& voice : voices) saver->voices.push_back({voice.languageCodes.at(0), voice.name});
  EXPECT_THROW(Await(saver->SynthesizeEvent()), ArgumentError);
  EXPECT_EQ(ReadFile(DataFolder::path() + "/Ann.wav"), wav);
  EXPECT_EQ(JSONNode::Parse(LastBody())["voice"]["languageCode"].text(), "en-IE");
}

TEST_F(TextToSpeechTest, TheTestersSpeakListAndFetch) {
  server.Serve("/v1/voices", {R"({"voices": [{"name": "Ann", "ssmlGender": "FEMALE"}]})"});
  const Ref<Scene> scene = app.scenes.Create("Testers");
  const auto speaker = scene->Add<SynthesizeAPITester>();
  speaker->text = "ship";
  speaker->resultPlayer = speaker->Attach<AudioSource>();
  scene->Add<ListVoiceAPITester>();
  const auto fetcher = scene->Add<SynthMultipleAPITester>();
  fetcher->texts = {"a", "ship"};
  fetcher->audioEvent = MakeAsset<RuntimeVOXAudioEvent>("Fetched");
  const auto copier = scene->Add<AudioSetDataTester>();
  copier->input = MakeAsset<AudioClip>("input", std::vector{.5f, -.5f}, 1, 24000);
  copier->outputDestination = copier->Attach<AudioSource>();

  Await(speaker->SynthesizeEvent());
  EXPECT_EQ(speaker->resultPlayer->clip(), speaker->result);
  while (Web::ReceiveAll()) app.Frame();
  EXPECT_EQ(fetcher->audioEvent->clips.size(), 2);
  EXPECT_EQ(copier->outputDestination->clip()->samples(), copier->input->samples());
  EXPECT_NE(Join(log, "\n").find("Ann FEMALE 0"), std::string::npos);
}

}  // namespace
}  // namespace Zelmor::Speech

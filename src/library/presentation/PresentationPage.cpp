#include "library/presentation/PresentationPage.h"

#include "app-frame/audio/AudioChannel.h"
#include "engine/core/Template.h"
#include "engine/data/Text.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "literacy/lumaglyph/LumaglyphLayoutContainer.h"

namespace Tandrel::Library {

constexpr float secondsForALook = 1, durationPerWordSeconds = .5f, scrollStep = .05f;
static const AssetOf<RuntimeVOXAudioEvent> narrator("Book voice");

void PresentationPage::OnFirstFrame() {
  onStartSetFontSizeButtonsEnabled(false);
  onStartSetScrollButtonsEnabled(false);
  Show();
}

void PresentationPage::AllowTurningAfter(float seconds) {
  After(seconds, [this] { MakeInteractableMoveToNextPageButton(); });
}

void PresentationPage::AllowTurningAfterReading(const GPCText& text) {
  AllowTurningAfter(durationPerWordSeconds * float(GPCText::SplitWords(text).size()));
}

void PresentationPage::PlayAudio(std::vector<Ref<AudioClip>> clips, const Event<>& onComplete) {
  clips = Books::Present(std::move(clips));
  if (clips.empty()) return onComplete();
  AudioChannel::PlayInARow(narrator, std::move(clips), onComplete);
}

void NormalWordPresentationPage::Show() {
  lumaglyph->gPCText(_page->word);
  AllowTurningAfter(secondsForALook);
}

void NormalPhrasePresentationPage::Show() {
  lumaglyph->gPCText(_page->text);
  AllowTurningAfterReading(_page->text);
}

void NormalParagraphPresentationPage::Show() {
  std::vector<Ref<Row>> lines;
  for (const GPCText& phrase : _page->phrases) AddPhrase(phrase, lines);
  LayOutCanvases();
  ShrinkToFit(lines);
  Vec2& size = scrollView->rect().size;  // a few lines stand in the middle of the page
  size.y = std::min(size.y, Measure(scrollView->content->object(), size.x).y);
  LayOutCanvases();
  onStartSetScrollButtonsEnabled(scrollView->canScroll());
  AllowTurningAfterReading(_page->text);
}

void NormalParagraphPresentationPage::AddPhrase(const GPCText& phrase, std::vector<Ref<Row>>& lines) const {
  const auto lengthOf = [](const GPCText& text) { return CodePoints(text.text()).size(); };
  const size_t length = lengthOf(phrase), firstLine = lines.size();
  const size_t lineCount = (length + preferredLineCharCount - 1) / preferredLineCharCount;
  size_t before = 0;
  for (const GPCText& word : GPCText::SplitWords(phrase)) {
    const size_t middle = before + lengthOf(word) / 2;
    if (lines.size() <= firstLine + middle * lineCount / std::max<size_t>(length, 1))
      lines.push_back(Copy(lineTemplate, scrollView->content->object()));
    Copy<LumaglyphLayoutContainer>(wordTemplate, lines.back()->object(),
                                   [&](LumaglyphLayoutContainer& copy) { copy.lumaglyph->gPCText(word); });
    before += lengthOf(word) + 1;
  }
}

void NormalParagraphPresentationPage::ShrinkToFit(const std::vector<Ref<Row>>& lines) {
  constexpr float anyWidth = 1e5;
  const float room = scrollView->content->object().bounds.Width() - Theme::wideGap;
  float share = 1;
  for (const Ref<Row>& line : lines) share = std::min(share, room / Measure(line->object(), anyWidth).x);
  if (share == 1) return;
  for (const Ref<Row>& line : lines) line->gap *= share;
  for (const Ref<Lumaglyph>& word : scrollView->GetAllBelow<Lumaglyph>()) {
    TextStyle style = word->style();
    style.size *= share;
    word->style(style);
    word->Refresh();
  }
}

void NormalParagraphPresentationPage::OnLateFrame() {
  onSetScrollDownButtonInteractable(scrollView->canScroll());
  onSetScrollUpButtonInteractable(scrollView->canScroll());
  if (!isScrollingDown && !isScrollingUp) return;
  scrollView->verticalNormalizedPosition(scrollView->verticalNormalizedPosition() +
                                         (isScrollingDown ? -scrollStep : scrollStep));
}

void HybridPresentationPage::Show() {
  const auto& [truncated, endWord] = _page->phrase.splitPhrase;
  normalText->text(truncated.text.text());
  normalText->SetActive(!truncated.text.isEmpty());
  lumaglyph->gPCText(endWord.text);
  ShowLumaglyph(false);
  PlayAudio({truncated.audio}, {this, [this] {
                                  ShowLumaglyph(true);
                                  MakeInteractableMoveToNextPageButton();
                                }});
}

void HybridPresentationPage::ShowLumaglyph(bool isShown) {
  const auto group = lumaglyph->GetOrAttach<CanvasGroup>();
  group->alpha = isShown ? 1 : 0;
  group->blocksRaycasts = isShown;
}

void HybridPresentationPage::MoveToNextPage() {
  lumaglyph->Get<CanvasGroup>()->blocksRaycasts = false;
  PlayAudio({_page->phrase.splitPhrase.endWord.audio}, {this, [this] { onTriggerMoveToNextPage(); }});
}

void MediaPresentationPage::Show() {
  const auto* title = dynamic_cast<const LibraryBook::TitlePageEnumeration*>(_page.get());
  if (title) titleTarget->text(title->title);
  titlePage->SetActive(title);
  imageTarget->SetActive(!title);
  Image& shown = title ? *coverTarget : *imageTarget;
  shown.picture(_page->image ? _page->image : FindPicture("open-book"));
  shown.covers = bool(_page->image);
  if (_page->audios.empty()) return AllowTurningAfter(secondsForALook);
  PlayAudio(_page->audios, {this, &MediaPresentationPage::MakeInteractableMoveToNextPageButton});
}

void InteractiveAssessmentPresentationPage::Show() {
  question->onAnswered +=
      {this, &InteractiveAssessmentPresentationPage::MakeInteractableMoveToNextPageButton};
  question->Ask(_page->assessment, _page->image, narrator);
}

}  // namespace Tandrel::Library

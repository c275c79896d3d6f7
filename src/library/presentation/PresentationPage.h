#pragma once

#include "library/common/PictureQuestion.h"
#include "library/database/PageEnumeration.h"

namespace Engine {
class Label;
class Row;
class ScrollView;
}  // namespace Engine

namespace Zelmor {
class Lumaglyph;
class LumaglyphLayoutContainer;
}  // namespace Zelmor

namespace Tandrel::Library {

/// One page on the screen. It tells the reading controls which buttons it needs, and when it may be turned.
class PresentationPage : public Component {
 public:
  Event<> onMakeInteractableMoveToNextPageButton, onTriggerMoveToNextPage;
  Event<bool> onStartSetFontSizeButtonsEnabled;
  Event<bool> onSetIncreaseFontSizeButtonInteractable, onSetDecreaseFontSizeButtonInteractable;
  Event<bool> onStartSetScrollButtonsEnabled;
  Event<bool> onSetScrollUpButtonInteractable, onSetScrollDownButtonInteractable;

  bool isScrollingUp = false, isScrollingDown = false;  ///< True while a scroll button is held.

  /// Called before the page's first frame. Fails for a PageEnumeration of another kind than the page shows.
  virtual void SetContent(LibraryBook::PageRef page) = 0;
  /// Called when the child taps the next button.
  virtual void MoveToNextPage() { onTriggerMoveToNextPage(); }
  // Only a page that shows the font-size buttons needs to override these.
  virtual void IncreaseFontSize() { throw NotImplementedError("This page keeps its size of letters"); }
  virtual void DecreaseFontSize() { IncreaseFontSize(); }

 protected:
  virtual void Show() = 0;
  void MakeInteractableMoveToNextPageButton() { onMakeInteractableMoveToNextPageButton(); }
  void AllowTurningAfter(float seconds);
  /// Offers the next button after a time that grows with the number of words.
  void AllowTurningAfterReading(const GPCText& text);
  /// Plays the clips in a row as one voice line. Without any clip it completes at once.
  static void PlayAudio(std::vector<Ref<AudioClip>> clips, const Event<>& onComplete);

 private:
  void OnFirstFrame() override;
};

template <class Description>
class PresentationPageOf : public PresentationPage {
 public:
  void SetContent(LibraryBook::PageRef page) override {
    _page = std::dynamic_pointer_cast<const Description>(page);
    if (!_page) throw ArgumentError("Invalid page enumeration type.");
  }

 protected:
  std::shared_ptr<const Description> _page;
};

class NormalWordPresentationPage : public PresentationPageOf<LibraryBook::NormalWordPageEnumeration> {
 public:
  Ref<Lumaglyph> lumaglyph;

 private:
  void Show() override;
};

class NormalPhrasePresentationPage : public PresentationPageOf<LibraryBook::NormalPhrasePageEnumeration> {
 public:
  Ref<Lumaglyph> lumaglyph;

 private:
  void Show() override;
};

/// Sets a paragraph into lines, all words in one size; what doesn't fit is scrolled to. Each phrase begins a
/// line, and a long one is cut into lines of nearly equal length.
class NormalParagraphPresentationPage
    : public PresentationPageOf<LibraryBook::NormalParagraphPageEnumeration> {
 public:
  Ref<LumaglyphLayoutContainer> wordTemplate;
  Ref<Row> lineTemplate;
  Ref<ScrollView> scrollView;
  /// A phrase of more characters is cut.
  size_t preferredLineCharCount = 30;

 private:
  void Show() override;
  void AddPhrase(const GPCText& phrase, std::vector<Ref<Row>>& lines) const;
  void OnLateFrame() override;
  void ShrinkToFit(const std::vector<Ref<Row>>& lines);
};

/// Reads a phrase aloud up to its last word, which the child reads. That word is said when the page is
/// turned.
class HybridPresentationPage : public PresentationPageOf<LibraryBook::HybridPhrasePageEnumeration> {
 public:
  Ref<Label> normalText;
  Ref<Lumaglyph> lumaglyph;

  void MoveToNextPage() override;

 private:
  void Show() override;
  /// Hides the last word by transparency, so that it keeps its place in the line.
  void ShowLumaglyph(bool isShown);
};

class MediaPresentationPage : public PresentationPageOf<LibraryBook::MediaPageEnumeration> {
 public:
  Ref<Image> imageTarget;
  Ref<SceneObject> titlePage;  ///< Replaces `imageTarget` on the first page; holds the next two.
  Ref<Image> coverTarget;
  Ref<Label> titleTarget;

 private:
  void Show() override;
};

/// A picture with a question. The page can be turned once the question is answered rightly.
class InteractiveAssessmentPresentationPage
    : public PresentationPageOf<LibraryBook::AssessmentPageEnumeration> {
 public:
  const Ref<PictureQuestion> question = Attach<PictureQuestion>();

 private:
  void Show() override;
};

}  // namespace Tandrel::Library

#pragma once

#include "library/database/Book.h"

namespace TandrelDatabase::LibraryBook {

/// Describes what one page shows. `baseType` picks the template of the PresentationPage that shows it.
class PageEnumeration {
 public:
  enum class BaseType {
    NormalWord,
    NormalPhraseOrParagraph,
    NormalPhrase,
    HybridPhrase,
    Media,
    InteractiveAssessment
  };

  virtual ~PageEnumeration() = default;
  const BaseType baseType;

  virtual std::string Details() const = 0;
  /// For logs.
  std::string ToString() const;

 protected:
  explicit PageEnumeration(BaseType baseType) : baseType(baseType) {}
};

using PageRef = std::shared_ptr<const PageEnumeration>;

/// A picture, perhaps with narration.
struct MediaPageEnumeration : PageEnumeration {
  const PictureRef image;
  const std::vector<Ref<AudioClip>> audios;

  MediaPageEnumeration(PictureRef image, std::vector<Ref<AudioClip>> audios)
      : PageEnumeration(BaseType::Media),
        image(std::move(image)),
        audios(Books::Present(std::move(audios))) {}
  std::string Details() const override { return Books::Describe(image, audios); }
};

struct TitlePageEnumeration : MediaPageEnumeration {
  const std::string title;

  explicit TitlePageEnumeration(const Books::Title& title)
      : MediaPageEnumeration(title.coverImage, {title.audio}), title(title.text) {}
};

struct ParagraphImagePageEnumeration : MediaPageEnumeration {
  explicit ParagraphImagePageEnumeration(PictureRef image) : MediaPageEnumeration(std::move(image), {}) {}
};

struct AudioParagraphPageEnumeration : MediaPageEnumeration {
  AudioParagraphPageEnumeration(const Paragraph& paragraph, PictureRef image)
      : MediaPageEnumeration(std::move(image), paragraph.audio) {}
};

struct NormalWordPageEnumeration : PageEnumeration {
  const GPCText word;

  explicit NormalWordPageEnumeration(GPCText word)
      : PageEnumeration(BaseType::NormalWord), word(std::move(word)) {}
  std::string Details() const override { return word.text(); }
};

struct NormalPhrasePageEnumeration : PageEnumeration {
  const GPCText text;

  explicit NormalPhrasePageEnumeration(const Phrase& phrase)
      : PageEnumeration(BaseType::NormalPhrase), text(phrase.fullPhrase.text) {}
  std::string Details() const override { return text.ToString(); }
};

struct NormalParagraphPageEnumeration : PageEnumeration {
  const std::vector<GPCText> phrases;
  const GPCText text;  ///< The phrases in a row.

  explicit NormalParagraphPageEnumeration(const Paragraph& paragraph);
  std::string Details() const override { return text.ToString(); }
};

/// A phrase that is read to the child, all but its last word.
struct HybridPhrasePageEnumeration : PageEnumeration {
  const Phrase phrase;

  explicit HybridPhrasePageEnumeration(Phrase phrase)
      : PageEnumeration(BaseType::HybridPhrase), phrase(std::move(phrase)) {}
  std::string Details() const override;
};

/// A picture with a question that is answered by tapping a shape in it.
struct AssessmentPageEnumeration : PageEnumeration {
  const Books::Assessment assessment;
  /// The picture with the shape to tap as its outline; null when it has no such shape that can be hit.
  const PictureRef image;

  AssessmentPageEnumeration(const Books::Assessment& assessment, const Books::Image& image)
      : PageEnumeration(BaseType::InteractiveAssessment),
        assessment(assessment),
        image(image.WithOutline(assessment.shape)) {}
  bool isUsable() const { return image && assessment.isUsable(); }
  std::string Details() const override { return assessment.shape; }
};

}  // namespace TandrelDatabase::LibraryBook

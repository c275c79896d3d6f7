#pragma once

#include "foundation/variables/GenericVariable.h"
#include "library/storytime/presentation/BookSelectionLoader.h"
#include "library/storytime/presentation/PresentationPage.h"

namespace Tandrel::StoryTimeZone {

/// The template of each kind of page.
using PresentationPageTemplateDirectory = std::map<StoryTimePageEnumeration::BaseType, Ref<PresentationPage>>;

/// Shows the selected book page by page. A child who leaves in the middle comes back to the same paragraph.
class BookPresentationManager : public Component, public ILoadable {
 public:
  Ref<BookSelectionLoader> bookLoader;
  Ref<SceneObject> pageContainer;
  PresentationPageTemplateDirectory presentationPageTemplateDictionary;
  IntReference sessionIndex;
  Ref<IntVariable> paragraphIndex;  ///< -1 on the title page and after the end.
  Event<> onFinished;

  Task<> LoadAsync() override { return bookLoader->LoadFullContentAsync(); }
  std::string description() const override { return "Loading book content..."; }

  void StartPresentation();
  void NextPage();

 private:
  void LoadPage();

  std::unique_ptr<BookEnumerator> _bookEnumerator;
  Ref<PresentationPage> _currentPage;
};

}  // namespace Tandrel::StoryTimeZone

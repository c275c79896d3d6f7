#include "library/selection/BookShelf.h"

#include "engine/core/Log.h"
#include "engine/ui/Button.h"
#include "library/selection/BookLoaders.h"
#include "progress/LibrarySessionData.h"
#include "progress/LibraryVariables.h"

namespace Tandrel::Library {

constexpr size_t mostPlaces = 10;
constexpr float height = 228;

/// The lower of the two rows may have one book less.
Vec2 BookShelf::PlaceOnShelf(size_t place) const {
  const size_t inRow = (_places.size() + 1) / 2;
  const float column = float(place % inRow) - float(inRow - 1) / 2;
  return {-334 + 214 * column, (place < inRow ? 126.f : -164.f) + height / 2};
}

static void Hop(const Ref<BookCover>& cover) {
  cover->Animate({.seconds = .5f,
                  .step =
                      [=](float share) {
                        cover->object().localAngles({0, 0, 7 * std::sin(share * 4 * pi)});
                        cover->object().anchoredPosition({0, 34 * std::sin(share * pi)});
                      },
                  .aspect = Aspect::Place});
}

BookShelf::BookShelf() {
  _gap = At(Centre)
             .Size(height * .8f - 10, height - 8)
             .Add<Panel>(Surface{.top = (0xFFD98A_rgb).Alpha(.5f),
                                 .bottom = (0xFFC35A_rgb).Alpha(.16f),
                                 .radius = 16,
                                 .border = (0xFFE7A3_rgb).Alpha(.75f),
                                 .borderWidth = 4,
                                 .shadow = (0xFFD98A_rgb).Alpha(.55f),
                                 .shadowBlur = 50});
  _gap->SetActive(false);
}

void BookShelf::Stock() {
  for (const auto& old : _books->children()) old->Destroy();
  _places.assign(std::min(mostPlaces, bookAvailabilityLoader->bookCount()), {});
  const std::vector<std::string> keys = bookSelectionProcessor->GetCandidates();
  const size_t first = keys.size() - std::min(keys.size(), _places.size());
  for (size_t place = 0; place < _places.size(); ++place) {
    const auto button = _books->At(Centre, PlaceOnShelf(place)).Size(height * .8f, height).Add<Button>();
    const auto cover = button->At(Centre).Add<BookCover>(height);
    button->onClicked += {cover, [=] { Hop(cover); }};
    _places[place] = {first + place < keys.size() ? keys[first + place] : "", cover};
  }
  ShowCovers(this, _places);
}

Task<> BookShelf::ShowCovers(Ref<BookShelf> shelf, std::vector<Place> places) {
  for (const auto& [key, cover] : places) {
    if (key.empty()) break;
    try {
      const std::shared_ptr<Book> book = co_await BookSelectionLoader::Fetch(key);
      if (!shelf || !cover) co_return;  // the shelf may have been stocked anew
      cover->Show(key, book->title);
      if (librarySessionData->loadedSession().bookSession.Has(key)) cover->AddRibbon();
      co_await NextFrame();  // each picture is unpacked when it is first drawn
    } catch (const std::exception& error) {
      Log::Warning("The cover of " + key + " stays blank: " + error.what());
    }
  }
}

void BookShelf::LeaveGap() {
  _gap->SetActive(false);
  for (size_t place = 0; place < _places.size(); ++place) {
    const bool isTaken = _places[place].key == LibraryVariables::bookSelection->value();
    _places[place].cover->SetActive(!isTaken);
    if (!isTaken) continue;
    _gap->object().anchoredPosition(PlaceOnShelf(place));
    _gap->SetActive(true);
  }
}

}  // namespace Tandrel::Library

#include "app-frame/list-view/ListPageViewer.h"
#include "app/gallery/Gallery.h"
#include "foundation/collections/CollectionAsset.h"

namespace Tandrel {

namespace {

struct Crew : RuntimeSet<std::string>, IValueChangeObservable {
  Event<> changed;
  Event<>& onChanged() override { return changed; }
};

const AssetOf<Crew> crew("Gallery crew", [](Crew& crew) {
  crew.items = {"Ada",  "Ben", "Cleo", "Dan", "Eve",  "Finn", "Gus",
                "Hana", "Ivo", "Jade", "Kit", "Lena", "Max",  "Nia"};
});

class Sailor : public ListItem<std::string> {
 public:
  Ref<Label> name;
  void SetContent(const std::string& content) override { name->text(content); }
};

TEMPLATE(sailor, Sailor& sailor) {
  auto row = sailor.Attach<Row>(Theme::field);
  row->Add<Image>("sailboat", 64);
  sailor.name = row->Grow().Add<Label>("", Theme::body, Align::Start);
}

}  // namespace

GALLERY_PAGE(Lists, "clipboard") {
  const Ref<Column> card = page.Card("The crew, five at a time");
  const Ref<Column> lines = card->Size(900, 560).Add<Column>(Theme::tightGap);
  lines->align = Align::Fill;
  lines->spread = Align::Start;
  const Ref<ListPageViewer<Crew, Sailor>> viewer = lines->Attach<ListPageViewer<Crew, Sailor>>();
  viewer->contents = crew;
  viewer->pageItemTemplate = sailor;
  viewer->pageController = card->Add<PageController>();
  viewer->itemsPerPage = 5;
  viewer->autoPopulateOnStart = true;
}

}  // namespace Tandrel

#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/core/App.h"
#include "engine/data/XElement.h"
#include "engine/device/Content.h"
#include "engine/device/Files.h"
#include "engine/drawing/PixelSource.h"
#include "engine/window/Window.h"
#include "library/database/BookEnumerator.h"
#include "library/selection/BookLoaders.h"

namespace Tandrel::Library {

namespace {

/// The app's longest book, with its paragraphs repeated until they are twenty.
std::string TwentyPages() {
  const XElement longest = XElement::Parse(ReadFile(ContentFile("library/snake-bakes-a-cake.xml")));
  const auto paragraphs = longest.Element("content").Elements("paragraph");
  XElement book("book"), content("content");
  for (size_t i = 0; i < 20; ++i) content.Add(*paragraphs[i % paragraphs.size()]);
  for (const char* part : {"metadata", "cover", "lexicon"}) book.Add(longest.Element(part));
  return book.Add(content).ToXMLText();
}

/// All that the reader waits for: the file, the cover ready to be drawn, and the first paragraph with its
/// picture and recordings.
Task<LibraryBook::PageRef> FirstPage() {
  const auto book = co_await BookSelectionLoader::Fetch("book.xml");
  co_await book->LoadParagraphAtIndexAsync(0);
  LibraryBook::BookEnumerator pages(book, PresentationType::NormalFlow2Book);
  pages.MoveNext();
  book->title.coverImage->texture().shownWidth = 1920;
  PixelSource::LoadShown();
  co_return pages.Current();
}

void Open(benchmark::State& state) {
  App app;
  const Window window("", Window::Kind::Hidden);
  std::string folder = std::filesystem::temp_directory_path() / "books-XXXXXX";
  if (!mkdtemp(folder.data())) return state.SkipWithError("There is no folder for the book");
  WriteFile(folder + "/book.xml", TwentyPages());
  libraryBucketSigner->GetValue()->folder = folder;
  int frames = 0;
  for (auto _ : state) {
    const auto page = FirstPage();
    for (; !page.isDone(); ++frames) app.Frame();
    benchmark::DoNotOptimize(page.Result());
  }
  state.counters["frames"] = benchmark::Counter(frames, benchmark::Counter::kAvgIterations);
  std::filesystem::remove_all(folder);
}
BENCHMARK(Open)->Name("book")->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace

}  // namespace Tandrel::Library

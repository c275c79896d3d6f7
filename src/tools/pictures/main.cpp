/// Draws the pictures that code and content name, from ready-made drawings and the project's own. On the way
/// it tells which content file isn't JSON or lies where nothing reads it, and what the word lists have that
/// no reader knows.
///
/// A ready-made drawing is drawn if its name stands anywhere in quotes, since names also stand in tables and
/// word lists. The picture of a word also gets an address, "targetimages.cat.1.en-GB".

#include <algorithm>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <stdexcept>
#include <vector>

#include "engine/core/InParallel.h"
#include "tools/pictures/Drawing.h"

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace {

/// A picture is as large as its view box, but at least this many pixels high, so that small ones stay sharp.
constexpr double leastHeight = 256;
const std::string svg = R"(<svg viewBox="0 0 128 128" xmlns="http://www.w3.org/2000/svg")"
                        R"( xmlns:xlink="http://www.w3.org/1999/xlink">)";

struct Drawing {
  std::string name, svg;
  fs::file_time_type changed;
};

/// The quoted texts in the project's code and content that could name a drawing.
class Names {
 public:
  explicit Names(const fs::path& project) {
    for (const char* folder : {"src", "content"})
      for (const auto& entry : fs::recursive_directory_iterator(project / folder))
        if (entry.path().extension() == ".cpp" || entry.path().extension() == ".json") Collect(entry.path());
  }

  bool Has(const std::string& name) const { return _all.contains(name); }

  /// Names that can only be meant as a picture, each with a file that uses it.
  const std::map<std::string, fs::path>& pictures() const { return _pictures; }

 private:
  void Collect(const fs::path& path) {
    if (path.extension() == ".json") ReadJSON(path);  // fails where it isn't JSON
    const std::string content = ReadFile(path);
    const bool isTest = path.stem().string().ends_with("Test");
    const bool isWordList = path.filename() == "words.json";  // "picture" is one of its words
    for (size_t open = content.find('"'), close; open != std::string::npos; open = close) {
      close = content.find('"', open + 1);
      const std::string text = content.substr(open + 1, close - open - 1);
      if (text.empty() ||
          text.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789-") != std::string::npos)
        continue;
      _all.insert(text);
      if (!isTest && !isWordList && IsPicture(std::string_view(content).substr(0, open)))
        _pictures.emplace(text, path);
    }
  }

  /// Whether a text is a picture by what stands before it, as in `"picture": "boat"` or `Add<Image>("boat")`.
  static bool IsPicture(std::string_view before) {
    const size_t end = before.find_last_not_of("\" :=({");
    if (end == std::string_view::npos) return false;
    const size_t start = before.find_last_of("\" .<({\n", end) + 1;
    static const std::set<std::string_view> words{"picture", "Picture", "FindPicture",
                                                  "Image>",  "Sprite>", "IconButton>"};
    return words.contains(before.substr(start, end + 1 - start));
  }

  std::set<std::string> _all;
  std::map<std::string, fs::path> _pictures;
};

std::map<std::string, Drawing> FindDrawings(const fs::path& set, const fs::path& project,
                                            const Names& names) {
  std::map<std::string, Drawing> drawings;
  for (const auto& [name, body] : ReadDrawingSet(set))
    if (names.Has(name)) drawings[name] = {name, svg + body + "</svg>", fs::last_write_time(set)};
  for (const auto& entry : fs::directory_iterator(project / "content/pictures")) {
    const std::string name = entry.path().stem();
    drawings[name] = {name, ReadSVG(entry.path()), entry.last_write_time()};
  }
  return drawings;
}

/// The drawing as if seen through glass of that colour.
Drawing Tinted(Drawing drawing, const std::string& name, const std::string& color) {
  drawing.name = name;
  drawing.svg.insert(drawing.svg.rfind("</svg>"), "</g>");
  drawing.svg.insert(drawing.svg.find('>', drawing.svg.find("<svg")) + 1,
                     R"(<filter id="tint" color-interpolation-filters="sRGB"><feFlood flood-color=")" +
                         color +
                         R"("/><feComposite in2="SourceGraphic" operator="arithmetic" k1="1"/></filter>)"
                         R"svg(<g filter="url(#tint)">)svg");
  return drawing;
}

/// Fails for a list or drawing that the app would do without, such as "hen.json.txt".
void CheckPlaces(const fs::path& content) {
  const std::regex meant(R"(.*\.(json|svg|jpe?g|png|gif|webp)(\.txt)?)", std::regex::icase),
      read(R"((books|curriculum|effects|figures|forms|phrases|stories|words)/[^/]+\.json|)"
           R"((figures|pictures|stories/drawings)/[^/]+\.svg|phrases/voice/.*|(.*/)?\..*)");
  for (const auto& entry : fs::recursive_directory_iterator(content)) {
    const std::string file = entry.path().lexically_relative(content).string();
    if (std::regex_match(file, meant) && !std::regex_match(file, read))
      throw std::runtime_error(
          entry.path().string() +
          " is never read: it lies in the wrong folder, or doesn't end in .json, or .svg for a drawing");
  }
}

/// Fails with all misspelt keys and impossible levels of a word list, which the app would pass over.
void CheckWords(const Json& list, size_t levelCount) {
  std::string problems;
  const auto check = [&](const std::string& owner, const Json& object, const std::set<std::string>& known) {
    for (const auto& [key, value] : object.items())
      if (!known.contains(key)) problems += "\n  " + owner + " has an unknown \"" + key + "\"";
  };
  check("the list", list, {"version", "words", "familiar", "gpc_grouping", "first_sound_analysis", "colors"});
  for (const auto& [word, facts] : list.at("words").items()) {
    check(word, facts,
          {"pronunciation", "difficultyLevel", "difficultyValue", "audio", "image", "confusingImages",
           "asInPhrase", "imageDecoys", "decoys", "rhymes", "nonRhymes"});
    const auto level = facts.find("difficultyLevel");
    if (level == facts.end() || !level->is_number_integer() || *level < 1 || *level > levelCount)
      problems += "\n  " + word + " has no difficultyLevel from 1 to " + std::to_string(levelCount);
  }
  if (!problems.empty()) throw std::runtime_error(problems);
}

/// Returns the addresses of the words' pictures. For each colour word, a tinted blot of paint is added to
/// `drawings`.
Json AddressWords(const fs::path& list, std::map<std::string, Drawing>& drawings) {
  const Json file = ReadJSON(list);
  Json addresses;
  const auto address = [&](const std::string& word, const std::string& drawing) {
    if (!drawings.contains(drawing))
      throw std::runtime_error(list.string() + ": no drawing \"" + drawing + "\" for " + word);
    addresses["targetimages." + word + ".1.en-GB"] = drawing + ".png";
  };
  for (const auto& [word, facts] : file.at("words").items()) {
    if (facts.contains("image")) address(word, facts["image"]);
  }
  address("color_box", "color-box");
  for (const auto& [word, color] : file.at("colors").items()) {
    Drawing blot = Tinted(drawings.at("color-box"), "color-" + word, color);
    blot.changed = std::max(blot.changed, fs::last_write_time(list));
    address(word, (drawings[blot.name] = blot).name);
  }
  return addresses;
}

void Run(const fs::path& program, const fs::path& set, const fs::path& project, const fs::path& folder) {
  CheckPlaces(project / "content");
  const Names names(project);
  const fs::path course = project / "content/curriculum/curriculum.json";
  const Json curriculum = ReadJSON(course);
  size_t levelCount = 0;
  About(course, [&] { levelCount = curriculum.at("levels").size(); });
  for (const char* name : {"words", "nonsense"}) {
    const fs::path list = project / "content/words" / (std::string(name) + ".json");
    const Json words = ReadJSON(list);
    About(list, [&] { CheckWords(words, levelCount); });
  }
  auto drawings = FindDrawings(set, project, names);
  for (const auto& [name, path] : names.pictures())
    if (!drawings.contains(name))
      throw std::runtime_error(path.string() + " wants the picture \"" + name +
                               "\", but no drawing has that name. Draw content/pictures/" + name +
                               ".svg or take another.");

  fs::create_directories(folder);
  std::ofstream(folder / "addresses.json")
      << AddressWords(project / "content/words/words.json", drawings).dump(1);
  std::vector<Drawing> changed;
  for (const auto& [name, drawing] : drawings) {
    const fs::path picture = folder / (name + ".png");
    if (!fs::exists(picture) ||
        fs::last_write_time(picture) < std::max(drawing.changed, fs::last_write_time(program)))
      changed.push_back(drawing);
  }
  Engine::InParallel(changed.size(), [&](size_t i) {
    Canvas(changed[i].name, changed[i].svg, leastHeight).Save(folder / (changed[i].name + ".png"));
  });
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::cerr << "Usage: " << arguments[0] << " DRAWINGS.json PROJECT-FOLDER PICTURES-FOLDER\n";
    return 2;
  }
  try {
    Run(arguments[0], arguments[1], arguments[2], arguments[3]);
  } catch (const std::exception& error) {
    std::cerr << "Pictures: " << error.what() << '\n';
    return 1;
  }
}

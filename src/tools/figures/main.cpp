/// Cuts drawn figures into the parts that animations move.
///
/// A figure is an SVG with a group for each part, named by its id, and beside it a JSON file of the same name
/// that lists the parts from back to front. What comes out is a picture for each part and the JSON file, with
/// the place of every part in the drawing.
///
/// A figure with "letters" is made once for each of them, as NAME-a and so on. In its drawing $letter stands
/// for that letter and $face for the place on its body that has most room for a face.

#include <cmath>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>

#include "engine/core/InParallel.h"
#include "tools/pictures/Drawing.h"

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

/// The drawing with all but one of its groups hidden.
static std::string Only(std::string svg, const std::string& part) {
  const std::string style = "<style>svg > g {display: none} svg > #" + part + " {display: inline}</style>";
  return svg.insert(svg.rfind("</svg>"), style);
}

static void Cut(const std::string& name, const std::string& svg, Json figure, const fs::path& folder) {
  const Canvas whole(name, svg, 1);
  figure["size"] = {whole.width(), whole.height()};
  for (Json& part : figure["parts"]) {
    const std::string partName = part["name"];
    const Canvas canvas(name + ", " + partName, Only(svg, partName), 1);
    const Canvas::Area area = canvas.drawn();
    if (area.width == 0) throw std::runtime_error(name + " has no part " + partName);
    canvas.Save(folder / (name + "-" + partName + ".png"), area);
    part["area"] = {area.x, area.y, area.width, area.height};
  }
  std::ofstream(folder / (name + ".json")) << figure;
}

struct Place {
  int x, y;
};

/// The place where an oval of a face's size covers most of the body; of nearly equal places, the upper one.
static Place FindFace(const Canvas& body) {
  constexpr int halfWidth = 66, halfHeight = 72, step = 6;
  constexpr double pullUpwards = .22;
  std::vector<Place> oval;
  for (int down = -halfHeight; down <= halfHeight; down += step) {
    for (int across = -halfWidth; across <= halfWidth; across += step) {
      if (std::hypot(double(across) / halfWidth, double(down) / halfHeight) <= 1)
        oval.push_back({across, down});
    }
  }
  Place best{};
  double bestScore = -1e9;
  for (int y = halfHeight; y < body.height() - halfHeight; y += step) {
    for (int x = halfWidth; x < body.width() - halfWidth; x += step) {
      if (body.opacity(x, y) == 0) continue;
      double score = -pullUpwards * y;
      for (const auto [across, down] : oval) score += body.opacity(x + across, y + down) > 0;
      if (score > bestScore) bestScore = score, best = {x, y};
    }
  }
  return best;
}

static void CutLetter(const std::string& name, std::string svg, Json figure, const fs::path& folder) {
  const Place face = FindFace(Canvas(name, Only(Replaced(svg, "$face", "0"), "body"), 1));
  for (Json& part : figure["parts"]) {
    if (!part.contains("pivotInFace")) continue;
    part["pivot"] = {face.x + int(part["pivotInFace"][0]), face.y + int(part["pivotInFace"][1])};
  }
  svg = Replaced(svg, "$face", std::to_string(face.x) + " " + std::to_string(face.y));
  Cut(name, svg, figure, folder);
}

/// Adds the jobs for one figure, unless its output is newer than its sources and this program.
static void AddCuts(std::vector<std::function<void()>>& cuts, const fs::path& description,
                    const fs::path& folder, const fs::path& program) {
  const fs::path drawing = fs::path(description).replace_extension(".svg");
  const auto changed = std::max(
      {fs::last_write_time(description), fs::last_write_time(drawing), fs::last_write_time(program)});
  const auto isDue = [&](const std::string& name) {
    const fs::path made = folder / (name + ".json");
    return !fs::exists(made) || fs::last_write_time(made) <= changed;
  };
  const auto add = [&](const std::function<void()>& cut) {
    cuts.push_back([=] { About(description, cut); });
  };
  const std::string name = description.stem(), svg = ReadSVG(drawing);
  const Json figure = ReadJSON(description);
  if (!figure.contains("letters") && isDue(name)) add([=] { Cut(name, svg, figure, folder); });
  for (const char letter : figure.value("letters", "")) {
    const std::string one = name + "-" + letter;
    if (isDue(one)) add([=] { CutLetter(one, Replaced(svg, "$letter", {letter}), figure, folder); });
  }
}

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "Usage: " << arguments[0] << " FIGURES-FOLDER TARGET-FOLDER\n";
    return 2;
  }
  try {
    fs::create_directories(arguments[2]);
    std::vector<std::function<void()>> cuts;
    for (const auto& entry : fs::directory_iterator(arguments[1])) {
      if (entry.path().extension() == ".json") AddCuts(cuts, entry.path(), arguments[2], arguments[0]);
    }
    Engine::InParallel(cuts.size(), [&](size_t i) { cuts[i](); });
  } catch (const std::exception& error) {
    std::cerr << "Figures: " << error.what() << '\n';
    return 1;
  }
}

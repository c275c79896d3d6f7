/// Cuts drawn figures into the parts that animations move.
///
/// A figure is an SVG with a group for each part, named by its id, and beside it a JSON file of the same name
/// that lists the parts from back to front. What comes out is a picture for each part and the JSON file, with
/// the place of every part in the drawing.

#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>

#include "tools/pictures/Drawing.h"

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

/// The drawing with all but one of its groups hidden.
static std::string Only(std::string svg, const std::string& part) {
  const std::string style = "<style>svg > g {display: none} svg > #" + part + " {display: inline}</style>";
  return svg.insert(svg.rfind("</svg>"), style);
}

static void Cut(const fs::path& description, const fs::path& folder) {
  const std::string name = description.stem(),
                    svg = ReadFile(fs::path(description).replace_extension(".svg"));
  Json figure = Json::parse(ReadFile(description));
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

int main(int count, char** arguments) {
  if (count != 3) {
    std::cerr << "Usage: " << arguments[0] << " FIGURES-FOLDER TARGET-FOLDER\n";
    return 2;
  }
  try {
    fs::create_directories(arguments[2]);
    for (const auto& entry : fs::directory_iterator(arguments[1])) {
      if (entry.path().extension() == ".json") Cut(entry.path(), arguments[2]);
    }
  } catch (const std::exception& error) {
    std::cerr << "Figures: " << error.what() << '\n';
    return 1;
  }
}

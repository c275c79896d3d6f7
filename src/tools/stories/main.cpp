/// Makes the illustrated stories: from what `content/stories` tells, the books as the app reads them, their
/// pictures, put together from many drawings, and the list of what is to be recorded.

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <numbers>
#include <regex>
#include <stdexcept>
#include <vector>

#include "tools/pictures/Drawing.h"

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace {

constexpr int width = 1600, height = 1000;

struct Point {
  double x, y;
};

std::string Escaped(const std::string& text) {
  std::string escaped;
  for (const char letter : text) {
    switch (letter) {
      case '&': escaped += "&amp;"; break;
      case '<': escaped += "&lt;"; break;
      case '"': escaped += "&quot;"; break;
      default: escaped += letter;
    }
  }
  return escaped;
}

/// What pictures are put together from: the project's own drawings, then the ready-made ones.
class Drawings {
 public:
  Drawings(const fs::path& set, fs::path own) : _set(ReadDrawingSet(set)), _own(std::move(own)) {}

  /// The drawing as an inner SVG. Its ids are made its own, since one picture holds many drawings.
  std::string Inner(const std::string& name, const std::string& attributes) {
    const std::string id = "d" + std::to_string(++_count) + "-";
    std::string body = Body(name);
    body = std::regex_replace(body, std::regex(R"re(id="([^"]+)")re"), "id=\"" + id + "$1\"");
    body = std::regex_replace(body, std::regex(R"re(url\(#)re"), "url(#" + id);
    body = std::regex_replace(body, std::regex(R"re(href="#)re"), "href=\"#" + id);
    return "<svg " + attributes + " viewBox=\"" + ViewBox(name) + "\">" + body + "</svg>";
  }
  double Aspect(const std::string& name) const {
    double x, y, width, height;
    std::istringstream(ViewBox(name)) >> x >> y >> width >> height;
    return width / height;
  }

 private:
  std::string Own(const std::string& name) const {
    const fs::path path = _own / (name + ".svg");
    return fs::exists(path) ? ReadFile(path) : "";
  }
  std::string Body(const std::string& name) const {
    if (const std::string own = Own(name); !own.empty()) {
      const size_t start = own.find('>', own.find("<svg")) + 1;
      return own.substr(start, own.rfind("</svg>") - start);
    }
    const auto found = _set.find(name);
    if (found == _set.end()) throw std::runtime_error("no drawing is called " + name);
    return found->second;
  }
  std::string ViewBox(const std::string& name) const {
    const std::string own = Own(name);
    if (own.empty()) return "0 0 128 128";
    const size_t start = own.find("viewBox=\"") + 9;
    return own.substr(start, own.find('"', start) - start);
  }

  const std::map<std::string, std::string> _set;
  const fs::path _own;
  int _count = 0;
};

/// A scene of a place with things that stand in it, each given by the middle of its foot.
class Scene {
 public:
  Scene(Drawings& drawings, const Json& told) : _drawings(drawings), _told(told) {}

  void Save(const fs::path& target) const {
    std::string all = _drawings.Inner(_told.at("place"), Size(width, height));
    for (const Json& thing : _told.at("things")) all += Shadow(thing) + Thing(thing);
    Canvas("for " + target.stem().string(), Whole(all), height).Save(target);
  }

  /// The corners around a thing, with room for small fingers, in pixels from the picture's middle, y up.
  std::vector<Point> Outline(const std::string& name) const {
    const auto& things = _told.at("things");
    const auto thing = std::ranges::find(things, name, [](const Json& thing) { return NameOf(thing); });
    if (thing == things.end()) throw std::runtime_error("nothing here is called " + name);
    const Canvas canvas(name, Whole(Thing(*thing)), height);
    std::vector<Point> edge;
    for (int y = 0; y < height; y += 4) {
      int left = 0, right = width - 1;
      while (left < width && canvas.opacity(left, y) < 40) ++left;
      while (right > left && canvas.opacity(right, y) < 40) --right;
      if (left < width) edge.insert(edge.end(), {{double(left), double(y)}, {double(right), double(y)}});
    }
    return Widened(Hull(edge));
  }

 private:
  static std::string NameOf(const Json& thing) {
    return thing.value("name", thing.at("draw").get<std::string>());
  }
  static std::string Size(double width, double height) {
    return "width=\"" + std::to_string(width) + "\" height=\"" + std::to_string(height) + "\"";
  }
  static std::string Whole(const std::string& inner) {
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" "
           "viewBox=\"0 0 " +
           std::to_string(width) + " " + std::to_string(height) + "\">" + inner + "</svg>";
  }

  std::string Thing(const Json& thing) const {
    const std::string name = thing.at("draw");
    const double tall = thing.at("height"), wide = tall * _drawings.Aspect(name);
    std::ostringstream place;
    place << "<g transform=\"translate(" << thing.at("at")[0] << ' ' << thing.at("at")[1] << ") rotate("
          << thing.value("tilt", 0) << ") scale(" << (thing.value("turned", false) ? -1 : 1)
          << " 1) translate(" << -wide / 2 << ' ' << -tall << ")\">";
    return place.str() + _drawings.Inner(name, Size(wide, tall)) + "</g>";
  }

  static std::string Shadow(const Json& thing) {
    if (thing.value("floats", false)) return "";
    const double tall = thing.at("height");
    std::ostringstream shadow;
    shadow << "<ellipse cx=\"" << thing.at("at")[0] << "\" cy=\""
           << thing.at("at")[1].get<double>() - tall * .03 << "\" rx=\"" << tall * .38 << "\" ry=\""
           << tall * .06 << "\" fill=\"#2B1F3A\" opacity=\".16\"/>";
    return shadow.str();
  }

  static std::vector<Point> Hull(std::vector<Point> points) {
    std::ranges::sort(points, {}, [](const Point& point) { return std::pair(point.x, point.y); });
    std::vector<Point> hull;
    const auto add = [&](const Point& point, size_t start) {
      const auto turnsBack = [&] {
        const Point &a = hull[hull.size() - 2], &b = hull.back();
        return (b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x) <= 0;
      };
      while (hull.size() >= start + 2 && turnsBack()) hull.pop_back();
      hull.push_back(point);
    };
    for (const Point& point : points) add(point, 0);
    const size_t half = hull.size() - 1;
    for (size_t i = points.size() - 1; i-- > 0;) add(points[i], half);
    hull.pop_back();
    return hull;
  }

  /// A sixteenth of a turn between two corners is as fine as a finger feels.
  static std::vector<Point> Widened(const std::vector<Point>& hull) {
    std::vector<Point> widened;
    for (int i = 0; i < 16; ++i) {
      const double angle = i * std::numbers::pi / 8, x = std::cos(angle), y = std::sin(angle);
      const Point farthest =
          *std::ranges::max_element(hull, {}, [&](const Point& p) { return p.x * x + p.y * y; });
      const Point corner{std::round(farthest.x + 30 * x - width / 2.),
                         std::round(height / 2. - farthest.y - 30 * y)};
      widened.push_back(corner);
    }
    return widened;
  }

  Drawings& _drawings;
  const Json& _told;
};

/// One story on its way into the app's form.
class Story {
 public:
  Story(const fs::path& source, Drawings& drawings, const fs::path& content)
      : _name(source.stem()), _told(Json::parse(ReadFile(source))), _drawings(drawings), _content(content) {}

  std::string Write() {
    const Json& told = _told;
    std::string book = "<?xml version=\"1.0\" encoding=\"utf-8\"?>\n<book><metadata><uniqueId>" + _name +
                       "</uniqueId></metadata>";
    book += "<cover imageKey=\"" + Draw("cover", told.at("cover")) + "\"><bookTitle audioKey=\"" +
            Record("title", told.at("title")) + "\"><title>" + Escaped(told.at("title")) +
            "</title><writtenBy>" + Escaped(told.at("writtenBy")) +
            "</writtenBy></bookTitle><blurb audioKey=\"" + Record("blurb", told.at("blurb")) + "\">" +
            Escaped(told.at("blurb")) + "</blurb></cover>";
    book += "<content><session>";
    int number = 0;
    for (const Json& page : told.at("pages")) book += Page(page, std::to_string(++number));
    return book + "</session></content></book>\n";
  }

  const Json& recordings() const { return _recordings; }

 private:
  std::string Page(const Json& page, const std::string& number) {
    std::string written = "<paragraph audioKey=\"" + Record("page" + number, page.at("says")) + "\">";
    if (!page.contains("place")) return written + "</paragraph>";
    written += "<image imageKey=\"" + Draw("page" + number, page) + "\">";
    const auto question = page.find("question");
    if (question == page.end()) return written + "</image></paragraph>";

    const std::string target = question->at("tap");
    written += "<shape name=\"" + Escaped(target) + "\">";
    for (const Point& point : Scene(_drawings, page).Outline(target)) {
      written +=
          "<point x=\"" + std::to_string(int(point.x)) + "\" y=\"" + std::to_string(int(point.y)) + "\"/>";
    }
    written += "</shape></image><assessment shape=\"" + Escaped(target) + "\">";
    for (const auto& [element, told] :
         {std::pair("question", "asks"), {"correct", "right"}, {"incorrect", "wrong"}}) {
      const std::string text = question->at(told);
      written += std::string("<") + element + " audioKey=\"" + Record(element + number, text) + "\">" +
                 Escaped(text) + "</" + element + ">";
    }
    return written + "</assessment></paragraph>";
  }

  std::string Key(const std::string& event) const { return _name + "." + event + ".1"; }

  std::string Record(const std::string& event, const std::string& text) {
    _recordings[Key(event)] = text;
    return Key(event);
  }

  std::string Draw(const std::string& event, const Json& scene) {
    Scene(_drawings, scene).Save(_content / "images" / (Key(event) + ".png"));
    return Key(event);
  }

  const std::string _name;
  const Json _told;
  Drawings& _drawings;
  const fs::path _content;
  Json _recordings = Json::object();
};

void Save(const fs::path& target, const std::string& text) {
  const fs::path unfinished = target.string() + ".part";
  std::ofstream(unfinished, std::ios::binary) << text;
  fs::rename(unfinished, target);
}

/// A story is made anew when anything that it can be made from has changed.
bool IsMade(const fs::path& made, const std::vector<fs::path>& sources) {
  return fs::exists(made) && std::ranges::all_of(sources, [&](const fs::path& source) {
           return fs::last_write_time(source) <= fs::last_write_time(made);
         });
}

void Run(const fs::path& program, const fs::path& set, const fs::path& stories, const fs::path& content) {
  Drawings drawings(set, stories / "drawings");
  std::vector<fs::path> shared{program};
  for (const auto& drawing : fs::directory_iterator(stories / "drawings")) shared.push_back(drawing.path());
  for (const char* folder : {"images", "stories", "phrases"}) fs::create_directories(content / folder);
  for (const auto& source : fs::directory_iterator(stories)) {
    if (source.path().extension() != ".json") continue;
    const std::string name = source.path().stem();
    const fs::path book = content / "stories" / name;
    std::vector<fs::path> sources = shared;
    sources.push_back(source.path());
    if (IsMade(book, sources)) continue;
    std::cout << "Illustrating \"" << name << "\"" << std::endl;
    try {
      Story story(source.path(), drawings, content);
      const std::string written = story.Write();
      Save(content / "phrases" / (name + ".json"), story.recordings().dump(1));
      Save(book, written);
    } catch (const std::exception& error) {
      throw std::runtime_error(source.path().string() + ": " + error.what());
    }
  }
}

}  // namespace

int main(int count, char** arguments) {
  if (count != 4) {
    std::cerr << "Usage: " << arguments[0] << " DRAWINGS.json STORIES-FOLDER CONTENT-FOLDER\n";
    return 2;
  }
  try {
    Run(arguments[0], arguments[1], arguments[2], arguments[3]);
  } catch (const std::exception& error) {
    std::cerr << "Stories: " << error.what() << '\n';
    return 1;
  }
}

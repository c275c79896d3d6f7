#include "tools/pictures/Drawing.h"

#include <librsvg/rsvg.h>

#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "engine/drawing/Levels.h"

std::string ReadFile(const std::filesystem::path& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) throw std::runtime_error("can't read " + path.string());
  std::string content(std::filesystem::file_size(path), '\0');
  file.read(content.data(), std::streamsize(content.size()));
  return content;
}

/// The first line whose indentation doesn't fit the brackets, or 0. There one is missing or too many, though
/// JSON may only fail at its end.
static size_t LineAgainstBrackets(const std::string& text) {
  struct Bracket {
    int before = -1, within = -1;  // the indentation of its own line, and of those that it holds
  };
  std::vector<Bracket> open(1);
  std::istringstream lines(text);
  std::string line;
  for (size_t number = 1; std::getline(lines, line); ++number) {
    const size_t start = line.find_first_not_of(" \t\r");
    if (start == std::string::npos) continue;
    const int indentation = int(start);
    if (line[start] != ']' && line[start] != '}') {
      Bracket& around = open.back();
      if (around.within < 0) around.within = indentation;
      if (indentation <= around.before || indentation != around.within) return number;
    }
    bool isQuoted = false;
    for (size_t i = start; i < line.size(); ++i) {
      const char letter = line[i];
      if (letter == '\\') ++i;
      if (letter == '"') isQuoted = !isQuoted;
      if (isQuoted) continue;
      if (letter == '{' || letter == '[') open.push_back({indentation});
      if ((letter == '}' || letter == ']') && open.size() > 1) open.pop_back();
    }
  }
  return 0;
}

/// What is wrong with a text that isn't JSON. The parser says "[…] parse error at line 3, column 5: […]".
static std::string Slip(const std::string& text, const std::string& problem) {
  if (text.find_first_not_of(" \t\r\n") == std::string::npos) return " is empty";
  size_t line = std::stoul(problem.substr(problem.find("line ") + 5));
  if (problem.find("end of input") != std::string::npos)
    if (const size_t earlier = LineAgainstBrackets(text)) line = std::min(line, earlier);
  const std::string place = ", line " + std::to_string(line);
  if (problem.find("UTF-8") != std::string::npos || text.starts_with('\xFF'))
    return place + ": a letter isn't in UTF-8, the encoding in which to save the file";
  if (problem.find("control character") != std::string::npos)
    return place + ": a text has a tab or a line break, or no straight quote at its end, here or just above";
  return place + ": a comma, bracket or straight quote is missing or too many, here or just above";
}

nlohmann::ordered_json ReadJSON(const std::filesystem::path& path) {
  using Json = nlohmann::ordered_json;
  const std::string text = ReadFile(path);
  std::vector<std::set<std::string>> keys;  // of the objects around the current place, the innermost last
  const auto check = [&](int, Json::parse_event_t event, const Json& parsed) {
    if (event == Json::parse_event_t::object_start) keys.emplace_back();
    if (event == Json::parse_event_t::object_end) keys.pop_back();
    if (event == Json::parse_event_t::key && !keys.back().insert(parsed).second)
      throw std::runtime_error(path.string() + ": " + parsed.dump() + " stands there twice");
    return true;
  };
  try {
    return Json::parse(text, check);
  } catch (const Json::parse_error& error) {
    throw std::runtime_error(path.string() + Slip(text, error.what()));
  }
}

std::string ReadSVG(const std::filesystem::path& path) {
  const std::string svg = ReadFile(path);
  if (svg.find("<svg") == std::string::npos) throw std::runtime_error(path.string() + " is no SVG drawing");
  for (size_t at = 0; (at = svg.find("<image", at)) != std::string::npos; ++at) {
    const std::string_view tag = std::string_view(svg).substr(at, svg.find('>', at) - at);
    const size_t link = tag.find("href=");
    if (link == std::string_view::npos) continue;
    const std::string_view target = tag.substr(link + 6, tag.find(tag[link + 5], link + 6) - link - 6);
    if (!target.starts_with("data:") && !target.starts_with('#'))
      throw std::runtime_error(path.string() + " only links to " + std::string(target) +
                               ", which nobody would see: embed it in the drawing");
  }
  return svg;
}

void About(const std::filesystem::path& file, const std::function<void()>& step) {
  try {
    step();
  } catch (const std::exception& error) {
    throw std::runtime_error(file.string() + ": " + error.what());
  }
}

std::string Replaced(std::string text, const std::string& blank, const std::string& value) {
  for (size_t at = 0; (at = text.find(blank, at)) != std::string::npos; at += value.size()) {
    text.replace(at, blank.size(), value);
  }
  return text;
}

std::map<std::string, std::string> ReadDrawingSet(const std::filesystem::path& set) {
  std::map<std::string, std::string> drawings;
  const auto json = nlohmann::json::parse(ReadFile(set));
  for (const auto& [name, icon] : json["icons"].items()) drawings[name] = icon["body"].get<std::string>();
  return drawings;
}

Canvas::Canvas(const std::string& name, const std::string& svg, double leastHeight) {
  GError* error = nullptr;
  const auto check = [&](bool isFine, const char* problem) {
    if (isFine) return;
    throw std::runtime_error("the drawing " + name + " " + problem +
                             (error ? std::string(": ") + error->message : "."));
  };
  RsvgHandle* handle =
      rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
  check(handle, "can't be read");

  gboolean hasViewBox;
  RsvgRectangle box;
  rsvg_handle_get_intrinsic_dimensions(handle, nullptr, nullptr, nullptr, nullptr, &hasViewBox, &box);
  check(hasViewBox, "has no viewBox");
  const double scale = std::max(1.0, leastHeight / box.height);
  const RsvgRectangle area{0, 0, std::round(box.width * scale), std::round(box.height * scale)};

  _surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, area.width, area.height);
  cairo_t* canvas = cairo_create(_surface);
  check(rsvg_handle_render_document(handle, canvas, &area, &error), "can't be drawn");
  cairo_destroy(canvas);
  g_object_unref(handle);
  cairo_surface_flush(_surface);
}

Canvas::~Canvas() { cairo_surface_destroy(_surface); }

int Canvas::width() const { return cairo_image_surface_get_width(_surface); }
int Canvas::height() const { return cairo_image_surface_get_height(_surface); }

int Canvas::opacity(int x, int y) const {
  return cairo_image_surface_get_data(_surface)[y * cairo_image_surface_get_stride(_surface) + x * 4 + 3];
}

Canvas::Area Canvas::drawn() const {
  int left = width(), top = height(), right = 0, bottom = 0;
  for (int y = 0; y < height(); ++y) {
    for (int x = 0; x < width(); ++x) {
      if (opacity(x, y) == 0) continue;
      left = std::min(left, x), right = std::max(right, x + 1);
      top = std::min(top, y), bottom = std::max(bottom, y + 1);
    }
  }
  if (right == 0) return {};
  constexpr int margin = 2;
  left = std::max(0, left - margin), right = std::min(width(), right + margin);
  top = std::max(0, top - margin), bottom = std::min(height(), bottom + margin);
  return {left, top, right - left, bottom - top};
}

/// Writes premultiplied pixels as a PNG, whose alpha is straight.
static void Write(Engine::Bitmap bitmap, const std::filesystem::path& target) {
  for (size_t i = 0; i < bitmap.bytes.size(); i += 4) {
    const int opacity = bitmap.bytes[i + 3];
    if (opacity == 0 || opacity == 255) continue;
    for (size_t channel = i; channel < i + 3; ++channel) {
      bitmap.bytes[channel] = std::min(255, (bitmap.bytes[channel] * 255 + opacity / 2) / opacity);
    }
  }
  const std::filesystem::path unfinished = target.string() + ".part";
  Engine::PNG::Write(bitmap, unfinished);
  std::filesystem::rename(unfinished, target);
}

void Canvas::Save(const std::filesystem::path& target, Area area) const {
  Engine::Bitmap bitmap{area.width, area.height, 4,
                        std::vector<uint8_t>(size_t(area.width) * area.height * 4)};
  uint8_t* next = bitmap.bytes.data();
  for (int y = area.y; y < area.y + area.height; ++y) {
    const unsigned char* row =
        cairo_image_surface_get_data(_surface) + y * cairo_image_surface_get_stride(_surface);
    for (int x = area.x; x < area.x + area.width; ++x) {
      for (const int channel : {2, 1, 0, 3}) *next++ = row[x * 4 + channel];
    }
  }
  Engine::Levels::Of(bitmap).Write(Engine::Levels::FileBeside(target));
  Write(std::move(bitmap), target);
}

#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>

/// Reads a whole file, or fails with its name.
std::string ReadFile(const std::filesystem::path& path);

/// Parses a JSON file, or fails with its name and the line, or with a key that an object has twice.
nlohmann::ordered_json ReadJSON(const std::filesystem::path& path);

/// Reads one of the project's own drawings. Fails if it is no SVG, or shows a photo that lies outside it.
std::string ReadSVG(const std::filesystem::path& path);

/// Lets an error of this step begin with the file that it is about.
void About(const std::filesystem::path& file, const std::function<void()>& step);

/// The text with every `blank` replaced by `value`.
std::string Replaced(std::string text, const std::string& blank, const std::string& value);

/// The ready-made drawings by name, each as the inner part of an SVG of 128 x 128.
std::map<std::string, std::string> ReadDrawingSet(const std::filesystem::path& set);

/// A surface that an SVG has been drawn on.
class Canvas {
 public:
  /// Draws the SVG as large as its view box, or scaled up to `leastHeight`. `name` is for error messages.
  Canvas(const std::string& name, const std::string& svg, double leastHeight);
  ~Canvas();
  Canvas(const Canvas&) = delete;

  struct Area {
    int x, y, width, height;
  };

  int width() const;
  int height() const;
  /// From 0, where nothing is drawn, to 255.
  int opacity(int x, int y) const;
  /// The area that is drawn on, with a small margin that keeps its edges soft. Its width is 0 for an empty
  /// canvas.
  Area drawn() const;
  /// Writes a PNG, which appears under its name only when it is complete. Its `Levels` are stored beside it.
  void Save(const std::filesystem::path& target) const { Save(target, {0, 0, width(), height()}); }
  void Save(const std::filesystem::path& target, Area area) const;

 private:
  struct _cairo_surface* _surface;
};

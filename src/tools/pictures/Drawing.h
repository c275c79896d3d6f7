#pragma once

#include <filesystem>
#include <map>
#include <string>

/// Reads a whole file, or fails with its name.
std::string ReadFile(const std::filesystem::path& path);

/// The text with `value` wherever `blank` stood.
std::string Replaced(std::string text, const std::string& blank, const std::string& value);

/// The ready-made drawings by name, each as the inner part of an SVG of 128 x 128.
std::map<std::string, std::string> ReadDrawingSet(const std::filesystem::path& set);

/// A surface that an SVG has been drawn on.
class Canvas {
 public:
  /// As large as the SVG's view box, or larger when that is less than `leastHeight` high. `name` is for what
  /// goes wrong.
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
  /// What is to be seen, with a little room around it that keeps its edges soft; no width means nothing.
  Area drawn() const;
  /// Appears under its name only when it is complete. Its `Levels` are stored beside it.
  void Save(const std::filesystem::path& target) const { Save(target, {0, 0, width(), height()}); }
  void Save(const std::filesystem::path& target, Area area) const;

 private:
  struct _cairo_surface* _surface;
};

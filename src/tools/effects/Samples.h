#pragma once

#include <filesystem>
#include <string>
#include <vector>

/// One channel of sound, its samples between -1 and 1.
struct Samples : std::vector<float> {
  using vector::vector;

  explicit Samples(int rate, double seconds = 0) : vector(size_t(seconds * rate)), rate(rate) {}

  int rate = 22050;
};

/// Fades the sound in over `start` seconds and out over `end` seconds.
void SoftenEdges(Samples& samples, double start, double end);
/// Scales the sound to that perceived loudness, in decibels relative to full scale.
void Level(Samples& samples, double loudness);

/// Writes an Ogg file with a comment that tells what it was made from.
void Save(const Samples& samples, const std::filesystem::path& file, const std::string& comment);
/// The comment that `Save` has stored; empty if there is no such file or comment.
std::string CommentOf(const std::filesystem::path& file);

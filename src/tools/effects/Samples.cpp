#include "tools/effects/Samples.h"

#include <sndfile.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <stdexcept>

void SoftenEdges(Samples& samples, double start, double end) {
  const auto fade = [&](auto sample, double seconds) {
    const size_t count = std::min(samples.size(), size_t(seconds * samples.rate));
    for (size_t i = 0; i < count; ++i, ++sample) {
      *sample *= float(.5 - .5 * std::cos(std::numbers::pi * double(i) / double(count)));
    }
  };
  fade(samples.begin(), start);
  fade(samples.rbegin(), end);
}

namespace {

/// A filter of second order.
struct Filter {
  std::array<double, 3> b;
  std::array<double, 2> a, state{};

  double Next(double in) {
    const double out = b[0] * in + state[0];
    state = {b[1] * in - a[0] * out + state[1], b[2] * in - a[1] * out};
    return out;
  }
};

/// HeadFilter and LowCut weight frequencies as the ear does, by ITU-R BS.1770: the shape of the head lifts
/// the high ones, and the very low ones hardly count.
Filter HeadFilter(int rate) {
  const double k = std::tan(std::numbers::pi * 1681.97 / rate), q = .70718, high = 1.58486, band = 1.25872;
  const double a0 = 1 + k / q + k * k;
  return {{(high + band * k / q + k * k) / a0, 2 * (k * k - high) / a0, (high - band * k / q + k * k) / a0},
          {2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0}};
}

Filter LowCut(int rate) {
  const double k = std::tan(std::numbers::pi * 38.1355 / rate), q = .50033, a0 = 1 + k / q + k * k;
  return {{1, -2, 1}, {2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0}};
}

/// The perceived loudness in decibels, with pauses left out.
double Loudness(const Samples& samples) {
  Filter head = HeadFilter(samples.rate), low = LowCut(samples.rate);
  const size_t block = samples.rate / 20;
  std::vector<double> powers((samples.size() + block - 1) / block);
  for (size_t i = 0; i < samples.size(); ++i) {
    powers[i / block] += std::pow(low.Next(head.Next(samples[i])), 2) / double(block);
  }
  const double loudest = *std::ranges::max_element(powers);
  std::erase_if(powers, [&](double power) { return power < loudest / 30; });
  double sum = 0;
  for (const double power : powers) sum += power;
  return 10 * std::log10(sum / double(powers.size()) + 1e-12);
}

struct File {
  File(const std::filesystem::path& path, int mode, SF_INFO& info)
      : handle(sf_open(path.c_str(), mode, &info)) {
    if (!handle) throw std::runtime_error(path.string() + ": " + sf_strerror(nullptr));
  }
  ~File() { sf_close(handle); }
  File(const File&) = delete;

  SNDFILE* const handle;
};

}  // namespace

void Level(Samples& samples, double loudness) {
  if (samples.empty()) return;
  const double gain = std::pow(10, (loudness - Loudness(samples)) / 20);
  // tanh rounds peaks off instead of clipping them.
  for (float& sample : samples) sample = float(std::tanh(sample * gain * 1.1) / 1.1);
}

void Save(const Samples& samples, const std::filesystem::path& file, const std::string& comment) {
  const std::filesystem::path unfinished = file.string() + ".part";
  {
    SF_INFO info{0, samples.rate, 1, SF_FORMAT_OGG | SF_FORMAT_VORBIS, 0, 0};
    const File out(unfinished, SFM_WRITE, info);
    double quality = .5;
    sf_command(out.handle, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    sf_set_string(out.handle, SF_STR_COMMENT, comment.c_str());
    // The encoder's stack can't take a long sound at once.
    for (size_t i = 0; i < samples.size(); i += 4096) {
      sf_writef_float(out.handle, samples.data() + i, sf_count_t(std::min<size_t>(4096, samples.size() - i)));
    }
  }
  std::filesystem::rename(unfinished, file);
}

std::string CommentOf(const std::filesystem::path& file) {
  if (!std::filesystem::exists(file)) return {};
  SF_INFO info{};
  const File in(file, SFM_READ, info);
  const char* comment = sf_get_string(in.handle, SF_STR_COMMENT);
  return comment ? comment : "";
}

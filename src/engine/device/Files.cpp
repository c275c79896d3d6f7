#include "engine/device/Files.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <utility>

#include "engine/core/Error.h"
#include "engine/core/Log.h"

namespace Engine {

static std::string Beside(const std::string& path) { return path + ".new"; }

TemporaryFolder::TemporaryFolder() : path(std::filesystem::temp_directory_path() / "app-XXXXXX") {
  if (!mkdtemp(path.data())) throw FileError("No temporary folder to be had");
}

TemporaryFolder::~TemporaryFolder() { std::filesystem::remove_all(path); }

FileWriter::FileWriter(std::string path)
    : _path(std::move(path)),
      _file(open(Beside(_path).c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600)) {
  if (_file < 0) Fail("open");
}

FileWriter::~FileWriter() {
  if (_file < 0) return;
  close(_file);
  unlink(Beside(_path).c_str());
}

void FileWriter::Write(std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = write(_file, bytes.data(), bytes.size());
    if (written < 0 && errno != EINTR) Fail("write");
    if (written > 0) bytes.remove_prefix(size_t(written));
  }
}

void FileWriter::Keep() {
  if (fsync(_file) != 0) Fail("complete");
  if (rename(Beside(_path).c_str(), _path.c_str()) != 0) Fail("replace");
  close(std::exchange(_file, -1));
  const std::string folder = std::filesystem::path(_path).parent_path();
  if (const int entries = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC); entries >= 0) {
    fsync(entries);
    close(entries);
  }
}

void FileWriter::Fail(const char* step) const {
  throw FileError("Can't " + std::string(step) + " " + _path + ": " + std::strerror(errno));
}

bool FileExists(const std::string& path) {
  std::error_code none;
  return std::filesystem::is_regular_file(path, none);
}

std::string ReadFile(const std::string& path) {
  std::error_code error;
  const auto size = std::filesystem::file_size(path, error);
  std::string bytes(error ? 0 : size, '\0');
  std::ifstream file(path, std::ios::binary);
  if (!error && file) file.read(bytes.data(), std::streamsize(bytes.size()));
  if (error || !file.is_open() || file.bad()) throw FileError("Can't read " + path);
  bytes.resize(size_t(file.gcount()));  // the system's own files claim to be longer than they are
  return bytes;
}

void WriteFile(const std::string& path, std::string_view bytes) {
  FileWriter writer(path);
  writer.Write(bytes);
  writer.Keep();
}

void SetAside(const std::string& path, std::string_view reason) {
  Log::Warning("Set aside " + path + ", which can't be read: " + std::string(reason));
  std::error_code none;
  const std::string aside = path + ".damaged";
  // A file set aside earlier is never overwritten: it may be sound, and only enciphered under a mislaid key.
  int earlier = 1;
  while (FileExists(aside + std::to_string(earlier))) ++earlier;
  std::filesystem::rename(aside, aside + std::to_string(earlier), none);
  std::filesystem::rename(path, aside, none);
}

}  // namespace Engine

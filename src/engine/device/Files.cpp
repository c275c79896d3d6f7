#include "engine/device/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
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

void RefuseFolderOfOthers(const std::string& path) {
  for (auto level = std::filesystem::absolute(path); level.has_relative_path(); level = level.parent_path()) {
    struct stat entry, around;
    if (lstat(level.c_str(), &entry) != 0 || stat(level.parent_path().c_str(), &around) != 0) {
      if (errno == EACCES) continue;  // the program was started below it and needn't pass it
      throw FileError("Can't find " + level.string() + ": " + std::strerror(errno));
    }
    // In a folder with this bit, only an entry's owner, root and the folder's own owner can replace the
    // entry.
    const bool isShared = around.st_mode & S_ISVTX;
    if (isShared && entry.st_uid != geteuid() && entry.st_uid != 0 && entry.st_uid != around.st_uid)
      throw FileError(level.string() + " was made by another user of this computer, who could read and " +
                      "change what is kept there.\nPlease ask an administrator to move it away.");
    if (S_ISLNK(entry.st_mode))
      RefuseFolderOfOthers(level.parent_path() / std::filesystem::read_symlink(level));
  }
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

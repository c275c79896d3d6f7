#pragma once

#include <string>
#include <string_view>

namespace Engine {

/// The folder for what outlives the run: saves, preferences, downloaded files.
struct DataFolder {
  static const std::string& path();
  static void Set(std::string path);
};

/// A folder that goes away with its owner.
struct TemporaryFolder {
  TemporaryFolder();
  ~TemporaryFolder();
  std::string path;
};

/// Writes a file that nobody else may read. It takes its place only once it is complete and safely on the
/// disk, so that whatever happens, the old or the new file is there.
class FileWriter {
 public:
  /// Every operation fails with a FileError.
  explicit FileWriter(std::string path);
  ~FileWriter();
  FileWriter(const FileWriter&) = delete;

  void Write(std::string_view bytes);
  /// Moves the finished file to its path. Without this call the written bytes are discarded.
  void Keep();

 private:
  [[noreturn]] void Fail(const char* step) const;

  std::string _path;
  int _file;
};

/// Fails with a FileError if another user can put other files into a folder's place, since that user has made
/// it, a folder above it or a link on the way to it where everybody may make folders, as in /tmp.
void RefuseFolderOfOthers(const std::string& path);

bool FileExists(const std::string& path);
/// Fails with a FileError.
std::string ReadFile(const std::string& path);
void WriteFile(const std::string& path, std::string_view bytes);
/// Keeps a file that can't be read under another name, out of the way, and logs it.
void SetAside(const std::string& path, std::string_view reason);

}  // namespace Engine

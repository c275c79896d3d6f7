#pragma once

#include <string>

namespace Tandrel::Library {

/// Tells a tester, in rich text, why the library chose the book that it did.
class LibraryLogger {
 public:
  void ResetAndLogAll();
  const std::string& ToString() const { return _report; }

 private:
  void LogLearnerInfo();
  void LogLibraryControlInfo();
  void LogBookAvailabilityInfo();
  void LogBookSelectionInfo();
  void LogScenario();

  void AppendLine(const std::string& line = {}, int indentLevel = 0);
  void AppendValue(const std::string& label, const std::string& value = {});

  std::string _report;
};

}  // namespace Tandrel::Library

#pragma once

#include <string>
#include <vector>

#include "foundation/Names.h"

namespace Zelmor {

/// Headers or query parameters, in the order in which their names were first added. A name may have several
/// values, and its letter case doesn't matter.
class NameValueCollection {
 public:
  struct Entry {
    std::string name;
    std::vector<std::string> values;
  };

  void Add(const std::string& name, std::string value);
  bool Has(const std::string& name) const;
  /// All values of the name, joined by commas.
  std::string operator[](const std::string& name) const;
  const std::vector<Entry>& entries() const { return _entries; }

 private:
  std::vector<Entry> _entries;
};

}  // namespace Zelmor

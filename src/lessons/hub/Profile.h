#pragma once

#include <optional>
#include <string>
#include <vector>

namespace TandrelBackend::Profiles {

/// A named set of settings. Of several that apply, the one of the highest priority gives all of them, apart
/// from those that another marks as overrides.
class Profile {
 public:
  class IParameter {
   public:
    std::optional<int> priority;  ///< Any value marks an override; the profiles' own priorities decide.

    virtual void TakeValueOf(const IParameter& other) = 0;

   protected:
    ~IParameter() = default;
  };

  template <class T>
  class Parameter final : public IParameter {
   public:
    T value;

    Parameter(T value = {}, std::optional<int> priority = {}) : value(value) { this->priority = priority; }
    operator T() const { return value; }
    void TakeValueOf(const IParameter& other) override { value = static_cast<const Parameter&>(other).value; }
  };

  virtual ~Profile() = default;

  std::string name;
  int priority = 0;

  /// The settings that are merged, always in the same order.
  virtual std::vector<IParameter*> parameters() = 0;

  /// Fails with an InvalidOperationError without profiles.
  template <class T>
  static T Create(std::vector<T> profiles) {
    std::vector<Profile*> sources;
    for (T& profile : profiles) sources.push_back(&profile);
    T merged;
    merged.Merge(sources);
    return merged;
  }

 private:
  void Merge(const std::vector<Profile*>& sources);
};

}  // namespace TandrelBackend::Profiles

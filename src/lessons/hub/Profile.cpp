#include "lessons/hub/Profile.h"

#include "foundation/collections/ListExtensions.h"

namespace TandrelBackend::Profiles {

static Profile* Heaviest(const std::vector<Profile*>& profiles) {
  return SelectHeaviestItem(profiles, [](const Profile* profile) { return profile->priority; });
}

void Profile::Merge(const std::vector<Profile*>& sources) {
  Profile* base = Heaviest(sources);
  for (const Profile* source : sources) name += (source == sources.front() ? "" : " | ") + source->name;

  const std::vector<IParameter*> own = parameters();
  for (size_t i = 0; i < own.size(); ++i) {
    std::vector<Profile*> overriding = sources;
    std::erase_if(overriding, [i](Profile* source) { return !source->parameters()[i]->priority; });
    own[i]->TakeValueOf(*(overriding.empty() ? base : Heaviest(overriding))->parameters()[i]);
  }
}

}  // namespace TandrelBackend::Profiles

#include "progress/CurriculumSources.h"

#include "app-frame/localisation/LocalizationSettings.h"
#include "progress/LearnerCurriculum.h"

namespace Tandrel {

static std::string NameOfCurriculum(char separator) {
  return Localize(std::string("curriculum") + separator + learnerCurriculum->GetCurriculumIdentifier(),
                  LocalizationType::NonLocalizedFallback, separator);
}

std::string CurriculumContentByAddressSource::address() const { return NameOfCurriculum('.'); }
std::string CurriculumContentRemoteAssetSource::fileName() const { return NameOfCurriculum('_'); }

static const AssetOf<CurriculumContentByAddressSource> ownCurriculum("Curriculum");

CurriculumContentSource::CurriculumContentSource() : source(ownCurriculum) {}

Task<> CurriculumContentSource::LoadAsync() {
  if (const auto loadable = As<ILoadable>(source)) co_await loadable->LoadAsync();
}

}  // namespace Tandrel

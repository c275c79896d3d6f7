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

}  // namespace Tandrel

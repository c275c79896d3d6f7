#pragma once

#include <map>

#include "minigame/Minigame.h"
#include "minigames/search-shooters/assessment/SceneSequenceLoader.h"

namespace Tandrel::ReadingAssessor {

/// The four sections in their order, and then the sheet for the grown-up.
extern const AssetOf<SceneLoaderSet> progressCheckerScenes;

/// A question counts from its first answer on, or from when its time has run out.
struct SectionResult {
  int asked = 0, rightAtFirstTry = 0, outOfTime = 0;
};

/// Of the check under way, by the names of the sections' scenes. They are kept in memory only.
std::map<std::string, SectionResult>& SectionResults();

/// A game in the post office, whose clock ends it in time if its own rules don't.
Ref<Minigame> AddPostOfficeGame(Scene& scene, const std::string& title,
                                const std::string& customer = "pelican");

/// Makes that game a section of the check: it always begins with its tutorial, counts first tries, asks for
/// no opinion, and leads on to the next scene.
void MakeSection(Minigame& game);

}  // namespace Tandrel::ReadingAssessor

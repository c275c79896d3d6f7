#pragma once

#include "progress/LessonSession.h"

namespace TandrelDatabase {
struct RandomizedLesson;
}

/// Draws the steps of lessons that are made by chance, once for each learner, and keeps them in their
/// progress.
namespace Tandrel::Lessons::LessonRandomizationCache {

/// Has the curriculum ask here from now on.
void Initialize();
std::vector<int> ObtainRandomIndices(int hash, const RandomizedLesson& lesson, int useIndex);
LessonProgress::Session::Matrix GenerateRandomMatrix(const RandomizedLesson& lesson);

}  // namespace Tandrel::Lessons::LessonRandomizationCache

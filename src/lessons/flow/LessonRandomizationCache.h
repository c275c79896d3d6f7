#pragma once

#include "progress/LessonSession.h"

namespace TandrelDatabase {
struct RandomizedLesson;
}

/// Draws the steps of randomized lessons once for each learner, and keeps the draw in their progress.
namespace Tandrel::Lessons::LessonRandomizationCache {

/// Makes the curriculum take its random draws from this cache.
void Initialize();
std::vector<int> ObtainRandomIndices(int hash, const RandomizedLesson& lesson, int useIndex);
LessonProgress::Session::Matrix GenerateRandomMatrix(const RandomizedLesson& lesson);

}  // namespace Tandrel::Lessons::LessonRandomizationCache

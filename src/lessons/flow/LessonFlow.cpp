#include "lessons/flow/LessonFlow.h"

#include "app-frame/flow/Branch.h"
#include "app-frame/flow/FlowTree.h"
#include "lessons/flow/LessonAssessor.h"

namespace Tandrel::Lessons {

LessonFlow::LessonFlow() {
  const auto tree = Attach<FlowTree>();
  const auto way = Add<LinkGroup>();
  tree->root = way;
  tree->setRootOn = FlowTree::SetRootOn::OnFirstFrame;

  initialize = way->Named("Initialize").Add<Link>();
  entry = way->Named("Entry").Add<Link>();
  for (const Ref<Node>& node : {initialize, entry}) node->onVisit += {node, &Node::Next};
  preload = way->Named("Preload").Add<Link>();
  postLoad = way->Named("Post load").Add<Link>();
  dashboardScreen = way->Named("Dashboard screen").Add<Link>();
  lessonStart = way->Named("Lesson start").Add<Link>();

  const Condition hasStepsLeft([] { return lessonAssessor->hasStepsLeft(); });
  const auto steps = way->Named("Steps left?").Add<ConditionBranch>(hasStepsLeft);
  lessonStepSetup = steps->Named("Lesson step setup").Add<Link>();
  lessonStepStart = steps->Named("Lesson step start").Add<Link>();
  lessonStepEnd = steps->Named("Lesson step end").Add<Link>();
  steps->Add<Teleport>()->teleportTo = steps;

  lessonEnd = way->Named("Lesson end").Add<Link>();
  feedbackScreen = way->Named("Feedback screen").Add<Link>();
  exit = way->Named("Exit").Add<Link>();
}

void Leave(const Ref<Node>& node) {
  if (node->isCurrent()) node->Next();
}

}  // namespace Tandrel::Lessons

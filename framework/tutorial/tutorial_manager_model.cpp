/*
 * Keeps the player's tutorial progress as a list of completed names and a dictionary from tutorial
 * name to checkpoint step name. The two are independent: completing a tutorial or removing it from
 * the list leaves its checkpoint as it was.
 */
#include "framework/tutorial/tutorial_manager_model.h"

#include <algorithm>

namespace Veltrane {

void TutorialManagerModel::Describe(Engine::TypeBuilder<TutorialManagerModel>& type) {
  type.Field("_completedTutorials", &TutorialManagerModel::_completedTutorials)
      .Field("_tutorialCheckpoints", &TutorialManagerModel::_tutorialCheckpoints);
}

bool TutorialManagerModel::HasCompletedTutorial(const std::string& name) const {
  return std::ranges::find(_completedTutorials, name) != _completedTutorials.end();
}

void TutorialManagerModel::AddCompletedTutorial(const std::string& name) {
  // Keeps a name from being listed twice when a repeatable tutorial completes again.
  if (!HasCompletedTutorial(name)) _completedTutorials.push_back(name);
}

bool TutorialManagerModel::RemoveCompletedTutorial(const std::string& name) {
  return std::erase(_completedTutorials, name) > 0;
}

std::optional<std::string> TutorialManagerModel::GetTutorialCheckpoint(const std::string& name) const {
  const auto* checkpoint = _tutorialCheckpoints.Find(name);
  // A missing entry and an entry holding nullopt read the same, so setting nullopt clears a
  // checkpoint.
  return checkpoint ? *checkpoint : std::nullopt;
}

void TutorialManagerModel::SetTutorialCheckpoint(const std::string& name, std::optional<std::string> checkpoint) {
  _tutorialCheckpoints.Set(name, std::move(checkpoint));
}

}  // namespace Veltrane

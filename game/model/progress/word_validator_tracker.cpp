/*
 * Tallies validated words by result, in counts that belong either to the tracker or to a saved
 * level. The constructor installs a tally of its own before it subscribes to the validator, so an
 * event finds counts to write to. Reading, reporting and counting go through the same pointer, and
 * attaching another level redirects them together.
 */
#include "game/model/progress/word_validator_tracker.h"

#include <limits>

#include "game/model/progress/saved_level_model.h"

namespace Zelkin {

ValidationCounts WordValidatorTracker::NewCounts() {
  ValidationCounts counts;
  for (const WordValidationResult result : KResultsList) counts.Set(result, 0);
  return counts;
}

WordValidatorTracker::WordValidatorTracker(IWordValidator& wordValidationManager) {
  SetSavedLevelModel(nullptr);
  wordValidationManager.OnWordValidated() += Engine::Method<&WordValidatorTracker::OnWordValidated>(this);
}

void WordValidatorTracker::SetSavedLevelModel(std::shared_ptr<SavedLevelModel> savedLevelModel) {
  // The pointer shares ownership of the whole level but points at its counts, so they stay valid
  // while the tracker holds them.
  _counts = savedLevelModel
                ? std::shared_ptr<ValidationCounts>(savedLevelModel, &savedLevelModel->ValidationAmountByType)
                : std::make_shared<ValidationCounts>(NewCounts());
}

int WordValidatorTracker::GetValidatedWordsWithResult(WordValidationResult result) const {
  const int* count = Model().Find(result);
  return count ? *count : 0;
}

void WordValidatorTracker::AddTrackingGameData(Veltrane::AttrDic& gameData) const {
  // Wider than the counts, whose sum could overflow an int.
  std::int64_t total = 0;
  for (const auto& [result, count] : Model()) {
    gameData.Set("number_" + Engine::ToText(result) + "_combinations", count);
    total += count;
  }
  gameData.Set("number_total_combinations", total);
}

void WordValidatorTracker::OnWordValidated(WordValidationResult result, bool userWritten, const std::string&) {
  // Words the user did not write, and results without an entry, change nothing.
  int* count = userWritten ? Model().Find(result) : nullptr;
  if (count && *count < std::numeric_limits<int>::max()) ++*count;  // a saved game may hold any number
}

}  // namespace Zelkin

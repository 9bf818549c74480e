#pragma once

#include <array>
#include <memory>

#include "game/model/words/word_validation.h"

namespace Veltrane {
class AttrDic;
}

namespace Zelkin {

class SavedLevelModel;

class IWordValidationLevelData {
 public:
  virtual ~IWordValidationLevelData() = default;
  virtual int GetValidatedWordsWithResult(WordValidationResult result) const = 0;
};

/// Counts the player's attempts in a level by their result. With a saved level attached the counts live there.
class WordValidatorTracker final : public Engine::Object, public IWordValidationLevelData {
 public:
  static constexpr std::array KResultsList = {WordValidationResult::Invalid,
                                              WordValidationResult::InBoard,
                                              WordValidationResult::InBonus,
                                              WordValidationResult::BlockedWord,
                                              WordValidationResult::InBoardAlready,
                                              WordValidationResult::InBonusAlready,
                                              WordValidationResult::BonusCanNotBeCollected};
  /// A 0 for each counted result.
  static ValidationCounts NewCounts();

  explicit WordValidatorTracker(IWordValidator& wordValidationManager);

  /// Null detaches. Its own counts start over.
  void SetSavedLevelModel(std::shared_ptr<SavedLevelModel> savedLevelModel);
  int GetValidatedWordsWithResult(WordValidationResult result) const override;
  void AddTrackingGameData(Veltrane::AttrDic& gameData) const;

 private:
  ValidationCounts& Model() const { return *_counts; }
  void OnWordValidated(WordValidationResult result, bool userWritten, const std::string& word);

  std::shared_ptr<ValidationCounts> _counts;  // its own, or the saved level's
};

}  // namespace Zelkin

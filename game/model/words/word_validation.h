#pragma once

#include <string>
#include <vector>

#include "engine/object/event.h"
#include "engine/object/ordered_map.h"
#include "game/model/words/zk_utils.h"

namespace Zelkin {

/// What a spelled word turned out to be.
enum class ConnectActionStatus {
  CORRECT_WORD = 0,
  ALREADY_FOUND_WORD = 1,
  WRONG_WORD = 2,
  CORRECT_BONUS_WORD = 3,  // in the dictionary, but not on the board
  ALREADY_FOUND_BONUS_WORD = 4,
  NOTHING = 5  // this checker does not decide
};

using WordValidationResult = ZKUtils::WordValidationResult;
using ValidationCounts = Engine::OrderedMap<WordValidationResult, int>;

class IWordValidator {
 public:
  /// The result, whether the player spelled the word, and the word.
  using WordValidated = Engine::Event<WordValidationResult, bool, const std::string&>;

  virtual ~IWordValidator() = default;
  virtual WordValidated& OnWordValidated() = 0;
  virtual Engine::Event<>& BeforeWordValidation() = 0;
};

/// What word validation asks a game about its board. Implemented by an Engine::Object.
class GameplayWordQuestions {
 public:
  virtual ~GameplayWordQuestions() = default;
  virtual bool HasThisWord(const std::string& word) const = 0;
  virtual const std::vector<std::string>& GetFoundWords() const = 0;
  virtual const std::vector<std::string>& GetBonusWords() const = 0;
};

}  // namespace Zelkin

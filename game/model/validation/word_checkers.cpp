/*
 * Judges a spelled word in small steps, where each checker returns a verdict or passes with
 * NOTHING. The length and board checkers look at the word itself; the list checkers turn it into a
 * number, look that up in a set of codes and let the derived class name the verdict. What a
 * checker needs beyond the word and the board is fixed when it is built.
 */
#include "game/model/validation/word_checkers.h"

#include <algorithm>

#include "engine/object/text.h"
#include "framework/core/services/services.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/validation/bonus_word_rule.h"

namespace Zelkin {

// The limit is read once, so a checker built before a change of mode keeps the old one. Without
// services, manager or mode, a default BoardTraits supplies it.
TooShortWordChecker::TooShortWordChecker() {
  Veltrane::Services* services = Veltrane::Services::Instance();
  const GameModeManager* modes = services ? services->Resolve<GameModeManager>() : nullptr;
  const IGameMode* mode = modes ? modes->GameMode() : nullptr;
  _shortest = (mode ? mode->Traits() : BoardTraits()).ShortestWord;
}

ConnectActionStatus TooShortWordChecker::ValidateWord(const std::string& word, const GameplayWordQuestions*) const {
  return Engine::Length16(word) < _shortest ? ConnectActionStatus::WRONG_WORD : ConnectActionStatus::NOTHING;
}

ConnectActionStatus InBoardWordChecker::ValidateWord(const std::string& word,
                                                     const GameplayWordQuestions* board) const {
  if (!board) return ConnectActionStatus::NOTHING;
  // Found words are tested first, or a word of the board could be correct a second time.
  if (std::ranges::count(board->GetFoundWords(), word)) return ConnectActionStatus::ALREADY_FOUND_WORD;
  return board->HasThisWord(word) ? ConnectActionStatus::CORRECT_WORD : ConnectActionStatus::NOTHING;
}

ConnectActionStatus WordInSetChecker::ValidateWord(const std::string& word, const GameplayWordQuestions* board) const {
  // The length is tested first because the code of a longer word can wrap around and equal that of
  // a listed one. Eleven Russian letters, the largest base, stay below 35^11, about 9.7e16, which
  // fits in 63 bits.
  const bool isListed = Engine::Length16(word) <= LanguageHelper::kLongestWord &&
                        _wordSet->Contains(LanguageHelper::ComputeLongValue(word, _alphabetConstraints));
  return isListed ? OnWordInSetImplementation(word, board) : ConnectActionStatus::NOTHING;
}

ConnectActionStatus BonusWordChecker::OnWordInSetImplementation(const std::string& word,
                                                                const GameplayWordQuestions* board) const {
  if (!BonusWordRule::IsLongEnough(word)) return ConnectActionStatus::NOTHING;
  return board && std::ranges::count(board->GetBonusWords(), word) ? ConnectActionStatus::ALREADY_FOUND_BONUS_WORD
                                                                   : ConnectActionStatus::CORRECT_BONUS_WORD;
}

}  // namespace Zelkin

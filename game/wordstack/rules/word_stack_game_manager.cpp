/*
 * Judges the words of one attempt and keeps its score, combo, found words and win state.
 * ValidateWord asks the validation manager for a status and acts on it; a word of the level is
 * recorded first and then given to the letter board, whose changes come back through
 * OnBoardChange. There the win is noticed and the actions go on to the listener. The score lives
 * in _score during play and is copied to the player's model at the win and in Save.
 */
#include "game/wordstack/rules/word_stack_game_manager.h"

#include <algorithm>

#include "engine/object/record.h"
#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "game/features/bonuswords/bonus_word_manager.h"
#include "game/features/combos/ws_combo_view_model.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/config/key_constants.h"
#include "game/model/modes/game_mode_manager.h"
#include "game/model/player/player_level_models.h"
#include "game/model/tracking/tracking_manager.h"
#include "game/model/validation/bonus_word_rule.h"
#include "game/model/validation/word_validation_manager.h"
#include "game/model/wordstack/ws_level_model.h"

namespace Zelkin {

using Veltrane::Services;

namespace {
constexpr std::size_t kShortestComboBreaker = 3;  // a shorter selection is a slip of the finger
}

WordStackGameManager::WordStackGameManager(std::shared_ptr<const WSLevelModel> levelModel,
                                           WSLetterBoardManager::BoardChange onBoardChange,
                                           const WSLevelProgressDataModel* oldProgress,
                                           BonusWordManager* bonusWordManager,
                                           WordValidationManager* wordValidationManager,
                                           Veltrane::ICoroutineRunner* coroutineRunner,
                                           const WSLevelBoostConfig& boostConfig, WSComboViewModel* comboViewModel)
    : _levelModel(std::move(levelModel)),
      _onBoardChange(std::move(onBoardChange)),
      _wordValidationManager(wordValidationManager),
      _bonusWordManager(bonusWordManager),
      _comboViewModel(comboViewModel),
      _trackingManager(Services::Get().Resolve<TrackingManager>()),
      _gameModeManager(Services::Get().Resolve<GameModeManager>()),
      _gameDataProxy(Services::Get().Resolve<GameDataProxy>()) {
  // A refused record is also forgotten here, so that the board below is not built from it.
  if (oldProgress && !Restore(*oldProgress)) oldProgress = nullptr;
  // The record carries no score; it comes from the player's model, where Save and the win put it.
  _score = _gameModeManager->GetPlayerWordStackModelByTheme()->Score;
  _letterBoardManager = std::make_unique<WSLetterBoardManager>(
      *_levelModel, *this, Engine::Method<&WordStackGameManager::OnBoardChange>(this), oldProgress, boostConfig);
  if (_wordValidationManager) _wordValidationManager->Initialize(this, coroutineRunner);
}

bool WordStackGameManager::Restore(const WSLevelProgressDataModel& progress) {
  for (const std::string& word : progress.SolvedWords) {
    // Words that the level lacks and repeats are skipped: with CAT and DOG in the level, a record
    // of CAT, CAT, FOX restores only CAT.
    if (HasThisWord(word) && !std::ranges::count(_foundWords, word)) _foundWords.push_back(word);
  }
  const std::vector<std::string> remaining = GetRemainWords();
  if (remaining.empty()) {
    // The saved layout is not checked in this case. Starting in WIN also keeps OnBoardChange from
    // paying the level's score a second time.
    _state = GameState::WIN;  // the game ended between the last word and the level's rise
  } else if (!WSLetterBoardManager::CanHold(progress.Layout, remaining)) {
    LogE(Engine::Format("The saved heap of level {0} does not hold its words and is dropped", _levelModel->Id));
    // Only the found words have been touched so far; the other fields are assigned after this
    // check, so clearing these undoes everything.
    _foundWords.clear();
    return false;
  }
  _bonusWords = progress.BonusWords;
  _totalCombinations = progress.TotalCombinations;
  _combo = progress.Combo;
  return true;
}

bool WordStackGameManager::HasThisWord(const std::string& word) const {
  return std::ranges::count(_levelModel->WordList, word) > 0;
}

std::vector<std::string> WordStackGameManager::GetRemainWords() const {
  std::vector<std::string> words = _levelModel->WordList;
  // Compares by value, so a found word removes every equal entry of the list.
  std::erase_if(words, [this](const std::string& word) { return std::ranges::count(_foundWords, word) > 0; });
  return words;
}

// The handlers run before the return, so the board has been told of a level word by the time the
// caller sees the status. Without a validation manager the result is NOTHING, but the attempt is
// still counted.
ConnectActionStatus WordStackGameManager::ValidateWord(const std::string& word,
                                                       const std::vector<Engine::Vec2Int>& selectedTilesPos) {
  using enum ConnectActionStatus;
  ++_totalCombinations;
  const ConnectActionStatus status = _wordValidationManager ? _wordValidationManager->Validate(word) : NOTHING;
  if (status == CORRECT_WORD) OnCorrectWord(word, selectedTilesPos);
  if (status == CORRECT_BONUS_WORD) OnBonusWord(word, selectedTilesPos);
  if (status == ALREADY_FOUND_BONUS_WORD) _bonusWordManager->FoundDuplicateBonusWord();
  // A wrong word of two letters leaves the combo alone; one of three ends it. Other statuses do
  // not reset it.
  if (status == WRONG_WORD && Engine::Length16(word) >= kShortestComboBreaker) _combo = 0;
  return status;
}

void WordStackGameManager::OnCorrectWord(const std::string& word, const std::vector<Engine::Vec2Int>& cells) {
  _trackingManager->WordFound(word, WordValidationResult::InBoard, CurrentLevel());
  _score += Global(KeyConstants::SCORE_PER_WORD);
  // Must precede the call to the board: OnBoardChange works out the win from the found words, and
  // the last word would otherwise still count as remaining. The points are added earlier for the
  // same reason, so that the score stored at the win includes them.
  _foundWords.push_back(word);
  _letterBoardManager->OnFoundWord(word, cells);
}

void WordStackGameManager::OnBonusWord(const std::string& word, const std::vector<Engine::Vec2Int>& cells) {
  // While bonus words are locked nothing is recorded or tracked, though ValidateWord still returns
  // CORRECT_BONUS_WORD.
  if (!BonusWordRule::IsUnlocked()) return;
  _trackingManager->WordFound(word, WordValidationResult::InBonus, CurrentLevel());
  _bonusWords.push_back(word);
  _bonusWordManager->IncreaseBonusWord(word, cells);
}

void WordStackGameManager::OnBoardChange(WSPuzzleActions actions) {
  // The state check lets the level's score and the WIN action through only once, however many
  // changes follow.
  if (_state != GameState::WIN && GetRemainWords().empty()) {
    _score += Global(KeyConstants::SCORE_PER_COMPLETE_LEVEL);
    _gameModeManager->GetPlayerWordStackModelByTheme()->Score = _score;
    // Appended last, so that it is played after the actions of the final word.
    actions.push_back({.Type = PuzzleActionType::WIN});
    _state = GameState::WIN;
  }
  _onBoardChange(std::move(actions));
}

// The combo grows here and not in ValidateWord, so a word counts only once the caller reports it.
void WordStackGameManager::ComboCount() {
  ++_combo;
  if (_comboViewModel) _comboViewModel->OnComboChanged(_combo);
}

void WordStackGameManager::CheatSolveOneWord() {
  const auto found = _letterBoardManager->CheatSolveOneWord();
  if (!found) return;
  // Counted by hand, because this path skips ValidateWord. From here the word is treated like a
  // player's, with score, tracking and a possible win; if the board offers none, nothing changes.
  ++_totalCombinations;
  OnCorrectWord(found->Word, found->Positions);
}

bool WordStackGameManager::Shuffle() {
  auto action = _letterBoardManager->Shuffle(GetRemainWords());
  // Goes straight to the listener, past the win check, since a shuffle solves no word. No action
  // means that the heap was not shuffled, and the result is false.
  if (action) _onBoardChange({*action});
  return action.has_value();
}

// Not a pure read: the score goes to the player's model, because the record has no field for it.
// Layout and hints are asked of the board at this moment.
WSLevelProgressDataModel WordStackGameManager::Save(std::int64_t timePlayed) {
  _gameModeManager->GetPlayerWordStackModelByTheme()->Score = _score;
  return {.Id = _levelModel->Id,
          .Layout = _letterBoardManager->SaveLayout(),
          .WordList = _levelModel->WordList,
          .SolvedWords = _foundWords,
          .BonusWords = _bonusWords,
          .HintedWords = _letterBoardManager->GetHintedWordData(),
          .TotalCombinations = _totalCombinations,
          .TimePlayed = timePlayed,
          .Combo = _combo};
}

std::string WordStackGameManager::GenerateLevelDataJson() const {
  return Engine::WriteRecord(_levelModel->WordList) + '\t' + _letterBoardManager->GenerateLayoutJson();
}

int WordStackGameManager::Global(const char* name) const {
  // Looked up on each call rather than cached.
  return _gameDataProxy->Config()->GetGlobal(name).ToInt();
}

int WordStackGameManager::CurrentLevel() const {
  return _gameModeManager->GameMode()->CurrentLevel();
}

}  // namespace Zelkin

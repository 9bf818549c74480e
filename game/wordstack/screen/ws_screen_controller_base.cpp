/*
 * Joins a heap level to the player's record and to the course of the screen. StartLevel fetches
 * and checks the level, then hands it to the view model with four callbacks, which drive the rest:
 * board changes are stored, a found word ends the tutorial, and the end of the game becomes a
 * result. _currentLevel is set from the start to the win, and both saving and the result depend on
 * it.
 */
#include "game/wordstack/screen/ws_screen_controller_base.h"

#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "game/features/progress/player_model_providers.h"
#include "game/model/config/game_data_proxy.h"
#include "game/model/words/word_validation.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"
#include "game/wordstack/rules/ws_board_generator.h"
#include "game/wordstack/screen/ws_game_view_model_base.h"

namespace Zelkin {

using Engine::Method;

void WSScreenControllerBase::Describe(Engine::TypeBuilder<WSScreenControllerBase>& type) {
  type.Base<ListModeScreen>().Field("viewModel", &WSScreenControllerBase::_viewModel);
}

bool WSScreenControllerBase::StartLevel(int level) {
  using Self = WSScreenControllerBase;
  const std::shared_ptr<const WSLevelModel> row = GetLevel(level);
  // Words that do not fit a board are refused like a missing level, before any state has changed.
  if (!row || !WSBoardGenerator::FitsABoard(row->WordList)) {
    LogE("There is no level exist to load!");
    return false;
  }
  PlayerStackModel& player = *PlayerData().WordStackModel();
  // Must be set before the view model starts: a record that is already won calls
  // OnWordStackGameEndEvent from inside StartLevel, which would return without a result if this
  // were null.
  _currentLevel = row;
  TrackLevelStart(player.OldStackLevelProgress.has_value(), row->WordList.size());
  _viewModel->StartLevel(row, player,
                         {.OnGameEnd = Method<&Self::OnWordStackGameEndEvent>(this),
                          .OnFoundWord = Method<&Self::OnFoundWord>(this),
                          .OnBoardChange = Method<&Self::OnBoardChange>(this),
                          .OnTransitionInComplete = Method<&Self::OnGameTransitionInComplete>(this)},
                         {Veltrane::Services::Get().Resolve<GameDataProxy>()->Config()->GetMaxLetterBolt()});
  return true;
}

bool WSScreenControllerBase::IsPlaying() const {
  // The state is needed for the time between the winning word and the end event, when
  // _currentLevel is still set.
  return _currentLevel && _viewModel->Rules()->State() != WordStackGameManager::GameState::WIN;
}

bool WSScreenControllerBase::IsAtRest() const {
  return _viewModel->LetterBoard().IsAtRest();
}

void WSScreenControllerBase::OnBoardChange() {
  // After a win the view model could still save, but that would write the finished level back into
  // the record.
  if (_currentLevel) PlayerData().OnStackLevelProgressChange(*_viewModel->Save());
}

void WSScreenControllerBase::OnFoundWord(ConnectActionStatus status, const std::string&) {
  if (status == ConnectActionStatus::CORRECT_WORD) ForceCompleteStackGameplayTutorial();
}

void WSScreenControllerBase::OnWordStackGameEndEvent() {
  // Taking the level out first makes a second end event, or a save during OnLevelWon, do nothing.
  const auto level = std::exchange(_currentLevel, nullptr);
  if (!level) return;
  const WSLevelProgressDataModel progress = *_viewModel->Save();
  const int solved = static_cast<int>(progress.SolvedWords.size()),
            bonus = static_cast<int>(progress.BonusWords.size());
  // What is neither a solved word nor a bonus word counts as invalid: 12 combinations with 6 words
  // and 2 bonus words leave 4.
  OnLevelWon({.TimePlayed = progress.TimePlayed,
              .InvalidCombinations = progress.TotalCombinations - solved - bonus,
              .BonusWords = bonus,
              .TotalCombinations = progress.TotalCombinations},
             level->WordList);
}

Engine::Routine WSScreenControllerBase::TransitionOut() {
  return _viewModel->TransitionOut();
}

void WSScreenControllerBase::ShowTutorialHand() {
  _viewModel->OnStackGameplayTutorialStarted();
}

void WSScreenControllerBase::HideTutorialHand() {
  _viewModel->OnStackGameplayTutorialCompleted();
}

}  // namespace Zelkin

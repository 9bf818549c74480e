/*
 * Runs a level from its start to its win and passes events between the views around it. OnAwake
 * wires the views to each other; StartLevel then chooses a restored or a new model and hands it to
 * them, and OnUpdate feeds it time. Transitions run as a chain: when the board is in, the boost
 * bar comes in, and then the listener is told; when the board is out, the boost bar leaves. The
 * model is null before a level and after its end, so methods that use it outside StartLevel check
 * it first.
 */
#include "game/wordsearch/screen/word_search_game_view_model.h"

#include "engine/frame/loop.h"
#include "framework/util/log/log.h"
#include "game/features/boosts/boost_view_model.h"
#include "game/model/wordsearch/wsr_level_model.h"
#include "game/wordsearch/board/board_view_model.h"
#include "game/wordsearch/panel/connecting_word_view_model.h"
#include "game/wordsearch/panel/main_words_view_model.h"
#include "game/wordsearch/rules/puzzle_generator_manager.h"

namespace Zelkin {

using Engine::Method;
using Engine::Routine;
using WordSearch::BaseGamePlayModel;
using WordSearch::PuzzleGeneratorManager;

void WordSearchGameViewModel::Describe(Engine::TypeBuilder<WordSearchGameViewModel>& type) {
  type.Base<Engine::Component>()
      .Field("boardViewModel", &WordSearchGameViewModel::_boardViewModel)
      .Field("mainWordsViewModel", &WordSearchGameViewModel::_mainWordsViewModel)
      .Field("connectingWordViewModel", &WordSearchGameViewModel::_connectingWordViewModel)
      .Field("boostViewModel", &WordSearchGameViewModel::_boostViewModel);
}

// The views are wired here and not in StartLevel, which can run again for the next level and would
// add every handler once more.
void WordSearchGameViewModel::OnAwake() {
  using Self = WordSearchGameViewModel;
  Board().OnUpdateSelectedLetters +=
      Method<&WordSearch::ConnectingWordViewModel::OnUpdateSelectedLetters>(_connectingWordViewModel.Get());
  Board().OnFingerReleasedEvent +=
      Method<&WordSearch::MainWordsViewModel::OnFingerReleasedEvent>(_mainWordsViewModel.Get());
  Board().OnTransitionInComplete += Method<&Self::OnBoardViewTransitionInComplete>(this);
  Board().OnTransitionOutComplete += Method<&Self::OnBoardViewTransitionOutComplete>(this);
  _boostViewModel->OnBoostViewTransitionInComplete += Method<&Self::OnBoostViewTransitionInComplete>(this);
}

bool WordSearchGameViewModel::StartLevel(int level, const std::optional<WSRLevelProgressDataModel>& oldData,
                                         Listeners listeners) {
  // The listeners are replaced even if the call then returns false. A level without a row returns
  // before the model is touched, so the former one stays.
  _listeners = std::move(listeners);
  const std::shared_ptr<WSRLevelModel> row = PuzzleGeneratorManager::GenerateLevelDataModel(level);
  if (!row) return false;
  _gamePlayModel = nullptr;  // the level in play may be another
  // A record without a board width counts as no saved level. Restore can also return null, and in
  // both cases the next step makes a new board.
  if (oldData && oldData->BoardWidth > 0) _gamePlayModel = BaseGamePlayModel::Restore(*oldData, row);
  if (!_gamePlayModel) _gamePlayModel = PuzzleGeneratorManager::GenerateGamePlayBaseOnLevel(level);
  if (!_gamePlayModel) return false;

  // The event belongs to the model, so each new model has to be subscribed to anew, unlike the
  // views in OnAwake.
  _gamePlayModel->OnGameStatusChangeEvent += Method<&WordSearchGameViewModel::OnGameStatusChanged>(this);
  _boostViewModel->Init(this);
  Board().Init(_gamePlayModel);
  _mainWordsViewModel->Init(*_gamePlayModel);
  return true;
}

void WordSearchGameViewModel::OnUpdate() {
  // Play time stops counting and the board is no longer updated once the level has ended.
  if (!_gamePlayModel) return;
  _gamePlayModel->UpdateTimePlayed(Engine::Time::Delta());
  Board().DoUpdate();
}

void WordSearchGameViewModel::OnGameStatusChanged(WordSearch::GameStatus status) {
  if (!_gamePlayModel) return;
  LogI("GameStatus=== WIN");
  _gamePlayModel->OnGameStatusChangeEvent.Clear();  // a level is won once
  // The listener receives a reference to the model, so this must come before the model is let go.
  // After the last step SaveProgress returns nothing and both boosts are refused.
  _listeners.OnGameEnd(status, *_gamePlayModel);
  Board().OnGameEnd();
  _gamePlayModel = nullptr;
}

// Waits 1.5 seconds, starts both views leaving side by side, and ends one second later. That makes
// 2.5 seconds in all, whether or not the two routines have finished, so a longer exit in either
// needs a longer wait here.
Routine WordSearchGameViewModel::TransitionOut() {
  co_yield Routine::Seconds{1.5f};
  Engine::Routines::Get().Start(_mainWordsViewModel->TransitionOut());
  Engine::Routines::Get().Start(Board().TransitionOut());
  co_yield Routine::Seconds{1};
}

void WordSearchGameViewModel::OnBoardViewTransitionInComplete() {
  _boostViewModel->TransitionIn();
}

void WordSearchGameViewModel::OnBoardViewTransitionOutComplete() {
  _boostViewModel->TransitionOut();
}

void WordSearchGameViewModel::OnBoostViewTransitionInComplete() {
  // Says nothing if the level is gone by the time the boost bar has come in.
  if (_gamePlayModel) _listeners.OnTransitionInComplete();
}

// Empty without a level, and also for a model that is still held but already won, so a finished
// level is not stored as one in progress.
std::optional<WSRLevelProgressDataModel> WordSearchGameViewModel::SaveProgress() const {
  const bool isInPlay = _gamePlayModel && _gamePlayModel->Status() != WordSearch::GameStatus::WIN;
  return isInPlay ? std::optional(_gamePlayModel->Save()) : std::nullopt;
}

// The type is checked before the level, so a boost other than these two is LOCKED even when
// nothing is in play. The listener hears only of a SUCCESS; a refusal reaches just the caller,
// through the result.
UseBoostErrorCode WordSearchGameViewModel::UseBoost(CommodityType type) {
  const bool isHint = type == CommodityType::BOOST_HINT;
  if (!isHint && type != CommodityType::BOOST_BOLT) return UseBoostErrorCode::LOCKED;
  if (!_gamePlayModel) return UseBoostErrorCode::CANT_FIND_WORD;
  const UseBoostErrorCode result = isHint ? _gamePlayModel->UseHintBoost() : _gamePlayModel->UseClearBoost();
  if (result == UseBoostErrorCode::SUCCESS) _listeners.OnUseBoostSuccess();
  return result;
}

Engine::Transform* WordSearchGameViewModel::GetBoostButtonViewModel(CommodityType type) const {
  return _boostViewModel->GetBoostViewMode(type);
}

void WordSearchGameViewModel::OnSearchGameplayTutorialStarted() {
  Board().PlayWordHintForTutorial();
}

void WordSearchGameViewModel::StopWordHintForTutorial() {
  Board().StopWordHintForTutorial();
}

void WordSearchGameViewModel::CheatSolveOneWord() {
  Board().CheatSolveOneWord();
}

void WordSearchGameViewModel::CheatWinLevel() {
  Board().CheatSolveAllWords();
}

// Empty while no level is in play.
std::string WordSearchGameViewModel::GetGameTitle() {
  return _gamePlayModel ? _gamePlayModel->LevelDataModel().Title : "";
}

Engine::Label* WordSearchGameViewModel::GetConnectWordTextUI() {
  return _connectingWordViewModel->WordText();
}

}  // namespace Zelkin

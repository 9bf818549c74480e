/*
 * Runs a level of a heap game between the rules, the views and the screen. StartLevel creates the
 * rules, whose changes come back through OnLetterBoardChange and go on to the heap view, while the
 * heap reports selections, destroyed letters and the win. The derived class decides in ShowLevel
 * when BuildHeap connects the heap to the rules; as long as the heap's state is NONE, boosts and
 * the cheat that solves a word are refused. Two routines run beside this, one for the time played
 * and one for the tutorial hand, and both are stopped through their handles.
 */
#include "game/wordstack/screen/ws_game_view_model_base.h"

#include "framework/core/services/services.h"
#include "framework/util/log/log.h"
#include "framework/util/update/routines/coroutine_runner.h"
#include "game/features/bonuswords/bonus_word_manager.h"
#include "game/features/boosts/boost_view_model.h"
#include "game/features/combos/ws_combo_view_model.h"
#include "game/model/player/player_level_models.h"
#include "game/model/validation/word_validation_manager.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/ui/tutorial/hand/gui_tutorial_hand_controller.h"
#include "game/wordstack/connecting/ws_connecting_word_view_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"

namespace Zelkin {

using Engine::Method;
using Engine::Routine;

void WSGameViewModelBase::Describe(Engine::TypeBuilder<WSGameViewModelBase>& type) {
  using Self = WSGameViewModelBase;
  type.Base<Component>()
      .Field("letterBoardViewModel", &Self::_letterBoardViewModel)
      .Field("connectingWordViewModel", &Self::_connectingWordViewModel)
      .Field("boostViewModel", &Self::_boostViewModel)
      .Field("comboViewModel", &Self::_comboViewModel)
      .Field("tutorialHand", &Self::_tutorialHandGo);
}

void WSGameViewModelBase::OnAwake() {
  // Connected once for the component and not in StartLevel, where each further level would add the
  // handlers again.
  auto& selected = _letterBoardViewModel->OnUpdateSelectedLetters;
  selected += Method<&WSGameViewModelBase::OnUpdateSelectedLetters>(this);
  selected += Method<&WSConnectingWordViewModel::OnUpdateSelectedLetters>(_connectingWordViewModel.Get());
}

void WSGameViewModelBase::OnEnable() {
  using Self = WSGameViewModelBase;
  _boostViewModel->OnBoostViewTransitionInComplete += Method<&Self::OnBoostViewTransitionInComplete>(this);
}

void WSGameViewModelBase::OnDisable() {
  using Self = WSGameViewModelBase;
  // The boost view may already be gone when the scene is taken down, so the reference is tested
  // first.
  if (_boostViewModel) {
    _boostViewModel->OnBoostViewTransitionInComplete -= Method<&Self::OnBoostViewTransitionInComplete>(this);
  }
}

void WSGameViewModelBase::StartLevel(std::shared_ptr<const WSLevelModel> levelModel, PlayerStackModel& player,
                                     Listeners listeners, const WSLevelBoostConfig& boostConfig) {
  LogD("Word Stack - level " + levelModel->Id);
  _listeners = std::move(listeners);
  const auto& stored = player.OldStackLevelProgress;
  // A record counts only if its Id matches: with one of level 7 stored, level 8 gets null here,
  // starts at zero seconds and is shown as not resumed.
  const WSLevelProgressDataModel* progress = stored && stored->Id == levelModel->Id ? &*stored : nullptr;
  _timePlayed = progress ? progress->TimePlayed : 0;
  // The timer of the previous level would otherwise go on adding to _timePlayed beside the new
  // one.
  StopPlayedTimer();

  // The hand, the highlight and the tiles belong to the previous rules, so they go before those
  // are replaced.
  OnStackGameplayTutorialCompleted();
  _letterBoardViewModel->CleanUpBoard();
  Veltrane::Services& services = Veltrane::Services::Get();
  // levelModel is given away here and must not be read further down; from now on the level is
  // reached through Rules().
  _wordStackGameManager = std::make_shared<WordStackGameManager>(
      std::move(levelModel), Method<&WSGameViewModelBase::OnLetterBoardChange>(this), progress,
      services.Resolve<BonusWordManager>(), services.Resolve<WordValidationManager>(),
      services.Resolve<Veltrane::ICoroutineRunner>(), boostConfig, _comboViewModel.Get());
  // Rules made from a finished record are won from the start: no timer runs, ShowLevel is skipped,
  // and the screen hears of the end while it is still inside StartLevel.
  if (Rules()->State() == WordStackGameManager::GameState::WIN) return OnLevelWin();

  _playedTimer = StartCoroutine(UpdateTimePlayed(&player));
  ShowLevel(progress != nullptr);
}

void WSGameViewModelBase::BuildHeap() {
  using Self = WSGameViewModelBase;
  _letterBoardViewModel->Init(*Rules(),
                              {.OnBoardTransitionInComplete = Method<&Self::OnLetterBoardTransitionInComplete>(this),
                               .OnDestroyLetterStart = Method<&Self::OnDestroyLetters>(this),
                               .OnBolt = Method<&Self::OnBolt>(this),
                               .OnLevelWin = Method<&Self::OnLevelWin>(this)});
  _boostViewModel->Init(this);
}

void WSGameViewModelBase::OnLetterBoardTransitionInComplete() {
  _boostViewModel->TransitionIn();
}

Routine WSGameViewModelBase::UpdateTimePlayed(Engine::Ref<PlayerStackModel> player) {
  // Counts the seconds since progress was last copied to the player: at 1 to 10 the loop goes on,
  // at 11 it copies, and the 0 set below becomes 1 through the loop's increment. A missing record
  // is filled at the next second without waiting for that.
  for (int unsaved = 1;; ++unsaved) {
    co_yield Routine::Seconds{1};
    // The player's model can disappear during the wait, so it is tested after each second and
    // before it is used.
    if (!player) co_return;
    ++_timePlayed;
    if (unsaved <= SAVE_PROGRESS_INTERVAL && player->OldStackLevelProgress) continue;
    player->OldStackLevelProgress = Save();  // written with the next sync
    unsaved = 0;
  }
}

void WSGameViewModelBase::OnLetterBoardChange(WSPuzzleActions actions) {
  _letterBoardViewModel->OnLetterBoardChange(std::move(actions));
  // The clock stops when the rules are won, so the time the heap takes to play the last step is
  // not counted.
  if (Rules()->State() == WordStackGameManager::GameState::WIN) StopPlayedTimer();
  _listeners.OnBoardChange();
}

void WSGameViewModelBase::OnUpdateSelectedLetters(const std::string&, ConnectActionStatus status,
                                                  const std::string& word) {
  using enum ConnectActionStatus;
  if (status == CORRECT_BONUS_WORD) _listeners.OnBoardChange();  // or it would count again after a kill
  if (status == CORRECT_WORD || status == CORRECT_BONUS_WORD) _listeners.OnFoundWord(status, word);
}

void WSGameViewModelBase::OnLevelWin() {
  // CheatWinLevel also comes here, and then no board change has stopped the clock beforehand.
  StopPlayedTimer();
  _listeners.OnGameEnd();
}

Routine WSGameViewModelBase::TransitionOut() {
  OnStackGameplayTutorialCompleted();
  _letterBoardViewModel->TransitionOut();
  _boostViewModel->TransitionOut();
  HideLevel();
  // The views have only been told to leave; this second gives them time before the caller goes on.
  co_yield Routine::Seconds{1};
}

void WSGameViewModelBase::OnStackGameplayTutorialStarted() {
  // Ends a tutorial that is still running, so that two hands are not shown at once.
  OnStackGameplayTutorialCompleted();
  _tutorialWord = StartCoroutine(ShowTutorialWord());
}

Routine WSGameViewModelBase::ShowTutorialWord() {
  // A quick player may have found a word before the tutorial began, and its letters are still going
  while (GetPuzzleBoardState() != WSLetterBoardViewModel::PuzzleBoardState::SWAPPABLE) co_yield Routine::NextFrame{};
  // The answer serves only to show a word; if the board finds none, the tutorial ends without a
  // hand.
  const auto word = Rules()->LetterBoardManager().CheatSolveOneWord();
  if (!word) co_return;
  const auto tiles = _letterBoardViewModel->GetListLettersByPos(word->Positions);
  _letterBoardViewModel->HighlightTutorialWord(*word);
  _tutorialHandController = &Engine::Instantiate(*_tutorialHandGo, &Transform());
  _tutorialHandController->Transform().SetParent(tiles.front()->Transform().Parent());  // follows the window's size
  // The hand runs from the tile of the word's first position to that of its last, so the list must
  // not be empty.
  _tutorialHandController->Show(tiles.front()->Transform().Position(), tiles.back()->Transform().Position());
}

void WSGameViewModelBase::OnStackGameplayTutorialCompleted() {
  StopCoroutine(_tutorialWord);
  // The reference is emptied before the hand is told to hide, so a repeated call finds no hand.
  // Several paths rely on that, as they call this whether or not a tutorial is running.
  if (const auto hand = std::exchange(_tutorialHandController, nullptr)) hand->Hide();
  _letterBoardViewModel->EndTutorialHighlight();
}

Engine::RectTransform* WSGameViewModelBase::GetBoostViewModel(CommodityType type) const {
  return _boostViewModel->GetBoostViewMode(type);
}

int WSGameViewModelBase::GetWordsFoundOnCurrentLevel() const {
  return Rules() ? static_cast<int>(Rules()->FoundWords().size()) : 0;
}

std::optional<WSLevelProgressDataModel> WSGameViewModelBase::Save() {
  // Empty before the first level. The rules stay after a win, so the screen can still build its
  // result from this.
  return Rules() ? std::optional(Rules()->Save(_timePlayed)) : std::nullopt;
}

void WSGameViewModelBase::CheatSolveOneWord() {
  if (IsPlaying()) Rules()->CheatSolveOneWord();
}

std::string WSGameViewModelBase::GetGameTitle() {
  return Rules() ? Rules()->LevelModel().Title : "";
}

UseBoostErrorCode WSGameViewModelBase::UseBoost(CommodityType type) {
  using enum CommodityType;
  // IsPlaying has to come first in these lines, because Rules() is null before the first level.
  if (type == BOOST_HINT) return IsPlaying() ? Rules()->UseHintBoost() : UseBoostErrorCode::CANT_FIND_WORD;
  if (type == BOOST_BOLT) return IsPlaying() ? Rules()->UseBoltBoost() : UseBoostErrorCode::CANT_FIND_WORD;
  if (type == BOOST_SHUFFLE) {  // a double tap is not paid twice
    const bool canShuffle = IsPlaying() && !_letterBoardViewModel->IsShuffling();
    return canShuffle ? Rules()->UseShuffleBoost() : UseBoostErrorCode::CANT_SHUFFLE;
  }
  return UseBoostErrorCode::LOCKED;
}

Engine::Label* WSGameViewModelBase::GetConnectWordTextUI() {
  return &_connectingWordViewModel->WordText();
}

}  // namespace Zelkin

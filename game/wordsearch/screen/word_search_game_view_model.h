#pragma once

#include <memory>
#include <optional>

#include "engine/scene/component.h"
#include "game/features/boosts/game_view_model.h"
#include "game/model/economy/commodity_type.h"
#include "game/model/wordsearch/wsr_level_progress_data_model.h"
#include "game/wordsearch/rules/game_status.h"

namespace Zelkin {

class BoostViewModel;
class WSRLevelModel;
namespace WordSearch {
class BaseGamePlayModel;
class BoardViewModel;
class ConnectingWordViewModel;
class MainWordsViewModel;
}  // namespace WordSearch

/// Owns the level in play, and wires it to the board, the word panel, the bubble and the boost bar; the template
/// "search/game".
class WordSearchGameViewModel final : public Engine::Component, public IGameViewModel {
 public:
  static void Describe(Engine::TypeBuilder<WordSearchGameViewModel>& type);

  /// What the screen hears of a level.
  struct Listeners {
    Engine::Callback<void(WordSearch::GameStatus, const WordSearch::BaseGamePlayModel&)> OnGameEnd;
    Engine::Action OnUseBoostSuccess, OnTransitionInComplete;
  };

  /// Resumes a record if it holds a sound level in progress, else makes a new board. False when there is no such level.
  [[nodiscard]] bool StartLevel(int level, const std::optional<WSRLevelProgressDataModel>& oldData,
                                Listeners listeners);
  /// Null before a level and once it is won.
  WordSearch::BaseGamePlayModel* GamePlayModel() const { return _gamePlayModel.get(); }
  std::optional<WSRLevelProgressDataModel> SaveProgress() const;

  WordSearch::BoardViewModel& Board() const { return *_boardViewModel; }
  Engine::Transform* GetBoostButtonViewModel(CommodityType type) const;
  void OnSearchGameplayTutorialStarted();
  void StopWordHintForTutorial();

  Engine::Routine TransitionOut() override;
  void CheatSolveOneWord() override;
  void CheatWinLevel() override;
  std::string GetGameTitle() override;
  UseBoostErrorCode UseBoost(CommodityType type) override;
  Engine::Label* GetConnectWordTextUI() override;

 protected:
  void OnAwake() override;

 private:
  void OnUpdate() override;
  void OnBoardViewTransitionInComplete();
  void OnBoardViewTransitionOutComplete();
  void OnBoostViewTransitionInComplete();
  void OnGameStatusChanged(WordSearch::GameStatus status);

  Engine::Ref<WordSearch::BoardViewModel> _boardViewModel;
  Engine::Ref<WordSearch::MainWordsViewModel> _mainWordsViewModel;
  Engine::Ref<WordSearch::ConnectingWordViewModel> _connectingWordViewModel;
  Engine::Ref<BoostViewModel> _boostViewModel;

  Listeners _listeners;
  std::shared_ptr<WordSearch::BaseGamePlayModel> _gamePlayModel;
};

}  // namespace Zelkin

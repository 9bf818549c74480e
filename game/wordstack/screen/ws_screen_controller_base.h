/*
 * Declares what screens with a heap have in common. A derived class supplies the player's record
 * and the level for a number; the private overrides answer the surrounding list mode screen and
 * pass its calls to the view model.
 */
#pragma once

#include <memory>
#include <string>

#include "game/model/modes/game_type.h"
#include "game/screens/levelend/list_mode_screen.h"

namespace Zelkin {

// A scoped enum has int beneath it unless told otherwise, so it can be declared without its
// values.
enum class ConnectActionStatus;
class PlayerStackModelProvider;
class WSGameViewModelBase;
class WSLevelModel;

/// A screen with a heap.
class WSScreenControllerBase : public ListModeScreen {
 public:
  static void Describe(Engine::TypeBuilder<WSScreenControllerBase>& type);

  GameType CurrentGameType = GameType::MAIN;
  bool IsVideoAdsPowerUpAllowed() const { return true; }
  WSGameViewModelBase& ViewModel() const { return *_viewModel; }
  bool IsAtRest() const override;

 protected:
  using ListModeScreen::ListModeScreen;

  virtual PlayerStackModelProvider& PlayerData() const = 0;
  /// Null for a level that is not there.
  virtual std::shared_ptr<const WSLevelModel> GetLevel(int level) const = 0;

 private:
  bool StartLevel(int level) override;
  bool IsPlaying() const override;
  // Takes the same path as a change of the board, so it does nothing between levels.
  void SaveLevel() override { OnBoardChange(); }
  Engine::Routine TransitionOut() override;
  void ShowTutorialHand() override;
  void HideTutorialHand() override;

  void OnBoardChange();
  void OnFoundWord(ConnectActionStatus status, const std::string& word);
  void OnWordStackGameEndEvent();

  Engine::Ref<WSGameViewModelBase> _viewModel;
  std::shared_ptr<const WSLevelModel> _currentLevel;  // null between levels
};

}  // namespace Zelkin

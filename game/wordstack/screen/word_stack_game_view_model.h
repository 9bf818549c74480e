#pragma once

#include "game/wordstack/screen/ws_game_view_model_base.h"

namespace Zelkin {

class BonusWordButtonController;
class WSGameTitleViewModel;
class WSMainWordPanelViewModel;

/// The word stack: a title names the subject, and found words fly into a list.
class WordStackGameViewModel final : public WSGameViewModelBase {
 public:
  static void Describe(Engine::TypeBuilder<WordStackGameViewModel>& type);

  std::vector<Engine::SceneObject*> GetListLettersByPos(const std::vector<Engine::Vec2Int>& positions) override;

 private:
  void ShowLevel(bool isResumed) override;
  void GameTitleAnimationComplete();
  void OnLetterBoardTransitionInComplete() override;
  void OnLetterBoardChange(WSPuzzleActions actions) override;
  void OnDestroyLetters(const std::vector<std::string>& words, const WSLetterBoardViewModel::Tiles& tiles) override;
  void OnBolt(const WSBoltWords& boltWords) override;
  void HideLevel() override;

  Engine::Ref<WSMainWordPanelViewModel> _mainWordPanelViewModel;
  Engine::Ref<WSGameTitleViewModel> _gameTitleViewModel;
  Engine::Ref<BonusWordButtonController> _bonusWordButtonController;
  Engine::Ref<Engine::CanvasGroup> _plate;          // behind the title and the list
  Engine::Ref<Engine::SceneObject> _preventTapDim;  // takes all taps while a won level ends
};

}  // namespace Zelkin

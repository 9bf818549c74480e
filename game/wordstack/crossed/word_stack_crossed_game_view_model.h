#pragma once

#include "game/wordstack/screen/ws_game_view_model_base.h"

namespace Zelkin {

class CrosswordBoardViewModel;

/// The word stack whose found words fly into a crossword. Its levels are WSCrossedLevelModel.
class WordStackCrossedGameViewModel final : public WSGameViewModelBase {
 public:
  static void Describe(Engine::TypeBuilder<WordStackCrossedGameViewModel>& type);

 private:
  void ShowLevel(bool isResumed) override;
  void OnDestroyLetters(const std::vector<std::string>& words, const WSLetterBoardViewModel::Tiles& tiles) override;
  void HideLevel() override;

  Engine::Ref<CrosswordBoardViewModel> _crosswordBoardViewModel;
};

}  // namespace Zelkin

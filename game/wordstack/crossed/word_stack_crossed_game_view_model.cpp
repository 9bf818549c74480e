/*
 * Connects the shared word stack game to the crossword above the heap. Starting a level fills
 * both, destroyed letters are passed on to the crossword, and hiding a level plays the crossword's
 * exit.
 */
#include "game/wordstack/crossed/word_stack_crossed_game_view_model.h"

#include "game/model/wordstack/ws_level_model.h"
#include "game/wordstack/crossed/crossword_board_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"

namespace Zelkin {

void WordStackCrossedGameViewModel::Describe(Engine::TypeBuilder<WordStackCrossedGameViewModel>& type) {
  type.Base<WSGameViewModelBase>().Field("crosswordBoardViewModel",
                                         &WordStackCrossedGameViewModel::_crosswordBoardViewModel);
}

void WordStackCrossedGameViewModel::ShowLevel(bool) {
  BuildHeap();
  // Casting to a reference throws std::bad_cast if the level is of another kind, so this view
  // takes crossed levels only.
  const auto& level = dynamic_cast<const WSCrossedLevelModel&>(Rules()->LevelModel());
  _crosswordBoardViewModel->Init(level.CrossedLayout, Rules()->FoundWords());
}

void WordStackCrossedGameViewModel::OnDestroyLetters(const std::vector<std::string>& words,
                                                     const WSLetterBoardViewModel::Tiles& tiles) {
  _crosswordBoardViewModel->OnFoundWord(words, tiles);
}

void WordStackCrossedGameViewModel::HideLevel() {
  _crosswordBoardViewModel->PlayTileDisappearAnimation();
}

}  // namespace Zelkin

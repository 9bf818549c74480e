/*
 * Shows a stack level on top of the shared heap view. ShowLevel starts the title, and once its
 * animation reports back the word panel is filled and the heap is built; the heap's own arrival
 * then brings in the bonus button. While the level is played, found words and bolts are passed
 * from the heap to the panel, until HideLevel sends the surrounding views out.
 */
#include "game/wordstack/screen/word_stack_game_view_model.h"

#include "engine/ui/canvas/canvas.h"
#include "engine/ui/motion/ui_tweens.h"
#include "game/features/bonuswords/bonus_word_button_controller.h"
#include "game/features/combos/ws_combo_view_model.h"
#include "game/model/wordstack/ws_level_model.h"
#include "game/ui/words/ws_game_title_view_model.h"
#include "game/ui/words/ws_main_word_panel_view_model.h"
#include "game/wordstack/heap/ws_letter_tile_view_model.h"
#include "game/wordstack/rules/word_stack_game_manager.h"

namespace Zelkin {

void WordStackGameViewModel::Describe(Engine::TypeBuilder<WordStackGameViewModel>& type) {
  using Self = WordStackGameViewModel;
  type.Base<WSGameViewModelBase>()
      .Field("mainWordPanelViewModel", &Self::_mainWordPanelViewModel)
      .Field("gameTitleViewModel", &Self::_gameTitleViewModel)
      .Field("bonusWordButtonController", &Self::_bonusWordButtonController)
      .Field("plate", &Self::_plate)
      .Field("preventTapDim", &Self::_preventTapDim);
}

void WordStackGameViewModel::ShowLevel(bool isResumed) {
  _comboViewModel->MuteAllComboFx();
  // A won level leaves this switched on, so the next one must switch it off before the player can
  // tap.
  _preventTapDim->SetActive(false);
  _bonusWordButtonController->Init(Rules(), this);
  // The heap is built from this callback, so the level has no letters until the title reports
  // back.
  _gameTitleViewModel->SetTitle(GetGameTitle(), !isResumed,
                                Engine::Method<&WordStackGameViewModel::GameTitleAnimationComplete>(this));
}

void WordStackGameViewModel::GameTitleAnimationComplete() {
  // The words already found go along, because a resumed level starts with part of its list solved.
  _mainWordPanelViewModel->Init(Rules()->LevelModel().WordList, Rules()->FoundWords(),
                                Rules()->LetterBoardManager().GetLetterBolts(),
                                Engine::Method<&WordStackGameManager::ComboCount>(Rules()));
  Engine::FadeTo(*_plate, 1, 0.2f);
  BuildHeap();
}

void WordStackGameViewModel::OnLetterBoardTransitionInComplete() {
  WSGameViewModelBase::OnLetterBoardTransitionInComplete();
  StartCoroutine(_bonusWordButtonController->TransitionIn(0));
}

void WordStackGameViewModel::OnLetterBoardChange(WSPuzzleActions actions) {
  WSGameViewModelBase::OnLetterBoardChange(std::move(actions));
  // The rules already stand at WIN when the last word's change arrives, while the heap still has
  // to play it, so taps are blocked from here and not from the later end event.
  if (Rules()->State() == WordStackGameManager::GameState::WIN) _preventTapDim->SetActive(true);
}

void WordStackGameViewModel::OnDestroyLetters(const std::vector<std::string>& words,
                                              const WSLetterBoardViewModel::Tiles& tiles) {
  // One step can destroy several words; each call gets its own copy of the whole tile list.
  for (const std::string& word : words) _mainWordPanelViewModel->RevealThisWord(word, {tiles.begin(), tiles.end()});
}

void WordStackGameViewModel::OnBolt(const WSBoltWords& boltWords) {
  // The bar may have no bolt item, and then this view's own position is used instead.
  const Engine::Transform* button = GetBoostViewModel(CommodityType::BOOST_BOLT);
  _mainWordPanelViewModel->HighlightThisWord(boltWords, (button ? *button : Transform()).Position());
}

void WordStackGameViewModel::HideLevel() {
  _mainWordPanelViewModel->TransitionOut();
  _gameTitleViewModel->TransitionOut();
  StartCoroutine(_bonusWordButtonController->TransitionOut(0));
  Engine::FadeTo(*_plate, 0, 0.5f);
}

std::vector<Engine::SceneObject*> WordStackGameViewModel::GetListLettersByPos(
    const std::vector<Engine::Vec2Int>& positions) {
  std::vector<Engine::SceneObject*> letters;
  for (const auto& tile : LetterBoard().GetListLettersByPos(positions)) letters.push_back(&tile->Host());
  return letters;
}

}  // namespace Zelkin

/*
 * Runs three power-up presses against the board controller and guards the input while they take
 * effect. A press first asks CanUsePowerUp, and a hint that the board accepts plays a sound and
 * raises OnPowerUpUsed. Choosing a letter takes two steps: SelectLetterPowerUp opens the
 * selection, and OnLetterSelected or a second press ends it through StopSelectingLetter. Init has
 * to come first, since it supplies the board and subscribes to its events.
 */
#include "game/board/power_ups/board_power_ups.h"

#include "engine/sound/sounds.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/motion/ui_tweens.h"
#include "engine/ui/widgets/button.h"
#include "game/board/controller/base_board_controller.h"
#include "game/board/feedback/board_text_feedback_controller.h"
#include "game/board/power_ups/power_up_button_controller.h"
#include "game/ui/feedback/audio_ids.h"

namespace Zelkin {

using Engine::Method;

void BoardPowerUps::Describe(Engine::TypeBuilder<BoardPowerUps>& type) {
  using Self = BoardPowerUps;
  // The registered names are separate strings, so renaming a member leaves them as they are.
  type.Base<Component>()
      .Field("hintPowerUp", &Self::_hintPowerUp)
      .Field("superHintPowerUp", &Self::_superHintPowerUp)
      .Field("selectPowerUp", &Self::_selectPowerUp)
      .Field("adsButton", &Self::_adsButton)
      .Field("blockingImage", &Self::_blockingImage)
      .Field("boardTextFeedbackController", &Self::_boardTextFeedbackController)
      .Operation("HintPowerUp", &Self::HintPowerUp)
      .Operation("SuperHintPowerUp", &Self::SuperHintPowerUp)
      .Operation("SelectLetterPowerUp", &Self::SelectLetterPowerUp)
      .Operation("OnFirefliesPowerupStart", &Self::OnFirefliesPowerupStart)
      .Operation("OnFirefliesPowerupFinish", &Self::OnFirefliesPowerupFinish);
}

void BoardPowerUps::Init(BaseBoardController& board) {
  _board = &board;
  if (_blockingImage) _blockingImage->Host().SetActive(false);
  // Ends the lock that an accepted HintPowerUp leaves on the buttons.
  board.OnTileRevealed += Method<&BoardPowerUps::EnableUI>(this);
  board.OnStartLevel += Method<&BoardPowerUps::StopSelectingLetter>(this);  // a replay begins without an end
  board.OnStartLevel += Method<&BoardPowerUps::EnableUI>(this);             // the last hint may never have arrived
  board.OnEndLevel += Method<&BoardPowerUps::StopSelectingLetter>(this);
}

Engine::RectTransform* BoardPowerUps::HintButton() const {
  return _hintPowerUp ? &_hintPowerUp->RectTransform() : nullptr;
}

bool BoardPowerUps::CanUsePowerUp() const {
  return _board && _board->IsPlaying();
}

void BoardPowerUps::HintPowerUp() {
  if (!CanUsePowerUp()) return;
  SetButtonsInteractable(false);  // first, since the tile may be revealed at once
  // A refusal unlocks at once; after an accepted hint the buttons wait for OnTileRevealed or the
  // next level start.
  if (!_board->HintPowerUp(_hintPowerUp->Transform())) return SetButtonsInteractable(true);
  Engine::Sounds::Get().Play(AudioIds::kSfxTip01);
  OnPowerUpUsed.Raise("hint");
}

void BoardPowerUps::SuperHintPowerUp() {
  // The buttons are not locked here, unlike for a single hint.
  if (!CanUsePowerUp() || !_board->SuperHintPowerUp(_superHintPowerUp->Transform())) return;
  Engine::Sounds::Get().Play(AudioIds::kSfxTip02);
  OnPowerUpUsed.Raise("bolt");
}

void BoardPowerUps::SelectLetterPowerUp() {
  if (!CanUsePowerUp()) return;
  if (_selectLetterPowerUpActive) {
    StopSelectingLetter();
  } else {
    const BaseBoardController::TileGroups groups = _board->BuildTilesSelectableByPowerUps();
    if (groups.empty()) return;
    StartSelectingLetter(groups);
  }
  // Opening and cancelling both sound; a press with nothing to select has already returned in
  // silence.
  Engine::Sounds::Get().Play(AudioIds::kSfxTip02);
}

void BoardPowerUps::StartSelectingLetter(const std::vector<std::vector<Tile*>>& groups) {
  _selectLetterPowerUpActive = true;
  BlockBoard(true);
  _board->StartLetterSelection(Method<&BoardPowerUps::OnLetterSelected>(this), groups);
  if (_boardTextFeedbackController) _boardTextFeedbackController->ShowSelectPowerUpMessage();
}

void BoardPowerUps::OnLetterSelected(Tile& tile) {
  if (!tile.IsHidden()) return;  // another hint was quicker
  OnSelectLetterWithPowerUpActive.Raise();
  // If the tile is revealed during this call, EnableUI finds the selection flag still set and
  // keeps the input held until StopSelectingLetter.
  _board->HintTileFromLetterSelection(tile, _selectPowerUp->Transform(), 0);
  StopSelectingLetter();
  OnPowerUpUsed.Raise("select");
}

void BoardPowerUps::StopSelectingLetter() {
  // The start and the end of a level both call this, so without an open selection it must leave
  // the input and the blocker alone.
  if (!std::exchange(_selectLetterPowerUpActive, false)) return;
  _board->StopLetterSelection();
  BlockBoard(false);
  if (_boardTextFeedbackController) _boardTextFeedbackController->HideSelectPowerUpMessage();
}

void BoardPowerUps::BlockBoard(bool isBlocked) {
  constexpr float kBlockerMaxAlpha = 100 / 255.0f, kBlockerFadeTime = 0.1f;
  _board->HoldInput(isBlocked);
  if (!_blockingImage) return;
  // Active before the fade in both directions, or fading out would not be seen; the completion
  // then hides it when unblocking. The old fade is killed first, since its completion could hide
  // an image that is being darkened again.
  _blockingImage->Host().SetActive(true);
  _blockerFade.Kill();
  _blockerFade =
      Engine::FadeTo(*_blockingImage, isBlocked ? kBlockerMaxAlpha : 0, kBlockerFadeTime)
          .OnComplete(Engine::Tied(this, [this, isBlocked] { _blockingImage->Host().SetActive(isBlocked); }));
}

void BoardPowerUps::SetButtonsInteractable(bool interactable) {
  for (const auto& button : {_hintPowerUp, _superHintPowerUp, _selectPowerUp}) {
    if (button) button->SetInteractable(interactable);
  }
  if (_adsButton) _adsButton->SetInteractable(interactable);
}

void BoardPowerUps::SetUIInteractable(bool interactable) {
  SetButtonsInteractable(interactable);
  // With a selection open, passing true still holds the letter input, since !true || true is true.
  _board->HoldInput(!interactable || _selectLetterPowerUpActive);
}

}  // namespace Zelkin

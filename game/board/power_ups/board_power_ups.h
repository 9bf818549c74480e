#pragma once

#include <string>

#include "engine/motion/tween.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class Button;
class Image;
class RectTransform;
}  // namespace Engine

namespace Zelkin {

class BaseBoardController;
class BoardTextFeedbackController;
class PowerUpButtonController;
class Tile;

/// Three free power-up buttons: a hint, several hints, and a tile of the player's choice. Our boards keep them switched
/// off. The hint that boards sell is a boost: BoostViewModel takes the price, BoardSceneController::UseBoost acts.
class BoardPowerUps final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BoardPowerUps>& type);

  /// Once, when the screen starts.
  void Init(BaseBoardController& board);
  bool CanUsePowerUp() const;
  /// Null without one.
  Engine::RectTransform* HintButton() const;

  void HintPowerUp();
  void SuperHintPowerUp();
  /// Darkens the board and waits for a tap on a hidden tile; a second press cancels.
  void SelectLetterPowerUp();

  void SetButtonsInteractable(bool interactable);
  /// The letter input too, which is held anyway while a tile is being chosen.
  void SetUIInteractable(bool interactable);
  void OnFirefliesPowerupStart() { SetUIInteractable(false); }
  void OnFirefliesPowerupFinish() { SetUIInteractable(true); }

  Engine::Event<const std::string&> OnPowerUpUsed;  // "hint", "bolt" or "select"
  Engine::Event<> OnSelectLetterWithPowerUpActive;

 private:
  void StartSelectingLetter(const std::vector<std::vector<Tile*>>& groups);
  void OnLetterSelected(Tile& tile);
  void StopSelectingLetter();
  void EnableUI() { SetUIInteractable(true); }
  void BlockBoard(bool isBlocked);

  Engine::Ref<PowerUpButtonController> _hintPowerUp, _superHintPowerUp, _selectPowerUp;
  Engine::Ref<Engine::Button> _adsButton;
  Engine::Ref<Engine::Image> _blockingImage;  // between the board's two layers of tiles
  Engine::Ref<BoardTextFeedbackController> _boardTextFeedbackController;

  Engine::Ref<BaseBoardController> _board;
  bool _selectLetterPowerUpActive = false;
  Engine::Tween _blockerFade;
};

}  // namespace Zelkin

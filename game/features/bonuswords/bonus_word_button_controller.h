#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/math/vec2_int.h"
#include "engine/scene/scene_object.h"

namespace Engine {
class Animator;
class CanvasGroup;
class Image;
class Label;
class Tween;
}  // namespace Engine
namespace Veltrane {
class CurrencySetReward;
}

namespace Zelkin {

class BonusWordManager;
class GameplayWordQuestions;
class IGameViewModel;

/// A ring that fills towards the tier's reward, around the number of this level's bonus words; the template
/// "bonus/button". Their letters fly into it, and the reward's coins out of it.
class BonusWordButtonController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BonusWordButtonController>& type);
  enum class State { CORRECT_BONUS_WORD = 0, DUPLICATE_BONUS_WORD = 1 };

  /// At each level's start; it hides the button.
  void Init(GameplayWordQuestions* wordStackGameManager, IGameViewModel* gameViewModel);
  // The screen runs these two, since the button is inactive before and after.
  /// Below the unlock level it stays hidden.
  Engine::Routine TransitionIn(float delay);
  Engine::Routine TransitionOut(float delay);

  void UpdateCounter();
  void PlayButtonAnim(State state);
  void OnPressBonusWordsButton();

 protected:
  void OnAwake() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  static constexpr float BONUS_WORD_FLY_DURATION = 1.25f;  // a speed: world units a second
  static constexpr float BACKGROUND_IN_DURATION = 0.2f;
  static constexpr Engine::Vec3 TRANSITION_IN_SCALE{0.4f, 0.4f, 1};

  void OnWordFound(const std::string& word, const std::vector<Engine::Vec2Int>& selectedtilesPos,
                   bool canClaimBonusWord, const Veltrane::CurrencySetReward* bonusWordReward);
  void OnWordFoundDuplicateBonusWord() { PlayButtonAnim(State::DUPLICATE_BONUS_WORD); }
  Engine::Routine Fly(std::vector<Engine::SceneObject*> tiles, bool canClaimBonusWord);
  Engine::Tween SendLetter(const Engine::SceneObject& tile);
  void ShowRewardAnimation();

  Engine::Ref<Engine::Image> _circleFiller;
  Engine::Ref<Engine::Label> _amountLabel;
  Engine::Ref<Engine::Animator> _animator;
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;
  std::shared_ptr<Engine::SceneObject> _coinFlyVFX;
  Engine::Color _letterColor;  // sets flying letters apart from those they pass over

  Engine::Ref<BonusWordManager> _bonusWordManager;
  Engine::Ref<GameplayWordQuestions> _wordStackGameManager;
  Engine::Ref<IGameViewModel> _gameViewModel;
  std::vector<Engine::Ref<Engine::SceneObject>> _flyingLetters;
  int _pendingRewards = 0;  // paid, but their coins have not left yet
};

}  // namespace Zelkin

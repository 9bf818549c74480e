#pragma once

#include "engine/scene/component.h"

namespace Engine {
class Image;
class Label;
class Slider;
}  // namespace Engine

namespace Zelkin {

class GameplayWordQuestions;

/// Lists this level's bonus words, with the way to the tier's reward.
class BonusWordPopupController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<BonusWordPopupController>& type);

  /// Opens it.
  static void Instance(GameplayWordQuestions* wordStackGameManager);
  void Init(const GameplayWordQuestions& wordStackGameManager);
  void OnClose();

 private:
  Engine::Ref<Engine::Label> _wordsDiscovered, _rewardAmount, _progressText;
  Engine::Ref<Engine::Image> _rewardImage;
  Engine::Ref<Engine::Slider> _slider;
  Engine::Ref<Engine::SceneObject> _noWords, _tier;  // shown before the first word, and when there are tiers
};

}  // namespace Zelkin

#pragma once

#include <vector>

#include "engine/motion/tween.h"
#include "engine/ui/layout/ui_component.h"
#include "game/features/boosts/game_view_model.h"
#include "game/model/economy/commodity_type.h"

namespace Engine {
class LayoutGroup;
}

namespace Zelkin {

class BoostItemViewModel;

/// The boost bar of every game screen (template "boosts/bar"). It is hidden until the screen calls Init and
/// TransitionIn, which it does for each level, since a level may unlock a boost.
class BoostViewModel final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<BoostViewModel>& type);
  static constexpr float BOOST_TRANSITION_DURATION = 0.2f;  // for each item

  /// The game is held weakly, so it must be an Engine::Object.
  void Init(IGameViewModel* gameViewModel);
  void TransitionIn();
  void TransitionOut();
  /// Just outside the anchor's lower right corner.
  void SetPosition(const Engine::RectTransform& anchor);

  /// The item of a boost; null when the bar has none.
  Engine::RectTransform* GetBoostViewMode(CommodityType type) const;
  /// Applies a boost to the game, unpaid.
  UseBoostErrorCode UseBoost(CommodityType type) const;

  Engine::Event<> OnBoostViewTransitionInComplete;

 protected:
  void OnAwake() override;

 private:
  std::vector<Engine::Ref<BoostItemViewModel>> _boostItemViewModels;
  Engine::Ref<Engine::LayoutGroup> _gridLayoutGroup;
  Engine::Ref<IGameViewModel> _gameViewModel;
  Engine::Tween _transition;
};

}  // namespace Zelkin

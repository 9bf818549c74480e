/*
 * Runs the boost bar as a group: it binds the listed items to a game, staggers their entrance and
 * passes boosts on to that game. Init has to come before TransitionIn, because it gives the items
 * their bar and their starting look. A boost used here is not charged; the item that asked for it
 * pays.
 */
#include "game/features/boosts/boost_view_model.h"

#include "engine/ui/layout/layout_group.h"
#include "game/features/boosts/boost_item_view_model.h"

namespace Zelkin {

void BoostViewModel::Describe(Engine::TypeBuilder<BoostViewModel>& type) {
  type.Base<UiComponent>()
      .Field("boostItemViewModels", &BoostViewModel::_boostItemViewModels)
      .Field("gridLayoutGroup", &BoostViewModel::_gridLayoutGroup);
}

void BoostViewModel::OnAwake() {
  // If Init has already run by the time the bar awakes, the bar is not hidden again.
  if (!_gameViewModel) Transform().SetLocalScale({0, 0, 0});
}

void BoostViewModel::Init(IGameViewModel* gameViewModel) {
  _gameViewModel = gameViewModel;
  _transition.Kill();
  // The argument true takes in inactive children too.
  for (BoostItemViewModel* item : Host().GetComponentsInChildren<BoostItemViewModel>(true)) {
    item->Host().SetActive(false);  // one that is not listed stays so
  }
  for (const auto& item : _boostItemViewModels) item->InitUI(*this);
}

void BoostViewModel::TransitionIn() {
  Transform().SetLocalScale({1, 1, 1});
  if (_gridLayoutGroup) _gridLayoutGroup->SetEnabled(true);
  float delay = 0;
  for (const auto& item : _boostItemViewModels) {
    item->TransitionIn(delay);
    delay += BOOST_TRANSITION_DURATION;
  }
  _transition.Kill();
  // Raised when the last item has finished: five items start at 0 to 0.8 seconds, and the event
  // follows at 1.0.
  _transition =
      Engine::Sequence().Wait(delay).Call(Engine::Tied(this, [this] { OnBoostViewTransitionInComplete.Raise(); }));
}

void BoostViewModel::TransitionOut() {
  // Also cancels a completion event still waiting from TransitionIn.
  _transition.Kill();
  // Items leave together, and each is told the same time: 0.8 seconds for five. With no items the
  // value is negative, but nobody receives it.
  const float totalDuration = (static_cast<float>(_boostItemViewModels.size()) - 1) * BOOST_TRANSITION_DURATION;
  for (const auto& item : _boostItemViewModels) item->TransitionOut(totalDuration);
}

void BoostViewModel::SetPosition(const Engine::RectTransform& anchor) {
  Transform().SetPosition(anchor.WorldCorners().LowerRight + Engine::Vec3{0.16f, -0.16f});
}

Engine::RectTransform* BoostViewModel::GetBoostViewMode(CommodityType type) const {
  for (const auto& item : _boostItemViewModels) {
    if (item->Type() == type) return &item->RectTransform();
  }
  return nullptr;
}

UseBoostErrorCode BoostViewModel::UseBoost(CommodityType type) const {
  return _gameViewModel && FindBoost(type) ? _gameViewModel->UseBoost(type) : UseBoostErrorCode::UNKNOWN_ERROR;
}

}  // namespace Zelkin

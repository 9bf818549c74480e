/*
 * Lists the placement states for the type system and announces real changes of state; setting the
 * same state again raises nothing.
 */
#include "framework/marketing/ads/ad_placement.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<PlacementState>& values) {
  using enum PlacementState;
  values.Values<NotReady, Loading, Ready, AboutToShow, Showing>();
}

void AdPlacement::SetState(PlacementState state) {
  // The new state is stored first, so a handler that calls State() already sees it.
  if (const PlacementState old = std::exchange(_state, state); old != state) StateChanged.Raise(*this, old, state);
}

}  // namespace Veltrane

#pragma once

#include <string>

#include "engine/object/event.h"
#include "engine/object/type.h"

namespace Veltrane {

enum class PlacementState { NotReady = 0, Loading = 1, Ready = 2, AboutToShow = 3, Showing = 4 };
void Describe(Engine::EnumBuilder<PlacementState>& values);

/// A named slot for ads of one type. Its provider owns it.
class AdPlacement : public Engine::Object {
 public:
  AdPlacement(std::string tag, std::string id) : Id(std::move(id)), Tag(std::move(tag)) {}

  const std::string Id;   // its name at the ad network
  const std::string Tag;  // the caller's key

  /// With the old state and the new one.
  Engine::Event<AdPlacement&, PlacementState, PlacementState> StateChanged;

  PlacementState State() const { return _state; }
  void SetState(PlacementState state);

 private:
  PlacementState _state = PlacementState::NotReady;
};

}  // namespace Veltrane

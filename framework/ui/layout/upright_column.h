#pragma once

#include "engine/ui/layout/layouts.h"

namespace Veltrane {

/// Fills the safe part of its parent, which fills the screen, but grows no wider than an upright phone.
class UprightColumn final : public Engine::LayoutController {
 public:
  static void Describe(Engine::TypeBuilder<UprightColumn>& type);

  void Arrange(Engine::Axis axis) override;
  bool FollowsParent() const override { return true; }

 protected:
  void OnAwake() override;

 private:
  float _maxWidth = 1372;  // 9:16 at the canvas's height
};

}  // namespace Veltrane

#pragma once

#include "engine/input/screen.h"
#include "engine/ui/layout/ui_component.h"
#include "framework/ui/layout/custom_safe_area.h"

namespace Veltrane {

/// Fits its rectangle, whose parent fills the screen, to the safe area. The column of "ui/screen" needs none.
class UISafeAreaView final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<UISafeAreaView>& type);

  /// How much of the insets counts: at the sides, and at both the bottom and the top.
  float HorizontalPercentage = 1, BottomPercentage = 1;
  /// After each fit.
  Engine::Event<> Updated;

  /// A fit has completed; still false during the first Updated.
  bool IsSafeAreaUpdated() const { return _isSafeAreaUpdated; }
  Engine::Rect CurrentSafeArea() const { return _customSafeArea.Current(); }
  /// A failure is logged, and it is tried again at the next poll.
  void UpdateSafeArea();
  bool CanUpdateSafeArea();
  void ApplySafeArea(Engine::Rect area);

  // For all active views
  static void Apply();
  static void Apply(Engine::Rect area);

 protected:
  void OnEnable() override;
  void OnStart() override;

 private:
  Engine::Routine Poll();

  float _updateDelay = 1;
  float _horizontalPercentageApplied = 0, _bottomPercentageApplied = 0;
  CustomSafeAreaHandler _customSafeArea;
  Engine::DeviceOrientation _orientation = Engine::DeviceOrientation::Unknown;
  Engine::Routine _polling;
  bool _isSafeAreaUpdated = false;
  bool _forceUpdateSafeArea = false;
};

}  // namespace Veltrane

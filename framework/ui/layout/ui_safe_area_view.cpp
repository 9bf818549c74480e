/*
 * Turns the safe area into anchors, as shares of the screen. UpdateSafeArea runs at the start,
 * when the screen changes, and from a poll that first asks CanUpdateSafeArea. Each fit records the
 * percentages it used, which is how the poll notices new ones.
 */
#include "framework/ui/layout/ui_safe_area_view.h"

#include "engine/object/failure.h"
#include "engine/scene/scene.h"
#include "framework/platform/hardware/device_screen.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void UISafeAreaView::Describe(Engine::TypeBuilder<UISafeAreaView>& type) {
  type.Base<Engine::UiComponent>()
      .Field("updateDelay", &UISafeAreaView::_updateDelay)
      .Field("horizontalPercentage", &UISafeAreaView::HorizontalPercentage)
      .Field("bottomPercentage", &UISafeAreaView::BottomPercentage);
}

void UISafeAreaView::OnEnable() {
  // Ends the poll of an earlier enabling, so that two never run side by side.
  StopCoroutine(_polling);
  _polling = StartCoroutine(Poll());
}

void UISafeAreaView::OnStart() {
  _orientation = Engine::Screen::Get().Held();
  Engine::Screen::Get().Changed += Engine::Method<&UISafeAreaView::UpdateSafeArea>(this);  // a window can be resized
  UpdateSafeArea();
}

Engine::Routine UISafeAreaView::Poll() {
  while (true) {
    co_yield Engine::Routine::Seconds{_updateDelay};
    if (CanUpdateSafeArea()) UpdateSafeArea();
  }
}

bool UISafeAreaView::CanUpdateSafeArea() {
  const Engine::DeviceOrientation orientation = Engine::Screen::Get().Held();
  // The exchange stores the new orientation while comparing, so a turn is reported once. A fit
  // that fails after it relies on _forceUpdateSafeArea to be repeated.
  return std::exchange(_orientation, orientation) != orientation || _forceUpdateSafeArea ||
         HorizontalPercentage != _horizontalPercentageApplied || BottomPercentage != _bottomPercentageApplied;
}

void UISafeAreaView::UpdateSafeArea() {
  try {
    ApplySafeArea(CurrentSafeArea());
    _forceUpdateSafeArea = false;
    // A handler that throws also counts as a failed fit.
    Updated.Raise();
    _isSafeAreaUpdated = true;
  } catch (...) {
    LogE(Engine::Failure(std::current_exception()).Message, this);
    _forceUpdateSafeArea = true;
  }
}

void UISafeAreaView::ApplySafeArea(Engine::Rect area) {
  using Engine::Vec2;
  const Vec2 corner{area.X, area.Y};
  // Leaves the applied percentages alone too, so the poll keeps trying while they differ from the
  // wanted ones.
  if (corner == Vec2() && area.Size() == Vec2()) return;
  const Vec2 screen = DeviceScreen::RuntimeScreenSize();
  const Vec2 share = Vec2{HorizontalPercentage, BottomPercentage} / screen;
  // On a screen 2000 high with insets of 100 at both ends, the vertical anchors are 0.05 and 0.95;
  // a BottomPercentage of 0.5 makes them 0.025 and 0.975.
  RectTransform().SetAnchors(corner * share, Vec2{1, 1} - (screen - corner - area.Size()) * share);
  RectTransform().SetOffsetMin({});
  RectTransform().SetOffsetMax({});
  _horizontalPercentageApplied = HorizontalPercentage;
  _bottomPercentageApplied = BottomPercentage;
}

void UISafeAreaView::Apply() {
  for (UISafeAreaView* view : Engine::Scenes::Get().FindComponents<UISafeAreaView>()) view->UpdateSafeArea();
}

void UISafeAreaView::Apply(Engine::Rect area) {
  // Goes past UpdateSafeArea: Updated is not raised, an exception reaches the caller, and the next
  // update returns to the current safe area.
  for (UISafeAreaView* view : Engine::Scenes::Get().FindComponents<UISafeAreaView>()) view->ApplySafeArea(area);
}

}  // namespace Veltrane

#pragma once

#include <vector>

#include "engine/ui/layout/ui_component.h"
#include "framework/extras/menu/portrait_menu_control.h"

namespace Zelkin {

/// Scales its object evenly by how large its rectangle is at first, against the size that it was designed for.
class ObjectPreserveAspectRatioScaler final : public Engine::UiComponent {
 public:
  static void Describe(Engine::TypeBuilder<ObjectPreserveAspectRatioScaler>& type);
  enum class ScaleBy { BOTH = 0, WIDTH = 1, HEIGHT = 2 };  // BOTH: by the shorter side

  void UpdateSize();
  /// For a menu with pages: it scales anew when its own page is selected.
  void PageSelected(Veltrane::ItemIdentifier pageId);

 protected:
  void OnStart() override { UpdateSize(); }

 private:
  float _refScale = 1;
  Engine::Vec2 _refSize;
  ScaleBy _scaleBy = ScaleBy::BOTH;
  bool _keepRectTransformHeight = false, _onlyScaleDown = false;
  std::vector<Engine::Ref<Engine::Transform>> _applyScaleToOtherObjects;
  Veltrane::ItemIdentifier _page = Veltrane::ItemIdentifier::None;
  Engine::Vec2 _originalRectSize;
};
void Describe(Engine::EnumBuilder<ObjectPreserveAspectRatioScaler::ScaleBy>& values);

/// Shrinks its object on a screen that is narrower than the reference.
class ResizeTransformBaseOnScreen final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<ResizeTransformBaseOnScreen>& type) { type.Base<Component>(); }

 protected:
  void OnStart() override;
};

}  // namespace Zelkin

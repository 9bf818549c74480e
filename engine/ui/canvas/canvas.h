#pragma once

#include <optional>

#include "engine/ui/canvas/camera.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {

enum class RenderMode {
  Overlay,  // over all cameras
  Camera,   // in front of a camera, filling its view
  World     // wherever the object is
};
void Describe(EnumBuilder<RenderMode>& values);

/// The surface that graphics are drawn on: all descendants of its object, in tree order, parents first.
///
/// It fills the screen and is 2436 units high unless a CanvasScaler says otherwise. A nested canvas is part of the
/// outer one unless it overrides the sorting; it is then sorted separately, over all with a lower order. Its graphics
/// receive pointers only if it has a GraphicRaycaster.
class Canvas : public UiComponent {
 public:
  static void Describe(TypeBuilder<Canvas>& type);

  RenderMode Mode() const { return _mode; }
  void SetMode(RenderMode mode);
  /// The assigned camera; see also ShownBy.
  Engine::Camera* Camera() const { return _camera.Get(); }
  void SetCamera(Engine::Camera* camera);

  int SortingOrder = 0;
  int SortingLayer = 0;  // takes precedence over SortingOrder
  bool OverridesSorting() const { return _overridesSorting; }
  void SetOverridesSorting(bool overrides);

  /// The canvas that an object is on, or null.
  static Canvas* Of(const SceneObject& object);
  /// The outermost canvas; its mode and camera apply to all nested ones.
  const Canvas& Root() const;
  /// The camera that shows it: its own, else the main one. Null for an overlay, or if there is no camera.
  Engine::Camera* ShownBy() const;
  Projection View() const;

  /// Fits it to the screen and its camera. Runs every frame; call it if the size is needed now.
  void Fit();

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  RenderMode _mode = RenderMode::Overlay;
  Ref<Engine::Camera> _camera;
  float _planeDistance = 100;  // in front of the camera
  bool _overridesSorting = false;
};

enum class ScreenMatchMode { MatchWidthOrHeight, Expand, Shrink };
void Describe(EnumBuilder<ScreenMatchMode>& values);

/// Scales a canvas to a reference resolution, matched by width (0), by height (1) or in between. Expand never shows
/// less than the reference in any direction, Shrink never more.
class CanvasScaler : public UiComponent {
 public:
  static void Describe(TypeBuilder<CanvasScaler>& type);

  static constexpr Vec2 kReference{1125, 2436};
  Vec2 ReferenceResolution = kReference;
  ScreenMatchMode MatchMode = ScreenMatchMode::MatchWidthOrHeight;
  float MatchWidthOrHeight = 1;

  /// Pixels per unit.
  float ScaleFor(Vec2 screen) const;
};

/// Settings that apply to an object and all its descendants.
class CanvasGroup : public UiComponent {
 public:
  static void Describe(TypeBuilder<CanvasGroup>& type);

  float Alpha = 1;
  bool IsInteractable = true;  // buttons and the like react
  bool BlocksRaycasts = true;  // if false, pointers pass through
  bool IgnoresParentGroups = false;

  /// Whether all enclosing groups allow interaction.
  static bool AllowsInteraction(const SceneObject& object);

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

// Conversions between the screen and rectangles. Without a camera, the canvas's view is used.
Projection ViewOf(const SceneObject& object, const Camera* camera = nullptr);
/// Projects a screen point onto a rectangle's plane, relative to its pivot.
std::optional<Vec2> ScreenToLocal(const RectTransform& rect, Vec2 screen, const Camera* camera = nullptr);
bool ContainsScreenPoint(const RectTransform& rect, Vec2 screen, const Camera* camera = nullptr);

}  // namespace Engine

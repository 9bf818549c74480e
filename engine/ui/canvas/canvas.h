#pragma once

#include <optional>

#include "engine/ui/canvas/camera.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {

enum class RenderMode {
  Overlay,  // over all cameras
  Camera,   // in front of one, filling what it sees
  World     // wherever the object is
};
void Describe(EnumBuilder<RenderMode>& values);

/// A sheet that graphics are drawn on: all below its object, in the order of the tree, parents first.
///
/// It fills the screen, whatever its size: 2436 units are its height unless a CanvasScaler says otherwise. A canvas
/// inside another one is part of it, unless it overrides the sorting: then it is drawn at a place of its own, over all
/// that have a lower order. What lies on a canvas can be touched only when that has a GraphicRaycaster.
class Canvas : public UiComponent {
 public:
  static void Describe(TypeBuilder<Canvas>& type);

  RenderMode Mode() const { return _mode; }
  void SetMode(RenderMode mode);
  /// The camera that it was given.
  Engine::Camera* Camera() const { return _camera.Get(); }
  void SetCamera(Engine::Camera* camera);
  /// How far in front of its camera it lies.
  void SetPlaneDistance(float distance);

  int SortingOrder = 0;
  int SortingLayer = 0;  // counts before the order
  bool OverridesSorting() const { return _overridesSorting; }
  void SetOverridesSorting(bool overrides);

  /// The canvas that an object lies on; none when it lies on none.
  static Canvas* Of(const SceneObject& object);
  /// The outermost canvas around it: its mode and camera count for all inside.
  const Canvas& Root() const;
  /// The camera that shows it: its own, else the main one. None for an overlay, and where there is no camera.
  Engine::Camera* ShownBy() const;
  Projection View() const;

  /// Brings it in line with the screen and its camera. Done every frame; for code that needs the size now.
  void Fit();

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  RenderMode _mode = RenderMode::Overlay;
  Ref<Engine::Camera> _camera;
  float _planeDistance = 100;
  bool _overridesSorting = false;
};

enum class ScreenMatchMode { MatchWidthOrHeight, Expand, Shrink };
void Describe(EnumBuilder<ScreenMatchMode>& values);

/// Says how many units a canvas has: as many as the reference, matched by width (0), by height (1) or in between.
/// Expand never shows less than the reference in any direction, Shrink never more.
class CanvasScaler : public UiComponent {
 public:
  static void Describe(TypeBuilder<CanvasScaler>& type);

  static constexpr Vec2 kReference{1125, 2436};
  Vec2 ReferenceResolution = kReference;
  ScreenMatchMode MatchMode = ScreenMatchMode::MatchWidthOrHeight;
  float MatchWidthOrHeight = 1;

  /// How many pixels one unit is wide.
  float ScaleFor(Vec2 screen) const;
};

/// Settings for everything below an object at once.
class CanvasGroup : public UiComponent {
 public:
  static void Describe(TypeBuilder<CanvasGroup>& type);

  float Alpha = 1;
  bool IsInteractable = true;  // buttons and the like react
  bool BlocksRaycasts = true;  // pointers meet it; else they go through
  bool IgnoresParentGroups = false;

  /// Whether all groups around an object let it react.
  static bool AllowsInteraction(const SceneObject& object);

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

// Between the screen and rectangles. Without a camera, a rectangle is seen as its canvas is.
Projection ViewOf(const SceneObject& object, const Camera* camera = nullptr);
/// The point of a rectangle's plane that lies under a point of the screen, seen from its pivot.
std::optional<Vec2> ScreenToLocal(const RectTransform& rect, Vec2 screen, const Camera* camera = nullptr);
bool ContainsScreenPoint(const RectTransform& rect, Vec2 screen, const Camera* camera = nullptr);

}  // namespace Engine

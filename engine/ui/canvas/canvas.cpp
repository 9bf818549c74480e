/*
 * Fits canvases to the screen or to a camera's view, and finds which canvas, camera and groups
 * apply to an object. The lookups walk up the tree: Of finds the nearest enabled canvas, Root
 * repeats this up to the outermost, and ShownBy and View take mode and camera from that root. Fit
 * turns the view into a size, scale and position for the root canvas. ScreenToLocal and
 * ContainsScreenPoint send rays through the same view, so pointers agree with what is shown.
 */
#include "engine/ui/canvas/canvas.h"

#include <cmath>

#include "engine/input/screen.h"
#include "engine/ui/canvas/stage.h"

namespace Engine {

void Describe(EnumBuilder<RenderMode>& values) {
  using enum RenderMode;
  values.Values<Overlay, Camera, World>();
}

void Describe(EnumBuilder<ScreenMatchMode>& values) {
  using enum ScreenMatchMode;
  values.Values<MatchWidthOrHeight, Expand, Shrink>();
}

// ---------------------------------------------------------------- Canvas

void Canvas::Describe(TypeBuilder<Canvas>& type) {
  type.Base<UiComponent>()
      .Field("mode", &Canvas::_mode)
      .Field("camera", &Canvas::_camera)
      .Field("planeDistance", &Canvas::_planeDistance)
      .Field("sortingOrder", &Canvas::SortingOrder)
      .Field("sortingLayer", &Canvas::SortingLayer)
      .Field("overridesSorting", &Canvas::_overridesSorting);
}

void Canvas::OnEnable() {
  Stage::Get().Add(*this);
  Fit();
}

void Canvas::OnDisable() {
  Stage::Get().Remove(*this);
}

void Canvas::SetMode(RenderMode mode) {
  _mode = mode;
  // A canvas that is not active is left alone; OnEnable fits it later.
  if (IsActiveAndEnabled()) Fit();
}

void Canvas::SetCamera(Engine::Camera* camera) {
  _camera = camera;
  if (IsActiveAndEnabled()) Fit();
}

void Canvas::SetOverridesSorting(bool overrides) {
  _overridesSorting = overrides;
  if (IsActiveAndEnabled()) Stage::Get().MarkOld();
}

// The search begins at the object itself, so an object with an enabled canvas is on its own
// canvas.
Canvas* Canvas::Of(const SceneObject& object) {
  for (const Engine::Transform* at = &object.Transform(); at; at = at->Parent()) {
    Canvas* canvas = at->Host().GetComponent<Canvas>();
    if (canvas && canvas->IsEnabled()) return canvas;
  }
  return nullptr;
}

const Canvas& Canvas::Root() const {
  const Canvas* root = this;
  while (const Engine::Transform* parent = root->Transform().Parent()) {
    // The search has to go on from the parent, because Of would find the same canvas again from
    // its own object.
    const Canvas* above = Of(parent->Host());
    if (!above) break;
    root = above;
  }
  return *root;
}

Camera* Canvas::ShownBy() const {
  const Canvas& root = Root();
  if (root._mode == RenderMode::Overlay) return nullptr;
  Engine::Camera* own = root._camera.Get();
  // An assigned camera that is inactive gives way to the main one, just like a missing one.
  return own && own->IsActiveAndEnabled() ? own : Engine::Camera::Main();
}

// If no camera can be found, canvases of the other modes are also seen through the overlay
// projection.
Projection Canvas::View() const {
  if (const Engine::Camera* camera = ShownBy()) return camera->Projection();
  Projection overlay;
  overlay.Screen = Screen::Get().Size();
  return overlay;
}

// A world canvas keeps the place and size it was given, and a nested one is left to its own
// layout, so only a root canvas in one of the other two modes is fitted.
void Canvas::Fit() {
  if (_mode == RenderMode::World || &Root() != this) return;
  const Projection view = View();
  const auto* scaler = Host().GetComponent<CanvasScaler>();
  // Pixels divided by pixels per unit give the size in units. Without a scaler, a screen of 1080 x
  // 1920 has 1920 / 2436 = 0.788 pixels per unit, and the canvas becomes about 1370 x 2436 units.
  const Vec2 size = view.Screen / (scaler ? scaler->ScaleFor(view.Screen) : view.Screen.Y / CanvasScaler::kReference.Y);
  // Without a camera, the distance is that from the default projection's position, z = -10, to the
  // plane z = 0, so an overlay lies in that plane.
  const float distance = ShownBy() ? _planeDistance : -Projection().Position.Z;
  // World units per canvas unit: for an overlay 2436 units high, 10 / 2436, about 0.0041.
  const float scale = view.HeightAt(distance) / size.Y;

  Engine::RectTransform& rect = RectTransform();
  // The pivot has to be in the middle, as the position set below is the centre of the view. Since
  // Fit runs every frame, pivot, scale, position and rotation are only set when they differ.
  if (rect.Pivot() != Vec2{0.5f, 0.5f}) rect.SetPivot({0.5f, 0.5f});
  rect.SetSize(size);
  const Engine::Transform* parent = rect.Parent();
  // The parent's scale is divided out so that the canvas ends up with the intended scale in the
  // world. Only Y is looked at, and a parent scaled to zero gives 0 instead of a division by zero.
  const float around = parent ? parent->WorldScale().Y : 1;
  const Vec3 local = Vec3(1, 1, 1) * (around != 0 ? scale / around : 0);
  if (rect.LocalScale() != local) rect.SetLocalScale(local);
  const Vec3 position = view.Position + view.Turn * Vec3(0, 0, distance);
  // The tolerance keeps rounding errors from counting as a move.
  if (Distance(rect.Position(), position) > 1e-5f) rect.SetPosition(position);
  if (rect.WorldRotation() != view.Turn) rect.SetWorldRotation(view.Turn);
}

// ---------------------------------------------------------------- CanvasScaler

void CanvasScaler::Describe(TypeBuilder<CanvasScaler>& type) {
  type.Base<UiComponent>()
      .Field("reference", &CanvasScaler::ReferenceResolution)
      .Field("matchMode", &CanvasScaler::MatchMode)
      .Field("match", &CanvasScaler::MatchWidthOrHeight);
}

// If the screen is 2 times the reference in width and 0.5 times in height, Expand gives 0.5 and
// Shrink 2. A match of 0.5 gives 2^0 = 1, where a plain average would give 1.25.
float CanvasScaler::ScaleFor(Vec2 screen) const {
  const Vec2 scale = screen / ReferenceResolution;
  if (MatchMode == ScreenMatchMode::Expand) return std::min(scale.X, scale.Y);
  if (MatchMode == ScreenMatchMode::Shrink) return std::max(scale.X, scale.Y);
  return std::exp2(Lerp(std::log2(scale.X), std::log2(scale.Y), MatchWidthOrHeight));  // log space: symmetric
}

// ---------------------------------------------------------------- CanvasGroup

void CanvasGroup::Describe(TypeBuilder<CanvasGroup>& type) {
  type.Base<UiComponent>()
      .Field("alpha", &CanvasGroup::Alpha)
      .Field("interactable", &CanvasGroup::IsInteractable)
      .Field("blocksRaycasts", &CanvasGroup::BlocksRaycasts)
      .Field("ignoresParentGroups", &CanvasGroup::IgnoresParentGroups);
}

void CanvasGroup::OnEnable() {
  Stage::Get().MarkOld();
}
void CanvasGroup::OnDisable() {
  Stage::Get().MarkOld();
}

// The walk goes from the object upwards and stops at the first group that forbids interaction. A
// group that ignores its parents ends it too, but only after its own setting was checked. Disabled
// groups have no say, and without any group interaction is allowed.
bool CanvasGroup::AllowsInteraction(const SceneObject& object) {
  for (const Engine::Transform* at = &object.Transform(); at; at = at->Parent()) {
    const auto* group = at->Host().GetComponent<CanvasGroup>();
    if (!group || !group->IsEnabled()) continue;
    if (!group->IsInteractable) return false;
    if (group->IgnoresParentGroups) return true;
  }
  return true;
}

// ---------------------------------------------------------------- screen and rectangles

Projection ViewOf(const SceneObject& object, const Camera* camera) {
  if (camera) return camera->Projection();
  if (const Canvas* canvas = Canvas::Of(object)) return canvas->View();
  Projection view;
  view.Screen = Screen::Get().Size();
  return view;
}

// Meeting the ray with the rectangle's own plane makes this work for turned and tilted rectangles
// as well. There is no result if the ray runs parallel to that plane.
std::optional<Vec2> ScreenToLocal(const RectTransform& rect, Vec2 screen, const Camera* camera) {
  const std::optional<Vec3> point = ViewOf(rect.Host(), camera).Through(screen).Meet(rect);
  if (!point) return std::nullopt;
  return rect.ToLocal(*point).Flat();
}

bool ContainsScreenPoint(const RectTransform& rect, Vec2 screen, const Camera* camera) {
  const auto local = ScreenToLocal(rect, screen, camera);
  return local && rect.Rect().Contains(*local);
}

}  // namespace Engine

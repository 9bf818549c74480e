/*
 * Keeps one flat draw list that serves both painting and hit testing. Canvases are split into
 * sheets, each a run of items collected from the object tree, while renderers bypass that list and
 * are read afresh by Sort. Refresh rebuilds sheets, items and groups when something changed; Sort
 * then works out group alpha, distances and the order of entries. It must run after each rebuild,
 * because entries point into the sheets.
 */
#include "engine/ui/canvas/stage.h"

#include <algorithm>
#include <tuple>

#include "engine/draw/render/view.h"
#include "engine/frame/loop.h"
#include "engine/input/screen.h"
#include "engine/object/console.h"
#include "engine/ui/canvas/graphic.h"
#include "engine/ui/events/event_data.h"

namespace Engine {

Stage::Stage() {
  Loop::Current().During(Phase::Layout) += Method<&Stage::FitCanvases>(this);
  View::Get().Painting += Method<&Stage::Paint>(this);
}

Stage& Stage::Get() {
  return Loop::Current().Part<Stage>();
}

void Stage::Add(Canvas& canvas) {
  _canvases.push_back(&canvas);
  _isOld = true;
}

void Stage::Remove(Canvas& canvas) {
  std::erase(_canvases, &canvas);
  _isOld = true;
}

void Stage::Add(Renderer& renderer) {
  _renderers.push_back(&renderer);
}
void Stage::Remove(Renderer& renderer) {
  std::erase(_renderers, &renderer);
}

void Stage::FitCanvases() {
  for (Canvas* canvas : _canvases) canvas->Fit();
}

// ---------------------------------------------------------------- draw list

bool Stage::Refresh() {
  // The exchange stands first so that the flag is cleared even when a new tree version alone would
  // force the rebuild.
  if (!std::exchange(_isOld, false) && _treeVersion == Transform::TreeVersion()) return false;
  _treeVersion = Transform::TreeVersion();
  _groups.clear();
  _items.clear();
  _sheets.clear();
  for (Canvas* canvas : _canvases) {
    if (&canvas->Root() == canvas) _sheets.push_back({canvas, -1, 0, 0, 0});
  }
  // Collect appends canvases that override the sorting to _sheets, so this loop visits them later.
  for (std::size_t at = 0; at < _sheets.size(); ++at) {
    // Collect can grow _sheets and move its elements, so each access goes through the index
    // instead of a kept reference.
    _sheets[at].Begin = _items.size();
    const Canvas& own = *_sheets[at].Canvas;
    // A nested sheet inherits the group around it but no mask, hence the -1.
    Collect(own.Transform(), own, _sheets[at].Group, -1);
    _sheets[at].End = _items.size();
  }
  return true;
}

// Visits an object before its children, so children are drawn over it. An inactive object ends the
// walk for its whole subtree. All levels of the recursion share _found, which works because it is
// used up before the first child is visited.
void Stage::Collect(const Transform& transform, const Canvas& own, int around, int mask) {
  const SceneObject& host = transform.Host();
  if (!host.IsActive()) return;
  int group = around;
  Mask* ownMask = nullptr;
  _found.clear();
  for (const auto& component : host.Components()) {
    if (!component->IsEnabled()) continue;
    if (auto* graphic = dynamic_cast<Graphic*>(component.get())) {
      _found.push_back(graphic);
    } else if (auto* canvas = dynamic_cast<Canvas*>(component.get())) {
      // An overriding canvas leaves this sheet with its whole subtree, and the graphics found so
      // far are dropped. Its own sheet visits the object again, and then canvas == &own lets the
      // walk go on.
      if (!canvas->OverridesSorting() || canvas == &own) continue;
      _sheets.push_back({canvas, around, 0, 0, 0});
      return;
    } else if (auto* grouping = dynamic_cast<CanvasGroup*>(component.get())) {
      _groups.push_back({grouping, grouping->IgnoresParentGroups ? -1 : around, 1, true});
      group = static_cast<int>(_groups.size()) - 1;
    } else if (auto* masking = dynamic_cast<Mask*>(component.get())) {
      ownMask = masking;
    }
  }
  Graphic* shape = ownMask && ownMask->UsesGraphic() && !_found.empty() ? _found.front() : nullptr;
  for (Graphic* graphic : _found) {
    // Without a shape the first test holds for every graphic, so a null ownMask is not
    // dereferenced.
    if (graphic != shape || ownMask->ShowsGraphic()) _items.push_back({graphic, nullptr, group, mask});
  }
  if (ownMask) {
    // The object's own graphics come before its mask and are not cut by it. A visible masking
    // graphic with one child gives four items: 0 the graphic, 1 the mask, 2 the child with
    // MaskAround 1, and 3 the end.
    _items.push_back({shape, ownMask, group, mask});
    mask = static_cast<int>(_items.size()) - 1;
  }
  for (const auto& child : transform.Children()) Collect(*child, own, group, mask);
  if (ownMask) _items.push_back({nullptr, nullptr, group, mask});
}

void Stage::Sort() {
  for (Group& group : _groups) {  // enclosing groups come first
    const Group* around = group.Around < 0 ? nullptr : &_groups[static_cast<std::size_t>(group.Around)];
    // Alpha multiplies down the nesting: 0.5 inside 0.5 gives 0.25.
    group.Alpha = group.Own->Alpha * (around ? around->Alpha : 1);
    group.TakesPointers = group.Own->BlocksRaycasts && (!around || around->TakesPointers);
  }
  _entries.clear();
  const auto distance = [](const Camera& camera, const Transform& transform) {
    return (camera.Transform().WorldRotation().Inverse() * (transform.Position() - camera.Transform().Position())).Z;
  };
  for (Sheet& sheet : _sheets) {
    const Camera* camera = sheet.Canvas->ShownBy();
    _entries.push_back({camera ? camera->Depth : RaycastHit::kOverlay, sheet.Canvas->SortingLayer,
                        sheet.Canvas->SortingOrder, camera ? distance(*camera, sheet.Canvas->Transform()) : 0,
                        static_cast<int>(_entries.size()), camera, &sheet, nullptr});
  }
  // A renderer gets an entry for each camera that shows it, so it can be painted several times in
  // a frame.
  for (const Camera* camera : Camera::All()) {
    for (Renderer* renderer : _renderers) {
      if (!camera->Shows(renderer->Host().Layer)) continue;
      _entries.push_back({camera->Depth, renderer->SortingLayer, renderer->SortingOrder,
                          distance(*camera, renderer->Transform()), static_cast<int>(_entries.size()), camera, nullptr,
                          renderer});
    }
  }
  // Distance is swapped between the sides to put far things first. Number settles ties, since
  // std::sort is not stable; sheets were numbered first, so a canvas precedes a renderer with
  // equal keys.
  std::sort(_entries.begin(), _entries.end(), [](const Entry& left, const Entry& right) {
    return std::tie(left.Layer, left.SortingLayer, left.SortingOrder, right.Distance, left.Number) <
           std::tie(right.Layer, right.SortingLayer, right.SortingOrder, left.Distance, right.Number);
  });
  for (std::size_t at = 0; at < _entries.size(); ++at) {
    if (_entries[at].Sheet) _entries[at].Sheet->Rank = static_cast<int>(at);
  }
}

// ---------------------------------------------------------------- drawing

void Stage::Paint(Painter& painter) {
  Refresh();
  // Runs for every paint, because a group's alpha or a renderer's sorting order can change without
  // marking the list old.
  Sort();
  const std::vector<Camera*>& cameras = Camera::All();
  std::size_t begun = 0;
  const auto beginUpTo = [&](int layer) {
    // Stops at the first camera above the layer, so it relies on the cameras being in ascending
    // depth. The index persists between calls, which paints each background once.
    for (; begun < cameras.size() && cameras[begun]->Depth <= layer; ++begun) {
      if (cameras[begun]->Background.A <= 0) continue;
      const Vec2 size = Screen::Get().Size();
      painter.SetOwner(nullptr);
      painter.SetPlace({});
      painter.SetAlpha(1);
      painter.Draw(Rect{0, 0, size.X, size.Y}, Engine::Paint{cameras[begun]->Background});
    }
  };
  for (const Entry& entry : _entries) {
    beginUpTo(entry.Layer);
    PaintEntry(painter, entry);
  }
  // Covers the cameras above the last entry, or all of them when there are no entries.
  beginUpTo(RaycastHit::kOverlay);
}

void Stage::PaintEntry(Painter& painter, const Entry& entry) {
  if (entry.Renderer) {
    painter.SetOwner(entry.Renderer);
    painter.SetAlpha(1);
    painter.SetPlace(entry.Camera->Projection().ToPixels(entry.Distance) * entry.Renderer->Transform().WorldMatrix());
    try {
      entry.Renderer->OnPaint(painter);
    } catch (...) {
      Console::Exception(std::current_exception(), entry.Renderer);
    }
    return;
  }
  const Projection view = entry.Sheet->Canvas->View();
  const Matrix toPixels = view.ToPixels(entry.Camera ? entry.Distance : -Projection().Position.Z);
  for (std::size_t at = entry.Sheet->Begin; at < entry.Sheet->End; ++at) PaintItem(painter, toPixels, _items[at]);
}

void Stage::PaintItem(Painter& painter, const Matrix& toPixels, const Item& item) {
  if (!item.Graphic && !item.Mask) return painter.PopMask();
  const float alpha = item.Group < 0 ? 1 : _groups[static_cast<std::size_t>(item.Group)].Alpha;
  const UiComponent& shown = item.Graphic ? static_cast<UiComponent&>(*item.Graphic) : *item.Mask;
  painter.SetOwner(&shown);
  painter.SetPlace(toPixels * shown.Transform().WorldMatrix());
  // A mask's shape ignores the group's alpha, so fading a group does not weaken the mask.
  painter.SetAlpha(item.Mask ? 1 : alpha);
  if (!item.Graphic) return painter.PushClip(shown.RectTransform().Rect());
  // A mask goes on even at zero alpha, since its end item will pop it regardless.
  if (alpha <= 0 && !item.Mask) return;
  if (item.Mask) painter.BeginMask();
  try {
    item.Graphic->OnPaint(painter);
  } catch (...) {
    Console::Exception(std::current_exception(), item.Graphic);
  }
  // Reached after an exception too, so that the later PopMask has its counterpart.
  if (item.Mask) painter.UseMask();
}

// ---------------------------------------------------------------- hit testing

bool Stage::IsHit(const Item& item, const Ray& ray, Vec3& point) const {
  const UiComponent& shown = item.Graphic ? static_cast<UiComponent&>(*item.Graphic) : *item.Mask;
  const std::optional<Vec3> hit = ray.Meet(shown.Transform());
  if (!hit) return false;
  point = *hit;
  const Vec2 local = shown.RectTransform().ToLocal(point).Flat();
  return item.Graphic ? item.Graphic->Contains(local) : shown.RectTransform().Rect().Contains(local);
}

void Stage::Raycast(const Canvas& canvas, Vec2 screen, std::vector<RaycastHit>& hits) {
  // A rebuild leaves groups and ranks at their defaults, so they need a Sort before use; otherwise
  // the values of the last one serve.
  if (Refresh()) Sort();
  const auto sheet =
      std::find_if(_sheets.begin(), _sheets.end(), [&](const Sheet& one) { return one.Canvas == &canvas; });
  if (sheet == _sheets.end()) return;
  const Ray ray = canvas.View().Through(screen);
  const Camera* camera = canvas.ShownBy();
  const auto isOpen = [&](int mask) {  // all masks around it let the pointer through
    Vec3 point;
    for (; mask >= 0; mask = _items[static_cast<std::size_t>(mask)].MaskAround) {
      if (!IsHit(_items[static_cast<std::size_t>(mask)], ray, point)) return false;
    }
    return true;
  };
  for (std::size_t at = sheet->Begin; at < sheet->End; ++at) {
    const Item& item = _items[at];
    Vec3 point;
    if (!item.Graphic || item.Mask || !item.Graphic->IsRaycastTarget) continue;
    if (item.Group >= 0 && !_groups[static_cast<std::size_t>(item.Group)].TakesPointers) continue;
    if (!IsHit(item, ray, point) || !isOpen(item.MaskAround)) continue;
    RaycastHit hit;
    hit.Object = &item.Graphic->Host();
    hit.WorldPosition = point;
    hit.WorldNormal = ray.Direction * -1;
    hit.ScreenPosition = screen;
    hit.Distance = (point - ray.Origin).Length();
    hit.Layer = camera ? camera->Depth : RaycastHit::kOverlay;
    hit.SortingLayer = canvas.SortingLayer;
    hit.SortingOrder = canvas.SortingOrder;
    // Rank 2 and the third item give 2 * 65536 + 2 + 1 = 131075. A later sheet beats every item of
    // an earlier one as long as a sheet holds at most 65536 items.
    hit.Depth = sheet->Rank * 65536 + static_cast<int>(at - sheet->Begin) + 1;
    hits.push_back(hit);
  }
}

// ---------------------------------------------------------------- Renderer

void Renderer::Describe(TypeBuilder<Renderer>& type) {
  type.Base<Component>().Field("sortingOrder", &Renderer::SortingOrder).Field("sortingLayer", &Renderer::SortingLayer);
}

void Renderer::OnEnable() {
  Stage::Get().Add(*this);
}
void Renderer::OnDisable() {
  Stage::Get().Remove(*this);
}

}  // namespace Engine

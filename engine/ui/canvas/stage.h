#pragma once

#include <vector>

#include "engine/ui/canvas/canvas.h"

namespace Engine {

class Graphic;
class Mask;
class Painter;
struct RaycastHit;

/// Something drawn in world space, outside any canvas: a sprite, a line, particles.
class Renderer : public Component {
 public:
  static void Describe(TypeBuilder<Renderer>& type);

  int SortingOrder = 0;
  int SortingLayer = 0;

  /// Draws in the units of its object.
  virtual void OnPaint(Painter& painter) = 0;

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

/// Everything visible, in draw order: camera by camera, then the overlays; by sorting layer and order; then far to
/// near. What is drawn last is hit first.
class Stage : public Object {
 public:
  Stage();
  static Stage& Get();

  void Add(Canvas& canvas);
  void Remove(Canvas& canvas);
  void Add(Renderer& renderer);
  void Remove(Renderer& renderer);
  /// Invalidates the draw list: something on a canvas was added, removed, enabled or disabled.
  void MarkOld() { _isOld = true; }

  /// Appends the canvas's raycast targets under a screen point.
  void Raycast(const Canvas& canvas, Vec2 screen, std::vector<RaycastHit>& hits);

 private:
  struct Group {
    const CanvasGroup* Own;
    int Around;  // the enclosing group, or -1
    float Alpha;
    bool TakesPointers;
  };
  struct Item {
    Engine::Graphic* Graphic;  // what is drawn, or the shape of a mask
    Engine::Mask* Mask;        // begins here; with no graphic, ends here
    int Group;
    int MaskAround;  // item index of the innermost enclosing mask, or -1
  };
  struct Sheet {
    Engine::Canvas* Canvas;
    int Group;
    std::size_t Begin, End;  // its items
    int Rank;                // index in draw order
  };
  struct Entry {
    int Layer;  // the camera's depth
    int SortingLayer, SortingOrder;
    float Distance;
    int Number;  // tree order
    const Engine::Camera* Camera;
    Stage::Sheet* Sheet;
    Engine::Renderer* Renderer;
  };

  void FitCanvases();
  void Paint(Painter& painter);
  void PaintEntry(Painter& painter, const Entry& entry);
  void PaintItem(Painter& painter, const Matrix& toPixels, const Item& item);
  bool IsHit(const Item& item, const Ray& ray, Vec3& point) const;
  /// Rebuilds the draw list if it is stale; false if it was not.
  bool Refresh();
  void Collect(const Transform& transform, const Canvas& own, int group, int mask);
  void Sort();

  std::vector<Canvas*> _canvases;
  std::vector<Renderer*> _renderers;
  bool _isOld = true;
  unsigned _treeVersion = 0;
  std::vector<Group> _groups;
  std::vector<Item> _items;
  std::vector<Sheet> _sheets;
  std::vector<Entry> _entries;
  std::vector<Graphic*> _found;  // scratch: the graphics of the object being visited
};

}  // namespace Engine

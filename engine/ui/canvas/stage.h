#pragma once

#include <vector>

#include "engine/ui/canvas/canvas.h"

namespace Engine {

class Graphic;
class Mask;
class Painter;
struct RaycastHit;

/// Something of the world that is drawn by itself and on no canvas: a sprite, a line, particles.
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

/// All that is to be seen, in the order in which it is drawn: camera by camera, then the overlays; by layer and order;
/// then what is farther away first. What is drawn last is touched first.
class Stage : public Object {
 public:
  Stage();
  static Stage& Get();

  void Add(Canvas& canvas);
  void Remove(Canvas& canvas);
  void Add(Renderer& renderer);
  void Remove(Renderer& renderer);
  /// Something that is drawn on a canvas came, went or was switched.
  void MarkOld() { _isOld = true; }

  /// Adds the graphics of one canvas that lie under a point of the screen and take pointers.
  void Raycast(const Canvas& canvas, Vec2 screen, std::vector<RaycastHit>& hits);

 private:
  struct Group {
    const CanvasGroup* Own;
    int Around;  // the group around it, or -1
    float Alpha;
    bool TakesPointers;
  };
  struct Item {
    Engine::Graphic* Graphic;  // what is drawn, or the shape of a mask
    Engine::Mask* Mask;        // begins here; with no graphic, ends here
    int Group;
    int MaskAround;  // the item of the innermost mask around it, or -1
  };
  struct Sheet {
    Engine::Canvas* Canvas;
    int Group;
    std::size_t Begin, End;  // its items
    int Rank;                // its place in the order of drawing
  };
  struct Entry {
    int Layer;  // the camera's depth
    int SortingLayer, SortingOrder;
    float Distance;
    int Number;  // the order of the tree
    const Engine::Camera* Camera;
    Stage::Sheet* Sheet;
    Engine::Renderer* Renderer;
  };

  void FitCanvases();
  void Paint(Painter& painter);
  void PaintEntry(Painter& painter, const Entry& entry);
  void PaintItem(Painter& painter, const Matrix& toPixels, const Item& item);
  bool IsHit(const Item& item, const Ray& ray, Vec3& point) const;
  /// Looks again at what is there. False: nothing has changed.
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
  std::vector<Graphic*> _found;  // on the object that is being looked at
};

}  // namespace Engine

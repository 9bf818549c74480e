#pragma once

#include <optional>

#include "engine/scene/scene_object.h"

namespace Engine {
class Canvas;
}

namespace Zelkin {

/// Gives an object a sorting order of its own, and remembers enough to undo exactly that.
class RaisedCanvas {
 public:
  /// May be called again, to change the order.
  void Raise(Engine::SceneObject& object, int order, bool takesTouches);
  /// While suspended the object is drawn where it was before.
  void Suspend(bool isSuspended);
  /// Removes what was added, and nothing else.
  void Restore();
  bool IsRaised() const { return static_cast<bool>(_canvas); }

 private:
  struct Sorting {
    int Order;
    bool Overrides;
  };

  Engine::Ref<Engine::Canvas> _canvas;
  Engine::Ref<Engine::Component> _addedRaycaster;
  std::optional<Sorting> _former;  // of a canvas that the object had already
  int _order = 0;
};

}  // namespace Zelkin

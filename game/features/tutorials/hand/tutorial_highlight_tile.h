#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "engine/scene/component.h"

namespace Engine {
class Canvas;
class Renderer;
}  // namespace Engine

namespace Zelkin {

/// Lifts its object above the tutorial overlay, where it is seen and takes touches. Added at run time.
class TutorialHighlightTile final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TutorialHighlightTile>& type) { type.Base<Component>(); }
  static constexpr int kTutorialHighlightSort = 180;

  /// A larger index draws lower.
  void Init(int index);
  /// Puts the object back and removes this component.
  void DestroyMe();

 private:
  struct Sorting {
    int Order;
    bool Overrides;
  };

  Engine::Ref<Engine::Canvas> _canvas;
  Engine::Ref<Engine::Component> _addedRaycaster;
  std::optional<Sorting> _cacheSorting;  // of a canvas that the object had already
  std::vector<std::pair<Engine::Ref<Engine::Renderer>, int>> _cacheSpriteRendererSorting;
};

}  // namespace Zelkin

#pragma once

#include <utility>
#include <vector>

#include "game/ui/tutorial/hand/raised_canvas.h"

namespace Engine {
class Renderer;
}  // namespace Engine

namespace Zelkin {

/// Lifts its object above the tutorial overlay, except while that yields to a popup. Added at run time.
class TutorialHighlightTile final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<TutorialHighlightTile>& type) { type.Base<Component>(); }
  static constexpr int kTutorialHighlightSort = 180;

  /// A larger index draws lower.
  void Init(int index, bool takesTouches = true);
  /// Puts the object back and removes this component.
  void DestroyMe();

 private:
  void OnUpdate() override;

  RaisedCanvas _canvas;
  std::vector<std::pair<Engine::Ref<Engine::Renderer>, int>> _cacheSpriteRendererSorting;
};

}  // namespace Zelkin

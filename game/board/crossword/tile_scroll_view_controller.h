#pragma once

#include "engine/ui/events/event_handlers.h"
#include "game/board/crossword/crossword_word_controller.h"

namespace Zelkin {

/// Beside the scroll view of a board's rows: dragging them puts the clue's big picture away.
class TileScrollViewController final : public Engine::Component, public Engine::IBeginDragHandler {
 public:
  static void Describe(Engine::TypeBuilder<TileScrollViewController>& type) {
    type.Base<Component>().Field("crosswordWordController", &TileScrollViewController::_crosswordWordController);
  }
  void OnBeginDrag(Engine::PointerData&) override { _crosswordWordController->OnScrollBarBeginDrag(); }

 private:
  Engine::Ref<CrosswordWordController> _crosswordWordController;
};

}  // namespace Zelkin

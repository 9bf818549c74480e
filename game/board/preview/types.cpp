/*
 * Registers the word preview class with the engine's class list.
 */
#include "engine/scene/class_list.h"
#include "game/board/preview/text_word_preview.h"

namespace Zelkin {

void RegisterBoardPreviewTypes() {
  Engine::ListClasses<TextWordPreview>();
}

}  // namespace Zelkin

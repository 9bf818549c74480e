/*
 * Decides, each time the object is enabled, whether the slot's mark is visible, and lets it blink
 * until the object is disabled. A letter that is filled in later does not end the blinking by
 * itself, as the text is read only at that moment.
 */
#include "game/extras/visuals/auto_fade.h"

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/motion/ui_tweens.h"

namespace Zelkin {

void AutoFade::Describe(Engine::TypeBuilder<AutoFade>& type) {
  type.Base<Component>().Field("targetImage", &AutoFade::_targetImage).Field("letter", &AutoFade::_letter);
}

void AutoFade::OnEnable() {
  if (!_targetImage) return;
  Engine::TweensOf(_targetImage.Get()).Kill();
  const bool isEmpty = !_letter || !_letter->Host().IsActiveSelf() || _letter->Text().empty();
  _targetImage->Host().SetActive(isEmpty);
  if (!isEmpty) return;
  // An earlier fade may have been killed halfway, so the blinking starts from full opacity again.
  _targetImage->SetAlpha(1);
  // With -1 the loop has no end, so OnDisable has to kill it.
  Engine::FadeTo(*_targetImage, 0, 1).SetLoops(-1);
}

void AutoFade::OnDisable() {
  if (_targetImage) Engine::TweensOf(_targetImage.Get()).Kill();
}

}  // namespace Zelkin

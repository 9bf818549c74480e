/*
 * Shows and hides HUD elements, by identifier or all together. A HudElement registers with the
 * provider at its start and unregisters when destroyed; it reads its identifier anew both times,
 * so that has to stay the same in between. The provider passes a request to the elements on its
 * lists, and each hands it to its animator or, without one, sets the group's alpha.
 */
#include "framework/economy/hud/hud_element.h"

#include <algorithm>

#include "engine/ui/canvas/canvas.h"
#include "framework/economy/hud/hud_animation.h"

namespace Veltrane {

void HudElementProvider::Register(const UIElementIdentifierReference& id, IHudElement& hudElement) {
  _hudElementLists[id].emplace_back(&hudElement);
}

void HudElementProvider::Unregister(const UIElementIdentifierReference& id, IHudElement& hudElement) {
  auto* elements = _hudElementLists.Find(id);
  if (!elements) return;
  if (const auto found = std::find(elements->begin(), elements->end(), &hudElement); found != elements->end()) {
    elements->erase(found);
  }
}

void HudElementProvider::SetVisible(const UIElementIdentifierReference* only, bool value, bool skipAnimations) {
  const auto lists = _hudElementLists;  // an animation's end may make or destroy elements
  for (const auto& [id, elements] : lists) {
    if (only && id != *only) continue;
    for (const auto& element : elements) {
      // The copied Ref is null where the element was destroyed during the loop.
      if (element) element->SetVisible(value, skipAnimations);
    }
  }
}

void HudElement::Describe(Engine::TypeBuilder<HudElement>& type) {
  type.Base<Engine::Component>()
      .Field("identifier", &HudElement::_uiElementIdentifierController)
      .Field("animator", &HudElement::_hudElementAnimator)
      .Optional(&HudElement::_hudElementProvider)
      .Operation("Show", &HudElement::Show)
      .Operation("Hide", &HudElement::Hide);
}

void HudElement::SetVisible(bool value, bool skipAnimation) {
  auto& group = Host().GetOrAddComponent<Engine::CanvasGroup>();
  _isShown = value;
  // Touches follow the new state at once, so an element that is still animating out no longer
  // takes them.
  group.BlocksRaycasts = value;
  if (!_hudElementAnimator) {
    group.Alpha = value ? 1 : 0;
  } else if (value) {
    _hudElementAnimator->PlayShowAnimation(skipAnimation);
  } else {
    _hudElementAnimator->PlayHideAnimation(skipAnimation);
  }
}

void HudElement::OnStart() {
  if (!_uiElementIdentifierController) return;
  if (_hudElementProvider) _hudElementProvider->Register(_uiElementIdentifierController->ElementIdentifier(), *this);
}

// Picks up changes made directly on the animator. An element whose animator is designed as hidden
// starts with _isShown true here, reads false from the animator and stops taking touches.
void HudElement::OnLateUpdate() {
  if (!_hudElementAnimator) return;
  auto& group = Host().GetOrAddComponent<Engine::CanvasGroup>();
  const bool isShown = _hudElementAnimator->IsShown();
  if (std::exchange(_isShown, isShown) != isShown) group.BlocksRaycasts = isShown;
}

void HudElement::OnDestroy() {
  if (!_hudElementProvider || !_uiElementIdentifierController) return;
  _hudElementProvider->Unregister(_uiElementIdentifierController->ElementIdentifier(), *this);
}

}  // namespace Veltrane

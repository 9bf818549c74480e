/*
 * Lets code show and hide parts of the HUD without knowing the objects behind them. Callers give
 * an identifier to IHudElementProvider, and the elements registered under it receive SetVisible,
 * to which Show and Hide lead on both levels. HudElement is the component on the receiving side:
 * it registers itself with the provider and drives either an animator or the CanvasGroup.
 */
#pragma once

#include <vector>

#include "engine/object/ordered_map.h"
#include "engine/scene/component.h"
#include "framework/ui/identifiers/ui_element_identifier.h"

namespace Veltrane {

class HudElementAnimator;

/// Its class derives from Engine::Object.
class IHudElement {
 public:
  virtual ~IHudElement() = default;
  virtual void SetVisible(bool value, bool skipAnimation) = 0;
  // Not virtual, like Hide: an implementation covers both by overriding SetVisible alone.
  void Show(bool skipAnimation) { SetVisible(true, skipAnimation); }
  void Hide(bool skipAnimation) { SetVisible(false, skipAnimation); }
};

/// Shows and hides HUD elements by their identifier, which several may share.
class IHudElementProvider {
 public:
  virtual ~IHudElementProvider() = default;
  virtual void Register(const UIElementIdentifierReference& id, IHudElement& hudElement) = 0;
  virtual void Unregister(const UIElementIdentifierReference& id, IHudElement& hudElement) = 0;
  virtual void ShowAll(bool skipAnimations) = 0;
  virtual void HideAll(bool skipAnimations) = 0;
  virtual void Show(const UIElementIdentifierReference& hudElementId, bool skipAnimations) = 0;
  virtual void Hide(const UIElementIdentifierReference& hudElementId, bool skipAnimations) = 0;
};

class HudElementProvider final : public Engine::Object, public IHudElementProvider {
 public:
  void Register(const UIElementIdentifierReference& id, IHudElement& hudElement) override;
  void Unregister(const UIElementIdentifierReference& id, IHudElement& hudElement) override;
  void ShowAll(bool skipAnimations) override { SetVisible(nullptr, true, skipAnimations); }
  void HideAll(bool skipAnimations) override { SetVisible(nullptr, false, skipAnimations); }
  void Show(const UIElementIdentifierReference& id, bool skip) override { SetVisible(&id, true, skip); }
  void Hide(const UIElementIdentifierReference& id, bool skip) override { SetVisible(&id, false, skip); }

 private:
  // A null identifier stands for all of them, which is how ShowAll and HideAll arrive here.
  void SetVisible(const UIElementIdentifierReference* only, bool value, bool skipAnimations);

  // Elements in the order of their registration. Unregister takes out the element but leaves its
  // list in the map, even when that is now empty.
  Engine::OrderedMap<UIElementIdentifierReference, std::vector<Engine::Ref<IHudElement>>> _hudElementLists;
};

/// A piece of the HUD, on an object with a CanvasGroup. Hidden, it takes no touches.
class HudElement final : public Engine::Component, public IHudElement {
 public:
  static void Describe(Engine::TypeBuilder<HudElement>& type);
  void SetVisible(bool value, bool skipAnimation) override;

 protected:
  void OnStart() override;
  void OnLateUpdate() override;
  void OnDestroy() override;

 private:
  // Without it the element does not register, so the provider cannot reach it, though direct calls
  // still work.
  Engine::Ref<UIElementIdentifierController> _uiElementIdentifierController;
  Engine::Ref<HudElementAnimator> _hudElementAnimator;  // optional
  Engine::Ref<IHudElementProvider> _hudElementProvider;
  bool _isShown = true;  // as far as it knows: others may play the animator, too
};

}  // namespace Veltrane

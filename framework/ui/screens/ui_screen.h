#pragma once

#include <string_view>

#include "engine/object/event.h"
#include "engine/ui/layout/ui_component.h"

namespace Engine {
class CanvasGroup;
}

namespace Veltrane {

class ScreenAnimator;
class UIScreen;
class UIScreenManager;

/// Gets the copy of a pushed screen before it is shown: the place to give its controller its data.
using ScreenCreatedCallback = Engine::Callback<void(UIScreen&)>;

/// How the manager drives a screen.
class IScreenHandler {
 public:
  virtual ~IScreenHandler() = default;
  virtual void Initialize(UIScreenManager& manager, const ScreenCreatedCallback& onCreated) = 0;
  virtual void Activate() = 0;
  virtual void Deactivate() = 0;
  virtual void OnCovered() = 0;
  virtual void OnUncovered() = 0;
  virtual void OnPushScreen(bool allowInteractions) = 0;
  virtual bool IsTransitioningIn() const = 0;
  virtual bool IsTransitioningOut() const = 0;
  bool IsTransitioning() const { return IsTransitioningIn() || IsTransitioningOut(); }

  bool SkipAnimationIn = false, SkipAnimationOut = false;
};

/// A full screen or a popup on the stack. Its object also carries a CanvasGroup, a ScreenAnimator and its controller;
/// the templates "ui/screen", "ui/popup" and "ui/dialog" bring all but the last.
///
/// A pushed template is copied (awake, enabled), deactivated and given to the push's callback. It starts when it is
/// first shown, and is destroyed when it leaves the stack.
class UIScreen final : public Engine::UiComponent, public IScreenHandler {
 public:
  static void Describe(Engine::TypeBuilder<UIScreen>& type);

  /// A screen template by its resource path. Null, with an error in the log, when it is missing or no screen.
  static UIScreen* Load(std::string_view path);

  Engine::Event<UIScreen&> Created, Show, Shown, Hide, Hidden, Remove, Covered, Uncovered;

  /// The screen below keeps taking input.
  bool AllowPreviousScreenInteractions() const { return _allowPreviousScreenInteractions; }
  /// A bar that accompanies whatever the stack shows, beside the stack.
  bool Floats() const { return _floats; }

  bool InteractionsEnabled() const;
  void SetInteractionsEnabled(bool enabled);

  void Initialize(UIScreenManager& manager, const ScreenCreatedCallback& onCreated) override;
  void Activate() override;
  void Deactivate() override;
  void OnCovered() override { Notify(Covered); }
  void OnUncovered() override;
  void OnPushScreen(bool allowInteractions) override;
  bool IsTransitioningIn() const override { return _transitioningIn && Host().IsActiveSelf(); }
  bool IsTransitioningOut() const override { return _transitioningOut && Host().IsActiveSelf(); }

 protected:
  void OnDestroy() override { Remove.Raise(*this); }

 private:
  void OnAnimationInEnd();
  void OnAnimationOutEnd();
  /// A failing handler is logged: it must not leave the screen half shown, which would block the stack.
  void Notify(const Engine::Event<UIScreen&>& event);

  bool _allowPreviousScreenInteractions = false;
  bool _floats = false;
  bool _transitioningIn = false, _transitioningOut = false;
  Engine::Ref<Engine::CanvasGroup> _canvasGroup;
  Engine::Ref<ScreenAnimator> _screenAnimator;
  Engine::Ref<UIScreenManager> _uiScreenManager;
};

}  // namespace Veltrane

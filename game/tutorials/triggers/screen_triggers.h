#pragma once

#include "framework/tutorial/components/base_tutorial_component.h"
#include "framework/ui/screens/ui_screen_manager_extension.h"

namespace Zelkin {

/// Whether the screen of this object is the top, and is neither leaving nor about to be covered. A tutorial that began
/// on such a screen would block the next one, and wait in vain for its own.
bool StaysInFront(const Engine::SceneObject& object);

/// Whether a screen, given as its own object, shows and lets tutorials start.
bool IsStableForTutorial(const Engine::SceneObject& screen);

/// Whether the player pauses: for a moment no finger was down, and the screen is at rest. A lesson that explains something
/// waits for it, or it would lie over what the player does. One that teaches the first word must not: a quick player would
/// find that word before it.
bool IsPlayerIdle(const Engine::SceneObject& screen);

/// Completed while a screen whose name contains "screen" is the top, and stable. With "playerIsIdle" it waits for that, too.
class PlayerAtStableScreenTutorialComponent final : public Veltrane::BaseTutorialComponent {
 public:
  static void Describe(Engine::TypeBuilder<PlayerAtStableScreenTutorialComponent>& type);
  void Start() override;
  bool Completed() const override;
  void Reset() override;

 private:
  void OnScreensChanged(Veltrane::UIScreen&) { Check(); }
  void Check();

  std::string _screen;
  bool _playerIsIdle = false;
  Engine::Ref<Veltrane::IUIScreenManager> _uiScreenManager;
  Engine::Ref<Engine::SceneObject> _desiredScreenObject;
};

/// Waits until a game screen has come in. The screen must be on the stack when the trigger starts. If the player leaves
/// it first, the trigger goes on with the next one of its kind.
template <class Screen>
class ScreenReadyTrigger : public Veltrane::BaseTutorialComponent {
 public:
  void Start() final {
    Reset();
    _screen = Veltrane::UIScreenManagerExtension::FindStacked<Screen>();
    if (!_screen) return;
    _completed = IsReady(*_screen);
    ReadyEvent(*_screen) += CompleteAction();
    _screens = Veltrane::UIScreenManagerHandler::ResolveUIScreenManager();
    _screens->ShowScreen += Engine::Method<&ScreenReadyTrigger::OnShowScreen>(this);
  }

  bool Completed() const final {  // a level that was hidden since may come in again
    return _completed && _screen && IsStableForTutorial(_screen->Host()) && StaysInFront(_screen->Host());
  }

  void Reset() final {
    _completed = false;
    if (const auto screen = std::exchange(_screen, nullptr)) ReadyEvent(*screen) -= CompleteAction();
    if (const auto screens = std::exchange(_screens, nullptr)) {
      screens->ShowScreen -= Engine::Method<&ScreenReadyTrigger::OnShowScreen>(this);
    }
  }

 private:
  virtual Engine::Event<>& ReadyEvent(Screen& screen) const { return screen.OnGameTransitionInCompleteEvent; }
  virtual bool IsReady(const Screen& screen) const {
    if constexpr (requires { screen.IsScreenReady; }) return screen.IsScreenReady;
    return false;
  }

  void OnShowScreen(Veltrane::UIScreen& shown) {
    if (!_screen && shown.Host().GetComponent<Screen>()) Start();
  }

  Engine::Ref<Screen> _screen;
  Engine::Ref<Veltrane::IUIScreenManager> _screens;
};

/// Polls a game screen while it is stable. If the player leaves it first, the trigger goes on with the next one.
template <class Screen>
class ScreenPollingTrigger : public Veltrane::BaseTutorialComponent, public Veltrane::IUpdateableTutorialComponent {
 public:
  void Start() final { Update(0); }
  void Update(float) final {
    _screen = Veltrane::UIScreenManagerExtension::FindStacked<Screen>();
    _completed = _screen && IsStableForTutorial(_screen->Host()) && IsMet(*_screen);
  }
  bool Completed() const final { return _completed && _screen && StaysInFront(_screen->Host()); }

 private:
  virtual bool IsMet(Screen& screen) const = 0;
  Engine::Ref<Screen> _screen;
};

}  // namespace Zelkin

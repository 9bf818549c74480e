#pragma once

#include <vector>

#include "framework/ui/screens/ui_screen.h"

namespace Veltrane {

class ICanvasExtruder;
class IUIScreenManagerHistory;
class IUIScreenManagerValidation;

/// What callers ask of the stack. Nothing happens inside the call: each action queues operations, which run one every
/// two frames, and not while the screen in front is still moving. A null template throws std::invalid_argument.
class IUIScreenManagerActions {
 public:
  virtual ~IUIScreenManagerActions() = default;
  /// Copies a template onto the stack without showing it. The current screen stops taking input at once.
  virtual void Push(const UIScreen* screen, ScreenCreatedCallback onCreated = {}) = 0;
  /// Removes the top without its animation.
  virtual void Pop() = 0;
  virtual void PopAll() = 0;
  virtual void ShowTop(bool skipAnim = false) = 0;
  /// Null means the top.
  virtual void Show(UIScreen* screen, bool skipAnim = false) = 0;
  virtual void PushAndShow(const UIScreen* screen, bool skipAnim = false, ScreenCreatedCallback onCreated = {}) = 0;
  /// With `pop` the screen also leaves the stack and is destroyed.
  virtual void Hide(UIScreen* screen, bool skipAnim, bool pop) = 0;
  virtual void HideTop(bool skipAnim, bool pop) = 0;
  virtual void HideAll(bool skipAnim, bool pop) = 0;
  virtual void HideAllExceptTop(bool skipAnim, bool pop) = 0;
  virtual void ShowTopHideAll(bool skipShowAnim, bool skipHideAnim) = 0;
  virtual void PushAndShowHideAll(const UIScreen* screen, bool skipShowAnim, bool skipHideAnim,
                                  ScreenCreatedCallback onCreated = {}) = 0;
  /// Takes the place of the top.
  virtual void Replace(const UIScreen* screen, bool skipShowAnim, bool skipHideAnim,
                       ScreenCreatedCallback onCreated = {}) = 0;
};

/// The life of all screens of a manager.
class IUIScreenEvents {
 public:
  virtual ~IUIScreenEvents() = default;
  Engine::Event<UIScreen&> CreatedScreen, ShowScreen, ShownScreen, HideScreen, HiddenScreen, RemovedScreen;

  // Called by the screens
  virtual void ScreenCreated(UIScreen& screen) = 0;
  virtual void ScreenShow(UIScreen& screen) = 0;
  virtual void ScreenShown(UIScreen& screen) = 0;
  virtual void ScreenHide(UIScreen& screen) = 0;
  virtual void ScreenHidden(UIScreen& screen) = 0;
  virtual void ScreenRemove(UIScreen& screen) = 0;
};

class IUIScreenManagerHelpers {
 public:
  virtual ~IUIScreenManagerHelpers() = default;
  virtual void ClearScreenOperations() = 0;
  /// Runs after everything that is queued now.
  virtual void PushScreenOperation(Engine::Action operation) = 0;
  /// Between these two the queue waits, unless the current screen takes input.
  virtual void PushScreenAsyncOperation() = 0;
  virtual void PopScreenAsyncOperation() = 0;
};

/// The stack of open screens and popups. UIScreenManagerHandler finds it, UIScreenManagerExtension searches it.
///
///   UIScreenManagerHandler::ResolveUIScreenManager()->PushAndShow(UIScreen::Load("Screens/Prize"), false,
///       [coins](UIScreen& screen) { screen.Host().Need<PrizePopup>().Init(coins); });
class IUIScreenManager : public IUIScreenManagerActions, public IUIScreenEvents, public IUIScreenManagerHelpers {
 public:
  /// The visible screen nearest the top, or null.
  virtual UIScreen* CurrentScreen() const = 0;
  virtual UIScreen* TopScreen() const = 0;
  /// From the top down.
  virtual std::vector<UIScreen*> ScreenStack() const = 0;
  /// Open screens beside the stack, such as the top bar. They are pushed, shown and hidden like the others.
  virtual std::vector<UIScreen*> FloatingScreens() const = 0;
  /// By its index in ScreenStack; null beyond the bottom.
  virtual UIScreen* GetScreenFromStack(int index) const = 0;
  virtual int StackSize() const = 0;
  virtual int ScreenOperationsSize() const = 0;
  virtual bool HasPendingAsyncOperations() const = 0;
  virtual bool AnyScreenTransitioning() const = 0;
  virtual bool AnyScreenActiveAndEnabled() const = 0;

  /// Nothing is opening or closing, nor about to. What the player asks for meanwhile is best ignored: it would end up
  /// between or under other screens.
  bool IsAtRest() const { return !UpdatingStack() && !AnyScreenTransitioning() && !HasPendingAsyncOperations(); }
  bool StackIsEmpty() const { return StackSize() == 0; }
  bool UpdatingStack() const { return ScreenOperationsSize() > 0; }
  bool HasCurrentScreen() const { return CurrentScreen() != nullptr; }
  bool HasTopScreen() const { return TopScreen() != nullptr; }
  bool ShowingTop() const { return HasTopScreen() && TopScreen()->IsActiveAndEnabled(); }
  bool CanShowTop() const { return HasTopScreen() && !ShowingTop(); }
};

/// One in a scene. When it wakes it moves under the persistent canvas and replaces the manager of the scene before.
class UIScreenManager final : public Engine::UiComponent, public IUIScreenManager {
 public:
  static void Describe(Engine::TypeBuilder<UIScreenManager>& type) { type.Base<Engine::UiComponent>(); }
  static constexpr const char* LogTag = "UIScreenManager";

  /// Screens are put on this layer when they are shown.
  int DefaultUiLayer = 5;
  /// One tick of the manager's routines.
  Engine::Routine::Wait Wait = Engine::Routine::EndOfFrame{};

  UIScreen* CurrentScreen() const override { return _currentScreen.Get(); }
  UIScreen* TopScreen() const override;
  std::vector<UIScreen*> ScreenStack() const override;
  std::vector<UIScreen*> FloatingScreens() const override;
  UIScreen* GetScreenFromStack(int index) const override;
  int StackSize() const override { return static_cast<int>(_screenStack.size()); }
  int ScreenOperationsSize() const override { return static_cast<int>(_screenOperations.size()); }
  bool HasPendingAsyncOperations() const override { return _pendingAsyncOperations > 0; }
  bool AnyScreenTransitioning() const override;
  bool AnyScreenActiveAndEnabled() const override;

  void Push(const UIScreen* screen, ScreenCreatedCallback onCreated = {}) override;
  void Pop() override;
  void PopAll() override;
  void ShowTop(bool skipAnim = false) override;
  void Show(UIScreen* screen, bool skipAnim = false) override;
  void PushAndShow(const UIScreen* screen, bool skipAnim = false, ScreenCreatedCallback onCreated = {}) override;
  void Hide(UIScreen* screen, bool skipAnim, bool pop) override;
  void HideTop(bool skipAnim, bool pop) override;
  void HideAll(bool skipAnim, bool pop) override;
  void HideAllExceptTop(bool skipAnim, bool pop) override;
  void ShowTopHideAll(bool skipShowAnim, bool skipHideAnim) override;
  void PushAndShowHideAll(const UIScreen* screen, bool skipShowAnim, bool skipHideAnim,
                          ScreenCreatedCallback onCreated = {}) override;
  void Replace(const UIScreen* screen, bool skipShowAnim, bool skipHideAnim,
               ScreenCreatedCallback onCreated = {}) override;

  void ScreenCreated(UIScreen& screen) override { CreatedScreen.Raise(screen); }
  void ScreenShow(UIScreen& screen) override;
  void ScreenShown(UIScreen& screen) override { ShownScreen.Raise(screen); }
  void ScreenHide(UIScreen& screen) override { HideScreen.Raise(screen); }
  void ScreenHidden(UIScreen& screen) override;
  void ScreenRemove(UIScreen& screen) override;

  void ClearScreenOperations() override { _screenOperations.clear(); }
  void PushScreenOperation(Engine::Action operation) override;
  void PushScreenAsyncOperation() override { ++_pendingAsyncOperations; }
  void PopScreenAsyncOperation() override { --_pendingAsyncOperations; }

 protected:
  void OnAwake() override;
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override { StopAllCoroutines(); }
  void OnDestroy() override;

 private:
  /// A screen that one operation finds or makes for a later one.
  using Slot = std::shared_ptr<Engine::Ref<UIScreen>>;

  Slot QueuePush(const UIScreen* screen, ScreenCreatedCallback onCreated);
  // With a successor, only if that one has been made
  void QueueHide(const Engine::Ref<UIScreen>& screen, bool skipAnim, bool pop, const Slot& successor = {});
  void QueueHideAll(bool exceptTop, bool skipAnim, bool pop, const Slot& successor = {});

  Engine::Routine Pump();
  bool IsGateOpen() const;
  void RunNextOperation();
  void ReleaseUncoveredScreen();

  UIScreen* PushNow(const UIScreen* screen, const ScreenCreatedCallback& onCreated);
  void ShowNow(UIScreen* screen, bool skipAnim);
  static void HideNow(UIScreen* screen, bool skipAnim);
  void RemoveScreen(UIScreen* screen);
  void Unstack(UIScreen& screen);
  std::vector<Engine::Ref<UIScreen>>& ListOf(const UIScreen& screen);
  /// Refuses, with an error, what stack mode allows for the top alone.
  bool IsAllowedFor(const UIScreen& screen, const char* action) const;
  void UpdateCurrentScreen();
  Engine::Routine ExtrudeAfterTwoTicks();
  Engine::Routine ExtrudeWhenStill();

  Engine::Ref<IUIScreenManagerValidation> _validator;
  Engine::Ref<IUIScreenManagerHistory> _history;
  Engine::Ref<ICanvasExtruder> _canvasExtruder;
  bool _isStack = false;
  std::vector<Engine::Ref<UIScreen>> _screenStack;  // bottom first
  std::vector<Engine::Ref<UIScreen>> _floatingScreens;
  std::vector<Engine::Action> _screenOperations;
  Engine::Ref<UIScreen> _currentScreen;
  Engine::Ref<UIScreen> _lockedByPush;  // takes no input, since something is about to cover it
  int _pendingAsyncOperations = 0;
};

}  // namespace Veltrane

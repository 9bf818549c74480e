/*
 * Keeps a stack of screens, with floating ones beside it, and turns requests into queued
 * operations that a coroutine runs one by one. A request is validated when it is made, but the
 * work, and mostly the choice of screen, happens when its turn comes. Pump waits until the stack
 * is ready and the gate is open, then runs the front operation. Screens report back through their
 * events, from which UpdateCurrentScreen finds the topmost visible one and locks or frees the
 * screen it replaces. _screenStack runs from bottom to top, while the lists handed out start at
 * the top.
 */
#include "framework/ui/screens/ui_screen_manager.h"

#include "engine/ui/canvas/canvas.h"
#include "framework/core/services/services.h"
#include "framework/data/scene/scene_object_extension.h"
#include "framework/data/scene/ui_rect_extensions.h"
#include "framework/ui/screens/canvas_extruder.h"
#include "framework/ui/screens/ui_screen_manager_canvas.h"
#include "framework/ui/screens/ui_screen_manager_history.h"
#include "framework/ui/screens/ui_screen_manager_validation.h"

namespace Veltrane {

using Engine::Ref;
using Engine::Routine;

namespace {
void RequireTemplate(const UIScreen* screen) {
  if (!screen) throw std::invalid_argument("screen");
}

bool Contains(const std::vector<Ref<UIScreen>>& screens, const UIScreen* screen) {
  // Null is never found, even where a Ref in the list has become empty.
  return screen && std::ranges::any_of(screens, [&](auto& one) { return one.Get() == screen; });
}

/// The last one first.
std::vector<UIScreen*> Living(const std::vector<Ref<UIScreen>>& screens) {
  // A snapshot without the emptied Refs, so that PopAll can remove screens from the list while it
  // walks the result.
  std::vector<UIScreen*> living;
  living.reserve(screens.size());
  for (auto screen = screens.rbegin(); screen != screens.rend(); ++screen) {
    if (*screen) living.push_back(screen->Get());
  }
  return living;
}
}  // namespace

// ---------------------------------------------------------------- set-up

void UIScreenManager::OnAwake() {
  Engine::Destroy(Host().GetComponent<Engine::Canvas>());  // only there to preview the scene without the GUI root
  Services* services = Services::Instance();
  auto* canvas = services ? services->Resolve<UIScreenManagerCanvas>() : nullptr;
  if (!canvas) return;

  _canvasExtruder = canvas->CanvasExtruder();
  _validator = services->Resolve<IUIScreenManagerValidation>();
  _history = services->Resolve<IUIScreenManagerHistory>();
  // The mode is not passed in; the type of the bound validator tells it.
  _isStack = dynamic_cast<UIScreenManagerStackValidation*>(_validator.Get()) != nullptr;
  _history->Initialize(_screenStack, _screenOperations);

  // Has to come before SetParent: once this manager is a child of the canvas, it would be removed
  // along with the rest.
  SceneObjectExtension::RemoveChildren(canvas->Host());
  // Kept because SetParent replaces it. The old parent is destroyed after the move, since before
  // it this manager would go too.
  Engine::Transform* formerParent = Transform().Parent();
  Transform().SetParent(&canvas->Transform(), false);
  UiRectExtensions::Stretch(RectTransform());
  if (formerParent) Engine::Destroy(&formerParent->Host());
  canvas->SetCurrentScreenManager(this);
}

void UIScreenManager::OnEnable() {
  // Keeps a manager that is enabled again from running two pumps on one queue.
  StopAllCoroutines();
  StartCoroutine(Pump());
}

void UIScreenManager::OnStart() {
  for (UIScreen* screen : Host().GetComponentsInChildren<UIScreen>(true)) {
    // A screen pushed before OnStart is already in its list and stays.
    if (!Contains(ListOf(*screen), screen)) Engine::Destroy(&screen->Host());  // left in the scene by a designer
  }
}

// ---------------------------------------------------------------- queries

UIScreen* UIScreenManager::TopScreen() const {
  // std::identity tests the Ref itself, so emptied entries at the top are passed over.
  const auto top = std::find_if(_screenStack.rbegin(), _screenStack.rend(), std::identity{});
  return top == _screenStack.rend() ? nullptr : top->Get();
}

std::vector<UIScreen*> UIScreenManager::ScreenStack() const {
  return Living(_screenStack);
}

std::vector<UIScreen*> UIScreenManager::FloatingScreens() const {
  return Living(_floatingScreens);
}

UIScreen* UIScreenManager::GetScreenFromStack(int index) const {
  // Counts from the top: after pushing A, B and C, 0 gives C, 2 gives A and 3 gives null. An
  // emptied entry still takes up an index and gives null as well.
  if (index < 0) throw std::out_of_range("index");
  return index < StackSize() ? _screenStack.rbegin()[index].Get() : nullptr;
}

bool UIScreenManager::AnyScreenTransitioning() const {
  const auto isMoving = [](auto& screen) { return screen && screen->IsTransitioning(); };
  return std::ranges::any_of(_screenStack, isMoving) || std::ranges::any_of(_floatingScreens, isMoving);
}

bool UIScreenManager::AnyScreenActiveAndEnabled() const {
  return std::ranges::any_of(_screenStack, [](auto& screen) { return screen && screen->IsActiveAndEnabled(); });
}

std::vector<Ref<UIScreen>>& UIScreenManager::ListOf(const UIScreen& screen) {
  return screen.Floats() ? _floatingScreens : _screenStack;
}

bool UIScreenManager::IsAllowedFor(const UIScreen& screen, const char* action) const {
  // Checked while an operation runs, so the top meant here is the top at that moment and not the
  // one at the time of the request.
  if (!_isStack || screen.Floats() || &screen == TopScreen()) return true;
  LogE(LogTag, Engine::Format("Stack mode - only {0} is allowed", action));
  return false;
}

// ---------------------------------------------------------------- actions
// The queue is this object's own, so its operations may capture `this`.

void UIScreenManager::Push(const UIScreen* screen, ScreenCreatedCallback onCreated) {
  _validator->ValidateAction(UIAction::Push);
  QueuePush(screen, std::move(onCreated));
}

void UIScreenManager::Pop() {
  _validator->ValidateAction(UIAction::Pop);
  // The top is looked up when the operation runs, so two Pops in a row remove two different
  // screens.
  PushScreenOperation([this] {
    if (!HasTopScreen()) LogW(LogTag, "No TopScreen to Pop.");
    RemoveScreen(TopScreen());
  });
}

void UIScreenManager::PopAll() {
  _validator->ValidateAction(UIAction::PopAll);
  PushScreenOperation([this] {
    if (StackIsEmpty()) {
      LogW(LogTag, "No Screens to Pop.");
      return;
    }
    // Goes from the top down, so that in stack mode each screen is the top one when IsAllowedFor
    // checks it.
    for (UIScreen* screen : ScreenStack()) RemoveScreen(screen);
    _history->Clear();
  });
}

void UIScreenManager::ShowTop(bool skipAnim) {
  _validator->ValidateAction(UIAction::ShowTop);
  PushScreenOperation([this, skipAnim] { ShowNow(TopScreen(), skipAnim); });
}

void UIScreenManager::Show(UIScreen* screen, bool skipAnim) {
  _validator->ValidateAction(UIAction::Show);
  // Whether the top is meant is settled now. A given screen that is destroyed while it waits also
  // leaves a null Ref, and must then show nothing rather than the top.
  PushScreenOperation([this, isTop = !screen, screen = Ref(screen), skipAnim] {
    ShowNow(isTop ? TopScreen() : screen.Get(), skipAnim);
  });
}

void UIScreenManager::PushAndShow(const UIScreen* screen, bool skipAnim, ScreenCreatedCallback onCreated) {
  _validator->ValidateAction(UIAction::PushAndShow);
  const Slot copy = QueuePush(screen, std::move(onCreated));
  // The slot is filled by the push queued just before. If that push failed, the slot is empty and
  // the top screen is shown instead.
  PushScreenOperation([this, copy, skipAnim] { ShowNow(*copy ? copy->Get() : TopScreen(), skipAnim); });
}

void UIScreenManager::Hide(UIScreen* screen, bool skipAnim, bool pop) {
  _validator->ValidateAction(UIAction::Hide);
  QueueHide(screen, skipAnim, pop);
}

void UIScreenManager::HideTop(bool skipAnim, bool pop) {
  _validator->ValidateAction(UIAction::HideTop);
  // Carries the screen found by the first operation to the second, so that the one removed is the
  // one hidden, even if the top has changed in between.
  const Slot top = std::make_shared<Ref<UIScreen>>();
  PushScreenOperation([this, top, skipAnim] {
    *top = TopScreen();
    if (!*top) LogW(LogTag, "No TopScreen to Hide.");
    HideNow(top->Get(), skipAnim);
  });
  if (pop) PushScreenOperation([this, top] { RemoveScreen(top->Get()); });
}

void UIScreenManager::HideAll(bool skipAnim, bool pop) {
  _validator->ValidateAction(UIAction::HideAll);
  QueueHideAll(false, skipAnim, pop);
}

void UIScreenManager::HideAllExceptTop(bool skipAnim, bool pop) {
  _validator->ValidateAction(UIAction::HideAllExceptTop);
  QueueHideAll(true, skipAnim, pop);
}

void UIScreenManager::ShowTopHideAll(bool skipShowAnim, bool skipHideAnim) {
  _validator->ValidateAction(UIAction::ShowTopHideAll);
  ShowTop(skipShowAnim);
  HideAllExceptTop(skipHideAnim, false);
}

void UIScreenManager::PushAndShowHideAll(const UIScreen* screen, bool skipShowAnim, bool skipHideAnim,
                                         ScreenCreatedCallback onCreated) {
  _validator->ValidateAction(UIAction::PushAndShowHideAll);
  RequireTemplate(screen);  // before anything is hidden for it
  const Slot copy = std::make_shared<Ref<UIScreen>>();
  // With A and B on the stack, the queue becomes hide-all, push, show; running hide-all then
  // appends hide B and hide A behind them. The old screens therefore leave after the new one has
  // begun to show, and stay if the slot is empty by then.
  QueueHideAll(false, skipHideAnim, false, copy);
  PushAndShow(screen, skipShowAnim, [copy, onCreated](UIScreen& created) {
    *copy = &created;
    onCreated(created);
  });
}

void UIScreenManager::Replace(const UIScreen* screen, bool skipShowAnim, bool skipHideAnim,
                              ScreenCreatedCallback onCreated) {
  _validator->ValidateAction(UIAction::Replace);
  RequireTemplate(screen);
  // Queued ahead of the push, because in stack mode the old screen can be removed only while it is
  // still the top.
  HideTop(skipHideAnim, true);
  PushAndShow(screen, skipShowAnim, std::move(onCreated));
}

void UIScreenManager::PushScreenOperation(Engine::Action operation) {
  _screenOperations.push_back(std::move(operation));
}

UIScreenManager::Slot UIScreenManager::QueuePush(const UIScreen* screen, ScreenCreatedCallback onCreated) {
  RequireTemplate(screen);
  if (_currentScreen && !screen->Floats()) {
    // Done at the request and not when the push runs, so that the current screen takes no more
    // input while the push waits in the queue.
    _currentScreen->OnPushScreen(screen->AllowPreviousScreenInteractions());
    if (!screen->AllowPreviousScreenInteractions()) _lockedByPush = _currentScreen;
  }
  if (!screen->Floats()) _history->Push();
  Slot copy = std::make_shared<Ref<UIScreen>>();
  PushScreenOperation([this, copy, screen = Ref(screen), onCreated] { *copy = PushNow(screen.Get(), onCreated); });
  return copy;
}

void UIScreenManager::QueueHide(const Ref<UIScreen>& screen, bool skipAnim, bool pop, const Slot& successor) {
  PushScreenOperation([screen, skipAnim, successor] {
    // No slot means hide in any case; an empty slot means the screen that should take over never
    // came, so this one stays.
    if (!successor || *successor) HideNow(screen.Get(), skipAnim);
  });
  if (pop) PushScreenOperation([this, screen] { RemoveScreen(screen.Get()); });
}

void UIScreenManager::QueueHideAll(bool exceptTop, bool skipAnim, bool pop, const Slot& successor) {
  // Runs as an operation that queues further ones: the screens are those on the stack at that
  // moment, and their hides go behind everything already waiting.
  PushScreenOperation([this, exceptTop, skipAnim, pop, successor] {
    std::vector<UIScreen*> screens = ScreenStack();
    if (exceptTop) std::erase(screens, TopScreen());
    if (screens.empty()) LogW(LogTag, "No Screens to Hide.");
    for (UIScreen* screen : screens) QueueHide(screen, skipAnim, pop, successor);
  });
}

// ---------------------------------------------------------------- the pump

Routine UIScreenManager::Pump() {
  const Routine::Wait tick = Wait;
  for (bool isReady = false;;) {
    // Becoming ready and running an operation fall in different ticks, so at most one operation
    // runs in two ticks. While the gate is closed isReady stays true, and just the gate is tried
    // again.
    if (!isReady) {
      isReady = UpdatingStack();
      if (!isReady) ReleaseUncoveredScreen();
    } else if (IsGateOpen()) {
      RunNextOperation();
      isReady = false;
    }
    co_yield tick;
  }
}

bool UIScreenManager::IsGateOpen() const {
  // A current screen that takes input opens the gate even while another one still moves or
  // asynchronous work is pending.
  if (_currentScreen && _currentScreen->InteractionsEnabled()) return true;
  return !AnyScreenTransitioning() && !HasPendingAsyncOperations();
}

void UIScreenManager::RunNextOperation() {
  if (_screenOperations.empty()) return;
  // A copy, because the operation may add to the queue or clear it, which could move or destroy
  // the function while it runs.
  const Engine::Action operation = _screenOperations.front();
  try {
    operation();
    if (_isStack) UpdateCurrentScreen();  // the history switches screens on and off without telling
  } catch (...) {
    // A failing operation is logged and then leaves the queue like the others, so it does not
    // block those behind it.
    LogX(std::current_exception(), this);
  }
  // It counts as queued while it runs, and may have cleared the queue.
  if (!_screenOperations.empty() && _screenOperations.front() == operation) {
    _screenOperations.erase(_screenOperations.begin());
  }
}

/// After a push that failed, was cancelled, or was popped unseen, nothing would ever uncover the screen beneath.
void UIScreenManager::ReleaseUncoveredScreen() {
  UIScreen* locked = _lockedByPush.Get();
  // While another screen lies on top the mark is kept for a later tick.
  if (!locked || locked != TopScreen()) return;
  // A screen in its entrance is left alone, since the end of that enables it.
  if (locked == CurrentScreen() && !locked->IsTransitioning()) locked->SetInteractionsEnabled(true);
  _lockedByPush = nullptr;
}

// ---------------------------------------------------------------- operations

UIScreen* UIScreenManager::PushNow(const UIScreen* screen, const ScreenCreatedCallback& onCreated) {
  // Checked a second time, as the template may have gone while the push waited.
  RequireTemplate(screen);
  UIScreen& copy = Engine::Instantiate(*screen, &Transform());
  try {
    // During this call, and so in onCreated, the copy is in neither list. If it throws, nothing
    // else would clean the copy up, so it is destroyed here.
    copy.Initialize(*this, onCreated);
  } catch (...) {
    Engine::Destroy(&copy.Host());
    throw;
  }
  ListOf(copy).emplace_back(&copy);
  return &copy;
}

void UIScreenManager::ShowNow(UIScreen* screen, bool skipAnim) {
  // A screen that is already visible is left as it is, without a new entrance or a change of
  // order.
  if (!screen || !IsAllowedFor(*screen, "showing top") || screen->IsActiveAndEnabled()) return;
  screen->SkipAnimationIn = skipAnim;
  screen->Activate();
  if (_canvasExtruder && _canvasExtruder->Enabled) {
    // One pass comes soon, so the new screen gets its depth early; the other repeats it once no
    // screen moves.
    StartCoroutine(ExtrudeAfterTwoTicks());
    StartCoroutine(ExtrudeWhenStill());
  }
}

void UIScreenManager::OnDestroy() {
  // Unless another scene's manager has taken over, the game restarts or ends: whoever waits for a screen to go would miss
  // the data that has gone already.
  const auto* canvas = Host().GetComponentInParent<UIScreenManagerCanvas>();
  const bool isReplaced = canvas && canvas->UIScreenManager() != this;
  for (auto* screens : {&_screenStack, &_floatingScreens}) {
    // std::exchange empties the member list first, so a Remove raised later by a dying screen
    // finds it unlisted and ScreenRemove does nothing.
    for (const Ref<UIScreen>& screen : std::exchange(*screens, {})) {
      if (screen && !isReplaced) screen->Remove.Clear();
    }
  }
}

void UIScreenManager::HideNow(UIScreen* screen, bool skipAnim) {
  if (!screen || !screen->IsActiveAndEnabled()) return;
  screen->SkipAnimationOut = skipAnim;
  screen->Deactivate();
}

void UIScreenManager::RemoveScreen(UIScreen* screen) {
  // Null, or a screen that has already left its list, is passed over silently; an earlier
  // operation may have removed it.
  if (screen && Contains(ListOf(*screen), screen) && IsAllowedFor(*screen, "removing top screen")) Unstack(*screen);
}

void UIScreenManager::Unstack(UIScreen& screen) {
  // Has to come before the erase, after which TopScreen() could no longer be this screen and Pop
  // would never be chosen.
  if (_history) &screen == TopScreen() ? _history->Pop() : _history->Forget(screen);
  // Off the list before it is destroyed: OnDestroy raises Remove, which leads back to
  // ScreenRemove, and a screen still listed there would be unstacked twice.
  std::erase(ListOf(screen), Ref(&screen));
  Engine::Destroy(&screen.Host());
  UpdateCurrentScreen();
  RemovedScreen.Raise(screen);
}

void UIScreenManager::ScreenShow(UIScreen& screen) {
  // Show comes as the entrance begins, so the screen beneath is covered at once; Hidden comes
  // after the exit, so it is uncovered only then.
  UpdateCurrentScreen();
  ShowScreen.Raise(screen);
}

void UIScreenManager::ScreenHidden(UIScreen& screen) {
  UpdateCurrentScreen();
  HiddenScreen.Raise(screen);
}

void UIScreenManager::ScreenRemove(UIScreen& screen) {
  // True for a screen destroyed by something other than Unstack, which still has to leave the
  // stack and the history.
  if (Contains(ListOf(screen), &screen)) Unstack(screen);
}

void UIScreenManager::UpdateCurrentScreen() {
  const auto visible = std::find_if(_screenStack.rbegin(), _screenStack.rend(),
                                    [](const Ref<UIScreen>& screen) { return screen && screen->IsActiveAndEnabled(); });
  UIScreen* previous = _currentScreen.Get();
  UIScreen* current = visible == _screenStack.rend() ? nullptr : visible->Get();
  _currentScreen = current;
  if (!current || current == previous) return;
  if (!current->IsTransitioning()) current->SetInteractionsEnabled(true);  // restored by the history
  if (!previous) return;
  // Activate makes a screen the last sibling, so a lower index means the previous screen lay
  // above. With A at 0 and B at 1, hiding B makes A current and uncovers it, as 0 < 1; showing B
  // over A takes the other branch, where A is locked unless B allows input below.
  if (current->Transform().SiblingIndex() < previous->Transform().SiblingIndex()) {
    // OnUncovered settles its input, so ReleaseUncoveredScreen has nothing left to do for it.
    if (_lockedByPush == current) _lockedByPush = nullptr;
    current->OnUncovered();
  } else {
    // It may have become interactable again since the push was asked for.
    previous->OnPushScreen(current->AllowPreviousScreenInteractions());
    previous->OnCovered();
  }
}

Routine UIScreenManager::ExtrudeAfterTwoTicks() {
  co_yield Wait;
  co_yield Wait;
  _canvasExtruder->ExtrudeCanvasUIScreens(Host());
}

// Makes its pass without waiting when nothing moves, as after an entrance that ended inside
// Activate.
Routine UIScreenManager::ExtrudeWhenStill() {
  while (AnyScreenTransitioning()) co_yield Wait;
  _canvasExtruder->ExtrudeCanvasUIScreens(Host());
}

}  // namespace Veltrane

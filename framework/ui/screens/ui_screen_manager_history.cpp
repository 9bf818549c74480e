/*
 * Keeps a pile of snapshots, one per push, each listing the stack bottom first with who was
 * visible; a pop takes the newest back.
 */
#include "framework/ui/screens/ui_screen_manager_history.h"

namespace Veltrane {

void UIScreenManagerStackHistory::Initialize(const Screens& screenStack, Operations& screenOperations) {
  _screenStack = &screenStack;
  _screenOperations = &screenOperations;
  Clear();
}

void UIScreenManagerStackHistory::Push() {
  _screenOperations->push_back(Engine::Tied(this, [this] { Save(); }));
}

void UIScreenManagerStackHistory::Pop() {
  _screenOperations->push_back(Engine::Tied(this, [this] { Restore(); }));
}

// With A, B and C pushed in turn, the snapshots are [], [A] and [A, B]. Forgetting B drops [A, B],
// so removing C restores [A].
void UIScreenManagerStackHistory::Forget(const UIScreen& screen) {
  // The next screen above took its snapshot while this one was the top; now it inherits this one's own
  std::erase_if(_history, [&](const auto& snapshot) { return !snapshot.empty() && snapshot.back().Screen == &screen; });
}

void UIScreenManagerStackHistory::Save() {
  std::vector<UIScreenState>& snapshot = _history.emplace_back();
  for (const auto& screen : *_screenStack) {
    // A screen that is on its way out is still active, yet counts as hidden.
    snapshot.push_back({screen, screen->Host().IsActiveSelf() && !screen->IsTransitioningOut()});
  }
}

void UIScreenManagerStackHistory::Restore() {
  if (_history.empty()) return;
  const std::vector<UIScreenState> snapshot = std::move(_history.back());
  _history.pop_back();
  for (const auto& [screen, active] : snapshot) {
    // Screens destroyed or unstacked since the snapshot are passed over.
    if (!screen || std::ranges::find(*_screenStack, screen) == _screenStack->end()) continue;
    screen->Host().SetActive(active);
  }
}

}  // namespace Veltrane

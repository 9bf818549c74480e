#pragma once

#include <vector>

#include "framework/ui/screens/ui_screen.h"

namespace Veltrane {

/// Remembers which screens were visible at each push, and brings that back when the top is removed.
class IUIScreenManagerHistory {
 public:
  using Screens = std::vector<Engine::Ref<UIScreen>>;
  using Operations = std::vector<Engine::Action>;

  virtual ~IUIScreenManagerHistory() = default;
  /// The manager's own stack and queue; they are shared, not copied.
  virtual void Initialize(const Screens& screenStack, Operations& screenOperations) = 0;
  virtual void Push() = 0;
  virtual void Pop() = 0;
  /// A screen below the top is gone: what it hid comes back when the next one above it is removed.
  virtual void Forget(const UIScreen& screen) = 0;
  virtual void Clear() = 0;
};

class UIScreenManagerEmptyHistory final : public Engine::Object, public IUIScreenManagerHistory {
 public:
  void Initialize(const Screens&, Operations&) override {}
  void Push() override {}
  void Pop() override {}
  void Forget(const UIScreen&) override {}
  void Clear() override {}
};

struct UIScreenState {
  Engine::Ref<UIScreen> Screen;
  bool Active = false;
};

/// Saves and restores as queued operations, in line with every other change of the stack.
class UIScreenManagerStackHistory final : public Engine::Object, public IUIScreenManagerHistory {
 public:
  void Initialize(const Screens& screenStack, Operations& screenOperations) override;
  void Push() override;
  void Pop() override;
  void Forget(const UIScreen& screen) override;
  void Clear() override { _history.clear(); }

 private:
  void Save();
  void Restore();

  std::vector<std::vector<UIScreenState>> _history;  // the newest last
  const Screens* _screenStack = nullptr;
  Operations* _screenOperations = nullptr;
};

}  // namespace Veltrane

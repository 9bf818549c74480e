#pragma once

#include <functional>

#include "game/board/context/ordered_list.h"

namespace Zelkin {

enum class OnBaseBoardStartInitManagerOrder { FIRSTS, GROWING_LAYOUT, PYRAMID, WHACK_A_MOLE, LEVEL_COMPLETE_VALIDATOR };
enum class OnBaseBoardInitializedManagerOrder {
  GIANT,
  ANIMATION,
  WORD_CHECKER,
  BLOCKED_TILE_MANAGER,
  GROWING_LAYOUT,
  PYRAMID,
  WHACK_A_MOLE,
  LEVEL_COMPLETE_VALIDATOR,
  END
};

/// A stage that runs before a level is laid out.
class OnBaseBoardStartInitManager {
 public:
  explicit OnBaseBoardStartInitManager(OnBaseBoardStartInitManagerOrder order) : _order(order) {}
  virtual ~OnBaseBoardStartInitManager() = default;
  OnBaseBoardStartInitManagerOrder Order() const { return _order; }
  virtual void OnStartInit() = 0;

 private:
  OnBaseBoardStartInitManagerOrder _order;
};

/// A stage that runs once a level is laid out and restored.
class OnBaseBoardInitializedManager {
 public:
  explicit OnBaseBoardInitializedManager(OnBaseBoardInitializedManagerOrder order) : _order(order) {}
  virtual ~OnBaseBoardInitializedManager() = default;
  OnBaseBoardInitializedManagerOrder Order() const { return _order; }
  virtual void OnInitialized() = 0;

 private:
  OnBaseBoardInitializedManagerOrder _order;
};

/// Lets the parts of a board prepare themselves around each level's set-up. Whoever frees a stage removes it first.
class BaseBoardInitializationManager {
 public:
  void RegisterOnStartInitManager(OnBaseBoardStartInitManager& stage) { _baseBoardStartInitManagers.Add(stage); }
  void RemoveOnStartInitManager(OnBaseBoardStartInitManager& stage) { _baseBoardStartInitManagers.Remove(stage); }
  void RegisterOnInitializedManager(OnBaseBoardInitializedManager& stage) { _onInitializedManagers.Add(stage); }
  void RemoveOnInitializedManager(OnBaseBoardInitializedManager& stage) { _onInitializedManagers.Remove(stage); }

  void Initialize(const std::function<void()>& action) const {
    for (OnBaseBoardStartInitManager* stage : _baseBoardStartInitManagers) stage->OnStartInit();
    action();
    for (OnBaseBoardInitializedManager* stage : _onInitializedManagers) stage->OnInitialized();
  }

 private:
  OrderedList<OnBaseBoardStartInitManager> _baseBoardStartInitManagers;
  OrderedList<OnBaseBoardInitializedManager> _onInitializedManagers;
};

}  // namespace Zelkin

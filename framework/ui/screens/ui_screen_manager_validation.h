#pragma once

#include "engine/object/object.h"

namespace Veltrane {

enum class UIAction {
  Push,
  Pop,
  PopAll,
  ShowTop,
  Show,
  PushAndShow,
  Hide,
  HideTop,
  HideAll,
  HideAllExceptTop,
  ShowTopHideAll,
  PushAndShowHideAll,
  Replace
};

/// Judges an action before it is queued; it rejects by throwing.
class IUIScreenManagerValidation {
 public:
  virtual ~IUIScreenManagerValidation() = default;
  virtual void ValidateAction(UIAction action) const = 0;
};

class UIScreenManagerNormalValidation final : public Engine::Object, public IUIScreenManagerValidation {
 public:
  void ValidateAction(UIAction) const override {}
};

/// Accepts only what keeps the stack last in, first out.
class UIScreenManagerStackValidation final : public Engine::Object, public IUIScreenManagerValidation {
 public:
  void ValidateAction(UIAction action) const override;
};

}  // namespace Veltrane

#pragma once

#include "framework/ui/screens/ui_screen.h"

namespace Veltrane {

/// One action on the stack, for a button to run without code.
class BaseUIScreenAction : public Engine::Component {
 public:
  enum class Action {
    None,
    Push,
    Pop,
    PopAll,
    ShowTop,
    PushAndShow,
    HideSelf,
    HideTop,
    HideAll,
    HideAllExceptTop,
    Replace,
    // These three do nothing
    PushAddressable,
    PushAndShowAddressable,
    ReplaceAddressable
  };

  static void Describe(Engine::TypeBuilder<BaseUIScreenAction>& type);

  void Run();
  /// The template that is pushed.
  virtual const Veltrane::UIScreen* UIScreen() const = 0;

  // Which settings the action reads, for authoring tools
  bool UsesUIScreen() const;
  bool UsesSkipShowAnim() const;
  bool UsesSkipHideAnim() const;
  bool UsesPopWhenHide() const;
  bool UsesHideAllBeforeAction() const;

 private:
  bool IsOneOf(std::initializer_list<Action> actions) const;

  Action _action = Action::None;
  bool _skipShowAnim = false, _skipHideAnim = false, _popWhenHide = false, _hideAllBeforeAction = false;
};
void Describe(Engine::EnumBuilder<BaseUIScreenAction::Action>& values);

///   "UIScreenAction": { "action": "PushAndShow", "screen": "screens/settings" }, "Button": { "click": "@UIScreenAction.Run" }
class UIScreenAction final : public BaseUIScreenAction {
 public:
  static void Describe(Engine::TypeBuilder<UIScreenAction>& type);
  const Veltrane::UIScreen* UIScreen() const override { return _uiScreen.Get(); }

 private:
  Engine::Ref<Veltrane::UIScreen> _uiScreen;
};

}  // namespace Veltrane

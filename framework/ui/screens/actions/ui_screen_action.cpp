#include "framework/ui/screens/actions/ui_screen_action.h"

#include "framework/ui/screens/ui_screen_manager_handler.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<BaseUIScreenAction::Action>& values) {
  using enum BaseUIScreenAction::Action;
  values.Values<None, Push, Pop, PopAll, ShowTop, PushAndShow, HideSelf, HideTop, HideAll, HideAllExceptTop, Replace,
                PushAddressable, PushAndShowAddressable, ReplaceAddressable>();
}

void BaseUIScreenAction::Describe(Engine::TypeBuilder<BaseUIScreenAction>& type) {
  type.Base<Engine::Component>()
      .Field("action", &BaseUIScreenAction::_action)
      .Field("skipShowAnim", &BaseUIScreenAction::_skipShowAnim)
      .Field("skipHideAnim", &BaseUIScreenAction::_skipHideAnim)
      .Field("popWhenHide", &BaseUIScreenAction::_popWhenHide)
      .Field("hideAllBeforeAction", &BaseUIScreenAction::_hideAllBeforeAction)
      .Operation("Run", &BaseUIScreenAction::Run);
}

void BaseUIScreenAction::Run() {
  IUIScreenManager& manager = *UIScreenManagerHandler::ResolveUIScreenManager();
  switch (_action) {
    case Action::Push:
      return manager.Push(UIScreen());
    case Action::Pop:
      return manager.Pop();
    case Action::PopAll:
      return manager.PopAll();
    case Action::ShowTop:
      if (_hideAllBeforeAction) return manager.ShowTopHideAll(_skipShowAnim, _skipHideAnim);
      return manager.ShowTop(_skipShowAnim);
    case Action::PushAndShow:
      if (_hideAllBeforeAction) return manager.PushAndShowHideAll(UIScreen(), _skipShowAnim, _skipHideAnim);
      return manager.PushAndShow(UIScreen(), _skipShowAnim);
    case Action::HideSelf:
      return manager.Hide(Host().GetComponentInParent<Veltrane::UIScreen>(), _skipHideAnim, _popWhenHide);
    case Action::HideTop:
      return manager.HideTop(_skipHideAnim, _popWhenHide);
    case Action::HideAll:
      return manager.HideAll(_skipHideAnim, _popWhenHide);
    case Action::HideAllExceptTop:
      return manager.HideAllExceptTop(_skipHideAnim, _popWhenHide);
    case Action::Replace:
      return manager.Replace(UIScreen(), _skipShowAnim, _skipHideAnim);
    default:
      return;
  }
}

bool BaseUIScreenAction::IsOneOf(std::initializer_list<Action> actions) const {
  return std::ranges::find(actions, _action) != actions.end();
}

bool BaseUIScreenAction::UsesUIScreen() const {
  return IsOneOf({Action::Push, Action::PushAndShow, Action::Replace});
}

bool BaseUIScreenAction::UsesSkipShowAnim() const {
  return UsesHideAllBeforeAction() || IsOneOf({Action::Replace, Action::ReplaceAddressable});
}

bool BaseUIScreenAction::UsesSkipHideAnim() const {
  return UsesSkipShowAnim() || UsesPopWhenHide();
}

bool BaseUIScreenAction::UsesPopWhenHide() const {
  return IsOneOf({Action::HideSelf, Action::HideTop, Action::HideAll, Action::HideAllExceptTop});
}

bool BaseUIScreenAction::UsesHideAllBeforeAction() const {
  return IsOneOf({Action::ShowTop, Action::PushAndShow, Action::PushAndShowAddressable});
}

void UIScreenAction::Describe(Engine::TypeBuilder<UIScreenAction>& type) {
  type.Base<BaseUIScreenAction>().Field("screen", &UIScreenAction::_uiScreen);
}

}  // namespace Veltrane

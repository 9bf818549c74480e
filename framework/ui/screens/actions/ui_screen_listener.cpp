#include "framework/ui/screens/actions/ui_screen_listener.h"

#include "framework/ui/screens/ui_screen_manager.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<ScreenListenableActions>& values) {
  using enum ScreenListenableActions;
  values.Values<Create, Show, Shown, Hide, Hidden, Remove>();
}

void UIScreenListener::Describe(Engine::TypeBuilder<UIScreenListener>& type) {
  type.Base<Engine::Component>()
      .Field("listenAnyScreen", &UIScreenListener::_listenAnyScreen)
      .Field("event", &UIScreenListener::_eventToListen)
      .Field("screenNames", &UIScreenListener::_screenNamesToListen)
      .Field("onScreenEvent", &UIScreenListener::OnScreenEvent);
}

void UIScreenListener::OnStart() {
  auto* manager = Host().GetComponentInParent<UIScreenManager>();
  if (!manager) {
    LogE("UIScreenListener must be child of a UIScreenManager.", this);
    return;
  }
  const std::array events{&manager->CreatedScreen, &manager->ShowScreen,   &manager->ShownScreen,
                          &manager->HideScreen,    &manager->HiddenScreen, &manager->RemovedScreen};
  *events.at(static_cast<std::size_t>(_eventToListen)) += Engine::Method<&UIScreenListener::OnScreen>(this);
}

void UIScreenListener::OnScreen(UIScreen& screen) {
  const auto names = [&](const std::string& prefix) { return screen.Host().Name.starts_with(prefix); };
  if (_listenAnyScreen || std::ranges::any_of(_screenNamesToListen, names)) OnScreenEvent.Raise();
}

}  // namespace Veltrane

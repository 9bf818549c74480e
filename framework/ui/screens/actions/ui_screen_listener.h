#pragma once

#include <string>
#include <vector>

#include "engine/scene/designer_event.h"
#include "framework/ui/screens/ui_screen.h"

namespace Veltrane {

enum class ScreenListenableActions { Create, Show, Shown, Hide, Hidden, Remove };
void Describe(Engine::EnumBuilder<ScreenListenableActions>& values);

/// Reacts to a step in the life of screens, from its own first frame on. It lies somewhere below the manager.
///
///   "UIScreenListener": { "event": "Shown", "screenNames": ["home"], "onScreenEvent": "@/Bar.Refresh" }
class UIScreenListener final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<UIScreenListener>& type);

  Engine::DesignerEvent<> OnScreenEvent;

 protected:
  void OnStart() override;

 private:
  void OnScreen(UIScreen& screen);

  bool _listenAnyScreen = false;
  ScreenListenableActions _eventToListen = ScreenListenableActions::Create;
  std::vector<std::string> _screenNamesToListen;  // prefixes: a copy is named after its template
};

}  // namespace Veltrane

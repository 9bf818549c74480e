#pragma once

#include "engine/object/event.h"
#include "engine/scene/scene_object.h"

namespace Veltrane {

/// Marks a button that is for developers only. This build has no admin panel, so it hides its object.
class AdminPanelButton final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<AdminPanelButton>& type) { type.Base<Component>(); }

 private:
  void OnStart() override { Host().SetActive(false); }
};

class AdminPanelButtonSettings {
 public:
  struct ButtonOptions {
    bool Visible = true;
  };

  ButtonOptions Options() const { return _options; }
  /// Notifies also when nothing changed.
  void SetOptions(ButtonOptions options) {
    _options = options;
    SettingsChanged.Raise(options);
  }
  Engine::Event<ButtonOptions> SettingsChanged;

 private:
  ButtonOptions _options;
};

}  // namespace Veltrane

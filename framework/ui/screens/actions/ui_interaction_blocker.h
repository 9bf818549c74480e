#pragma once

#include "engine/scene/scene_object.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

class UIScreenManagerCanvas;

/// An object above all screens that catches every touch. "Enabled" means that it is up.
class IUIInteractionBlocker {
 public:
  virtual ~IUIInteractionBlocker() = default;
  virtual bool InteractionEnabled() const = 0;
  virtual void SetInteractionEnabled(bool value) = 0;
  /// Sets the value now and its opposite so many real seconds later, whatever happens in between.
  virtual void SetEnabledFor(bool value, float duration) = 0;
};

class UIInteractionBlocker final : public Engine::Object, public IUIInteractionBlocker {
 public:
  static void Describe(Engine::TypeBuilder<UIInteractionBlocker>& type);

  std::shared_ptr<Engine::SceneObject> InteractionBlockerPrefab;

  bool InteractionEnabled() const override { return _interactionBlocker && _interactionBlocker->IsActiveSelf(); }
  void SetInteractionEnabled(bool value) override;
  void SetEnabledFor(bool value, float duration) override;

 private:
  Engine::Routine SetLater(bool value, float seconds);

  UIScreenManagerCanvas* _uiScreenManagerCanvas = nullptr;
  Engine::Ref<Engine::SceneObject> _interactionBlocker;
};

class UIInteractionBlockerInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::shared_ptr<Engine::SceneObject> InteractionBlockerPrefab;
  };

  static void Describe(Engine::TypeBuilder<UIInteractionBlockerInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

/// SetEnabledFor, for a button or an animation to run.
class UIInteractionBlockerAction final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<UIInteractionBlockerAction>& type);
  void Run();

 private:
  bool _interactionState = false;
  float _duration = 0;
};

}  // namespace Veltrane

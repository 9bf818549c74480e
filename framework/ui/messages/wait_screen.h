#pragma once

#include "engine/frame/task.h"
#include "engine/object/event.h"
#include "engine/ui/layout/ui_component.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

class UIScreenManagerCanvas;

/// Covers all screens while something is under way. There is one at most, and it goes by itself after its time-out.
class IWaitScreenManager {
 public:
  virtual ~IWaitScreenManager() = default;
  /// The wait cannot be cancelled by the player: the source is not used.
  virtual void Show(const Engine::CancellationSource* cancellationTokenSource = nullptr) = 0;
  virtual void Hide() = 0;
};

class WaitScreenManager final : public Engine::Object, public IWaitScreenManager {
 public:
  static void Describe(Engine::TypeBuilder<WaitScreenManager>& type);

  std::shared_ptr<Engine::SceneObject> WaitScreen;

  void Show(const Engine::CancellationSource* cancellationTokenSource = nullptr) override;
  void Hide() override { Engine::Destroy(std::exchange(_waitScreenInstance, nullptr).Get()); }

 private:
  UIScreenManagerCanvas* _uiCanvas = nullptr;
  Engine::Ref<Engine::SceneObject> _waitScreenInstance;
};

class WaitScreenController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WaitScreenController>& type);
  static constexpr float DefaultTimeout = 30;

  Engine::Event<> TimedOut;
  /// Before its first frame.
  void Init(float timeOut) { _timeOut = timeOut; }

 protected:
  void OnStart() override { StartCoroutine(TimeOut()); }

 private:
  Engine::Routine TimeOut();
  float _timeOut = DefaultTimeout;
};

class WaitSpinner final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<WaitSpinner>& type);

 private:
  void OnUpdate() override;
  Engine::Vec3 _angularVelocity;  // degrees a second, about its own axes
};

class WaitScreenInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    std::shared_ptr<Engine::SceneObject> WaitScreen;
  };

  static void Describe(Engine::TypeBuilder<WaitScreenInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane

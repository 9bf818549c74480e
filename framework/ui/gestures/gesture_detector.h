#pragma once

#include "engine/math/vector.h"
#include "engine/object/event.h"
#include "engine/scene/component.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// Two fingers on the screen, with their positions in pixels. Nothing is raised while nobody listens to OnPinch.
class IGestureDetector {
 public:
  virtual ~IGestureDetector() = default;
  Engine::Event<Engine::Vec2, Engine::Vec2> OnPinchStart, OnPinch;
  Engine::Event<> OnPinchEnd;
};

class EnjinGestureDetector final : public Engine::Component, public IGestureDetector {
 public:
  static void Describe(Engine::TypeBuilder<EnjinGestureDetector>& type) { type.Base<Engine::Component>(); }

 protected:
  void OnAwake() override;

 private:
  void OnUpdate() override;
  bool _isPinching = false;
};

class GestureDetectorInstaller final : public Installer {
 public:
  static void Describe(Engine::TypeBuilder<GestureDetectorInstaller>& type) { type.Base<Installer>(); }
  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane

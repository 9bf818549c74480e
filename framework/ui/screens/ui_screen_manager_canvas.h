#pragma once

#include "engine/object/event.h"
#include "engine/ui/layout/ui_component.h"

namespace Veltrane {

class ICanvasExtruder;
class UICameraHandler;
class UIScreenManager;

class IUIScreenManagerHandler {
 public:
  virtual ~IUIScreenManagerHandler() = default;
  /// That of the current scene; null before the first one wakes.
  virtual Veltrane::UIScreenManager* UIScreenManager() const = 0;
  Engine::Event<> ManagerChanged;
};

/// On the GUI root, which outlives scenes. Children that are added to it lie above all screens.
class UIScreenManagerCanvas final : public Engine::UiComponent, public IUIScreenManagerHandler {
 public:
  static void Describe(Engine::TypeBuilder<UIScreenManagerCanvas>& type);

  Veltrane::UIScreenManager* UIScreenManager() const override { return _screenManager.Get(); }
  ICanvasExtruder* CanvasExtruder() const { return _canvasExtruder; }
  void SetCurrentScreenManager(Veltrane::UIScreenManager* manager);
  /// Switches the canvas off and on again.
  void Refresh();

 protected:
  void OnStart() override;

 private:
  ICanvasExtruder* _canvasExtruder = nullptr;
  UICameraHandler* _cameraHandler = nullptr;
  Engine::Ref<Veltrane::UIScreenManager> _screenManager;
};

}  // namespace Veltrane

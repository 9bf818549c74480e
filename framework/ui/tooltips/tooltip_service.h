/*
 * Declares the service that handlers ask for a bubble, and the installer that makes it available.
 * Handlers resolve ITooltipService and do not touch the implementation. The prefab travels from
 * the installer's settings through the binding into the service.
 */
#pragma once

#include "framework/core/services/installer.h"
#include "framework/ui/tooltips/tooltip_bubble_ui.h"

namespace Veltrane {

class UIScreenManagerCanvas;

/// One bubble at a time, above all screens.
class ITooltipService {
 public:
  virtual ~ITooltipService() = default;
  virtual void ShowTooltip(TooltipHandler& handler) = 0;
  virtual void HideTooltip() = 0;
};

class TooltipService final : public Engine::Object, public ITooltipService {
 public:
  static void Describe(Engine::TypeBuilder<TooltipService>& type);

  /// Without one nothing is shown.
  Engine::Ref<TooltipBubbleUi> TooltipBubblePrefab;

  void ShowTooltip(TooltipHandler& handler) override;
  void HideTooltip() override;

 private:
  // Declared as required in Describe, since ShowTooltip uses it unchecked.
  UIScreenManagerCanvas* _uiCanvas = nullptr;
  // The last bubble opened here, until HideTooltip clears it; a touch outside may have closed it
  // earlier.
  Engine::Ref<TooltipBubbleUi> _currentTooltipBubble;
};

class TooltipInstaller final : public Installer {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    Engine::Ref<TooltipBubbleUi> TooltipBubblePrefab;
  };

  static void Describe(Engine::TypeBuilder<TooltipInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
};

}  // namespace Veltrane

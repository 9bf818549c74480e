/*
 * Declares the installer and its settings: the event groups listed there are bound for the
 * dispatcher, which registers their assets.
 */
#pragma once

#include "framework/core/events/game_event_asset.h"
#include "framework/core/services/installer.h"

namespace Veltrane {

/// Binds IGameEventDispatcher, and connects the designers' event assets to it.
class GameEventInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);
    // May contain null entries, which InstallBindings skips with a warning.
    std::vector<std::shared_ptr<GameEventsGroup>> EventsGroups;
  };

  static void Describe(Engine::TypeBuilder<GameEventInstaller>& type);
  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane

#pragma once

#include "framework/core/services/installer.h"
#include "framework/marketing/rating/app_rater.h"

namespace Veltrane {

/// Binds the rater, and a view that a game may replace with its own.
class RatingInstaller final : public Installer, public IInitializable {
 public:
  struct SettingsData : RatingConditions {
    static void Describe(Engine::TypeBuilder<SettingsData>& type);

    bool NativeRateDialog = false;
  };

  static void Describe(Engine::TypeBuilder<RatingInstaller>& type);

  SettingsData Settings;

  void InstallBindings(IBindingContainer& container) override;
  void Initialize(IResolutionContainer& container) override;
};

}  // namespace Veltrane

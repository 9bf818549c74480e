/*
 * Sets up how rewards are shown: it binds the feedback displayers, the item view injector, the
 * pending rewards manager and the particle feedback service. The settings come from the described
 * fields and reach the instances through callbacks. The installer also binds itself as
 * IInitializable, so that Initialize can create the displayers after the bindings are made.
 */
#include "framework/economy/rewards/economy_component_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/economy/feedback/particle_feedback_service.h"
#include "framework/economy/rewards/feedback_displayers.h"
#include "framework/economy/rewards/pending_rewards_manager.h"
#include "framework/economy/views/economy_item_view_injector.h"
#include "framework/ui/screens/ui_screen.h"

namespace Veltrane {

void EconomyComponentInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("rewardsReceivedScreen", &SettingsData::RewardsReceivedScreen)
      .Field("injectorConfig", &SettingsData::InjectorConfig);
}

void EconomyComponentInstaller::Describe(Engine::TypeBuilder<EconomyComponentInstaller>& type) {
  type.Base<Installer>().Field("settings", &EconomyComponentInstaller::Settings);
}

void EconomyComponentInstaller::InstallBindings(IBindingContainer& container) {
  // Each displayer is bound as a single instance under its own class, and the interface looks it
  // up there, so both routes lead to the same object.
  Bind<CurrencyFeedbackDisplayer>(container).ToSingle<CurrencyFeedbackDisplayer>();
  Bind<ITypeRewardFeedbackDisplayer>(container).ToLookup<CurrencyFeedbackDisplayer>();
  Bind<CurrencySetFeedbackDisplayer>(container).ToSingle<CurrencySetFeedbackDisplayer>();
  Bind<ITypeRewardFeedbackDisplayer>(container).ToLookup<CurrencySetFeedbackDisplayer>();
  // The lambda captures a copy of the setting, so it does not need the installer when the
  // displayer is made later.
  Bind<PackFeedbackDisplayer>(container).ToSingle<PackFeedbackDisplayer>(
      [screen = Settings.RewardsReceivedScreen](IResolutionContainer&, PackFeedbackDisplayer& displayer) {
        displayer.RewardsReceivedScreenPrefab = screen;
      });
  Bind<ITypeRewardFeedbackDisplayer>(container).ToLookup<PackFeedbackDisplayer>();

  Bind<EconomyItemViewInjector>(container).ToSingle<EconomyItemViewInjector>(
      [config = Settings.InjectorConfig](IResolutionContainer&, EconomyItemViewInjector& injector) {
        injector.InjectorConfig = config;
      });
  Bind<IEconomyItemViewInjector>(container).ToLookup<EconomyItemViewInjector>();
  Bind<IEconomyItemViewTypeProvider>(container).ToLookup<EconomyItemViewInjector>();

  Bind<IPendingRewardsManager>(container).ToSingle<PendingRewardsManager>();
  Bind<IParticleFeedbackService>(container).ToSingle<ParticleFeedbackService>();
  Bind<IInitializable>(container).ToInstance(this);
}

// The results are dropped on purpose: resolving matters here for creating the displayers, which
// might otherwise not exist when the first reward is to be shown.
void EconomyComponentInstaller::Initialize(IResolutionContainer& container) {
  // A displayer joins the dispatcher when it is created.
  Resolve<CurrencyFeedbackDisplayer>(container);
  Resolve<CurrencySetFeedbackDisplayer>(container);
  Resolve<PackFeedbackDisplayer>(container);
}

}  // namespace Veltrane

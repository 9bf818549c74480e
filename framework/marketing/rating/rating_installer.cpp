/*
 * Binds one rater under its own type and its interfaces, and a default view for it. The settings
 * are split: the conditions go to the rater, and the choice of the native dialog goes to the view.
 */
#include "framework/marketing/rating/rating_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/marketing/rating/default_app_rater_gui.h"

namespace Veltrane {

void RatingInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Base<RatingConditions>().Field("nativeRateDialog", &SettingsData::NativeRateDialog);
}

void RatingInstaller::Describe(Engine::TypeBuilder<RatingInstaller>& type) {
  type.Base<Installer>()
      .Mark(InstallerUsage{InstallerOptions::GlobalByDefault})
      .Field("settings", &RatingInstaller::Settings);
}

void RatingInstaller::InstallBindings(IBindingContainer& container) {
  Bind<IInitializable>(container).ToInstance(this);
  Bind<AppRater>(container).ToSingle<AppRater>([settings = Settings](IResolutionContainer&, AppRater& rater) {
    // The cast copies only the RatingConditions part; the rater's other members stay as they are.
    static_cast<RatingConditions&>(rater) = settings;
  });
  Bind<IAppRater>(container).ToLookup<AppRater>();
  Bind<IDisposable>(container).ToLookup<AppRater>();
  BindDefault<IAppRaterGUI>(container).ToMethod(
      [native = Settings.NativeRateDialog] { return std::make_shared<DefaultAppRaterGUI>(native); });
}

void RatingInstaller::Initialize(IResolutionContainer& container) {
  // Has the rater made even if nothing else asks for it, so that it hears returns from the
  // background.
  Resolve<AppRater>(container);
}

}  // namespace Veltrane

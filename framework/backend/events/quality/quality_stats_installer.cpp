/*
 * Binds the quality statistics as a single object and resolves it at initialization, so that it
 * exists without another class asking for it.
 */
#include "framework/backend/events/quality/quality_stats_installer.h"

#include "framework/backend/events/quality/veltrane_quality_stats.h"
#include "framework/core/container/container_extensions.h"

namespace Veltrane {

void QualityStatsInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("useEmpty", &SettingsData::UseEmpty);
}

void QualityStatsInstaller::InstallBindings(IBindingContainer& container) {
  // Without these bindings Initialize is not registered either, so it can't try to resolve a type
  // that was never bound.
  if (Settings.UseEmpty) return;
  Bind<VeltraneQualityStats>(container).ToSingle<VeltraneQualityStats>();
  Bind<IDisposable>(container).ToLookup<VeltraneQualityStats>();
  Bind<IInitializable>(container).ToInstance(this);
}

void QualityStatsInstaller::Initialize(IResolutionContainer& container) {
  Resolve<VeltraneQualityStats>(container);
}

}  // namespace Veltrane

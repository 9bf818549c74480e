/*
 * Keeps the configured environments and works out which one is in force. Names come from the
 * storage and are looked up in the list at each call, so a changed selection counts at once. A
 * forced host bypasses both.
 */
#include "framework/core/environment/backend_environment.h"

#include <algorithm>

#include "framework/core/environment/environment_settings.h"

namespace Veltrane {

void BackendEnvironment::Describe(Engine::TypeBuilder<BackendEnvironment>& type) {
  type.Required(&BackendEnvironment::_storage);
}

BackendEnvironment::BackendEnvironment(const std::vector<Veltrane::Environment>& environments) {
  for (const auto& environment : environments) {
    // A repeated name is dropped here, so Environments() can be shorter than the configured list.
    if (!Find(environment.Name)) _environments.push_back(environment);
  }
}

const Environment* BackendEnvironment::Find(const std::string& name) const {
  const auto found = std::ranges::find(_environments, name, &Veltrane::Environment::Name);
  return found == _environments.end() ? nullptr : &*found;
}

Environment BackendEnvironment::Environment() const {
  if (const auto settings = EnvironmentSettings::Instance(); settings && !settings->EnvironmentUrl.empty()) {
    return {"Forced", EnvironmentType::Development, settings->EnvironmentUrl, false};
  }
  for (const std::string& name : {_storage->Selected(), _storage->Default()}) {
    // An unknown name falls through to the next candidate: selected "Old" and default "QA" give QA
    // if only QA is listed. An empty name means no choice, so it must not match a nameless entry.
    if (const auto* environment = Find(name); environment && !name.empty()) return *environment;
  }
  return {};
}

}  // namespace Veltrane

#pragma once

#include <string>

#include "engine/object/object.h"

namespace Veltrane {

/// The names of the environment that a developer chose, and of the one to use otherwise.
class IBackendEnvironmentStorage {
 public:
  virtual ~IBackendEnvironmentStorage() = default;
  virtual std::string Default() const = 0;
  /// Empty for none.
  virtual std::string Selected() const = 0;
  virtual void SetSelected(const std::string& name) = 0;
};

/// Keeps no selection. Only debug builds use the development default.
class DefaultBackendEnvironmentStorage : public Engine::Object, public IBackendEnvironmentStorage {
 public:
  DefaultBackendEnvironmentStorage(std::string production, std::string development)
      : _production(std::move(production)), _default(std::move(development)) {}

  std::string Default() const override;
  std::string Selected() const override { return ""; }
  void SetSelected(const std::string&) override {}

 private:
  std::string _production;
  std::string _default;
};

/// Keeps the selection in the preferences, in debug builds only.
class PersistentBackendEnvironmentStorage final : public DefaultBackendEnvironmentStorage {
 public:
  static constexpr const char* SelectedBackendEnvPrefsKey = "morvex_selected_backend_environment";

  using DefaultBackendEnvironmentStorage::DefaultBackendEnvironmentStorage;
  std::string Selected() const override;
  void SetSelected(const std::string& name) override;
};

}  // namespace Veltrane

#pragma once

#include <vector>

#include "framework/core/environment/backend_environment_storage.h"
#include "framework/core/environment/environment.h"

namespace Veltrane {

/// Which deployment of the backend the game talks to.
class IBackendEnvironment {
 public:
  virtual ~IBackendEnvironment() = default;
  virtual const std::vector<Veltrane::Environment>& Environments() const = 0;
  /// Those found at run time.
  virtual std::vector<Veltrane::Environment> DynEnvironments() const = 0;
  virtual IBackendEnvironmentStorage* Storage() const = 0;
  /// The one in force: the build's forced host, else the selected one, else the default one, else the empty record.
  virtual Veltrane::Environment Environment() const = 0;
};

class BackendEnvironment final : public Engine::Object, public IBackendEnvironment {
 public:
  static void Describe(Engine::TypeBuilder<BackendEnvironment>& type);
  /// Of several with one name the first counts.
  explicit BackendEnvironment(const std::vector<Veltrane::Environment>& environments);

  const std::vector<Veltrane::Environment>& Environments() const override { return _environments; }
  std::vector<Veltrane::Environment> DynEnvironments() const override { return {}; }
  IBackendEnvironmentStorage* Storage() const override { return _storage; }
  Veltrane::Environment Environment() const override;

 private:
  const Veltrane::Environment* Find(const std::string& name) const;

  std::vector<Veltrane::Environment> _environments;
  IBackendEnvironmentStorage* _storage = nullptr;
};

}  // namespace Veltrane

#pragma once

#include <string>

#include "engine/object/type.h"

namespace Veltrane {

enum class EnvironmentType {
  Production = 0,
  PreProduction = 1,
  QA = 2,
  Localization = 3,
  Development = 4,
  Localhost = 5
};
void Describe(Engine::EnumBuilder<EnvironmentType>& values);

/// One deployment of the backend. The empty record stands for none.
struct Environment {
  static constexpr int DefaultInsecurePort = 80;
  static constexpr int DefaultSecurePort = 443;
  static constexpr int DefaultLocalhostPort = 11001;

  static void Describe(Engine::TypeBuilder<Environment>& type);

  std::string Name;
  EnvironmentType Type = EnvironmentType::Production;
  std::string Server;  // a host, without scheme
  bool UseTLS = false;

  int Port() const;

  // For the tools that edit environments: false, with the reason, for a value that should not be used.
  static bool ValidateServer(const std::string& server, std::string& message);
  bool ValidateEnvironmentType(EnvironmentType type, std::string& message) const;
  bool ValidateTLS(std::string& message) const;
};

}  // namespace Veltrane

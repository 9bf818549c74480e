/*
 * Derives an environment's port and checks the values that tools edit. The validators share one
 * contract: they clear the message, write at most one reason, and return true if it stayed empty.
 * They only report and leave the record as it is.
 */
#include "framework/core/environment/environment.h"

namespace Veltrane {

namespace {
// Pre-production is held to the same TLS rules as production.
bool IsForPlayers(EnvironmentType type) {
  return type == EnvironmentType::Production || type == EnvironmentType::PreProduction;
}
}  // namespace

void Describe(Engine::EnumBuilder<EnvironmentType>& values) {
  using enum EnvironmentType;
  values.Values<Production, PreProduction, QA, Localization, Development, Localhost>();
}

void Environment::Describe(Engine::TypeBuilder<Environment>& type) {
  type.Field("name", &Environment::Name)
      .Field("type", &Environment::Type)
      .Field("server", &Environment::Server)
      .Field("useTLS", &Environment::UseTLS);
}

int Environment::Port() const {
  // Localhost is tested first, so it gives 11001 even with TLS on; other types give 443 with TLS
  // and 80 without.
  if (Type == EnvironmentType::Localhost) return DefaultLocalhostPort;
  return UseTLS ? DefaultSecurePort : DefaultInsecurePort;
}

bool Environment::ValidateServer(const std::string& server, std::string& message) {
  const std::string example = "backend.example.com";
  message.clear();
  if (server.empty()) {
    message = "Server cannot be empty";
  } else if (server.find("://") != std::string::npos) {
    message = "Server cannot contain the protocol \"http://\" or \"https://\". Example: " + example;
  } else if (server.ends_with('/')) {
    message = "Server cannot end with \"/\". Example: " + example;
  }
  return message.empty();
}

// The type is an argument but UseTLS comes from the record, so a type can be tried before it is
// stored.
bool Environment::ValidateEnvironmentType(EnvironmentType type, std::string& message) const {
  message.clear();
  if (IsForPlayers(type) && !UseTLS) {
    message = "Production server is not using TLS";
  } else if (type == EnvironmentType::Localhost) {
    message = "Localhost is not valid for environments definition";
  }
  return message.empty();
}

bool Environment::ValidateTLS(std::string& message) const {
  message.clear();
  // The reverse of the check above: QA with TLS is reported, while Production passes here with or
  // without it.
  if (!IsForPlayers(Type) && UseTLS) {
    message =
        "TLS is intended to work with Production backend environments. Invalid configurations may produce editor "
        "instability and crashes";
  }
  return message.empty();
}

}  // namespace Veltrane

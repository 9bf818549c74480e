#pragma once

#include <string>

#include "framework/backend/protocol/messages.h"
#include "framework/util/error/error.h"

namespace Veltrane {

/// Makes the protocol's errors, and carries them inside the framework's:
///
///   const Rpc::Error* cause = ErrorExtensions::RpcError(error);   // with "QV/Rpc/Tarquil/errors.pb.h"
///   if (cause && cause->has_maintenance_error()) ShowMaintenance(cause->maintenance_error());
class ErrorExtensions {
 public:
  /// Null for an error that did not come from the backend. It lives as long as `error`.
  static const Rpc::Error* RpcError(const Error& error);
  static const Rpc::Error* RpcError(const Error* error) { return error ? RpcError(*error) : nullptr; }
  static Error ToError(const Rpc::Error& error);
  /// "UnavailableError"; "None" without a known kind.
  static std::string CaseName(const Rpc::Error& error);

  static Rpc::Error_Data CreateErrorData(const std::string& trackingId, const std::string& details);

  static Rpc::Error CreateUnavailableError(const std::string& details);
  static Rpc::Error CreateCancelledError(const std::string& details);
  static Rpc::Error CreateRPCError(const std::string& details);
  static Rpc::Error CreateTimeoutError(const std::string& details);
  static Rpc::Error CreateSessionLostError(const std::string& details);
  static Rpc::Error CreateOfflineModeError(const std::string& details);
  static Rpc::Error CreateClockChangeError(const std::string& details);
  static Rpc::Error CreateInvalidLinkDataError(const std::string& details);
  static Rpc::Error CreateInvalidLinkProviderError(const std::string& details);
  static Rpc::Error CreateLinkLoginError(const std::string& details);
  static Rpc::Error CreateInvalidSecurityTokenError(const std::string& details);
  static Rpc::Error CreateRootedDeviceError(const std::string& details);
  static Rpc::Error CreateLoginRequiredError(const std::string& details);
  static Rpc::Error CreateGameDataError(const std::string& details);
  static Rpc::Error CreateInvalidCountryError(const std::string& details);
  static Rpc::Error CreateInvalidPlatformError(const std::string& details);
  static Rpc::Error CreateMaintenanceError(const std::string& title, const std::string& message,
                                           const std::string& button, const std::string& details = "");
  static Rpc::Error CreateForceUpgradeError(const std::string& title, const std::string& message,
                                            const std::string& details = "");
};

}  // namespace Veltrane

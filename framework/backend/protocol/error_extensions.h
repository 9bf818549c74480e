#pragma once

#include <string>

#include "framework/backend/protocol/messages.h"
#include "framework/util/error/error.h"

namespace Veltrane {

/// Makes errors of one kind: the protocol's field for it, and the id under which it is tracked.
struct ErrorFactory {
  const char* Field;
  const char* TrackingId;
  Rpc::Error operator()(const std::string& details) const;
};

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

  static constexpr ErrorFactory CreateUnavailableError{"unavailable_error", "unavailable"};
  static constexpr ErrorFactory CreateCancelledError{"cancelled_error", "cancelled"};
  static constexpr ErrorFactory CreateRPCError{"rpc_error", "rpc"};
  static constexpr ErrorFactory CreateTimeoutError{"timeout_error", "timeout"};
  static constexpr ErrorFactory CreateSessionLostError{"session_lost_error", "session_lost"};
  static constexpr ErrorFactory CreateOfflineModeError{"offline_mode_error", "offline_mode"};
  static constexpr ErrorFactory CreateClockChangeError{"clock_change_error", "clock_change"};
  static constexpr ErrorFactory CreateInvalidLinkDataError{"invalid_link_data_error", "invalid_link_data"};
  static constexpr ErrorFactory CreateInvalidLinkProviderError{"invalid_link_provider_token_error",
                                                               "invalid_link_provider_token"};
  static constexpr ErrorFactory CreateLinkLoginError{"link_login_error", "link_login_error"};
  static constexpr ErrorFactory CreateInvalidSecurityTokenError{"invalid_security_token_error",
                                                                "invalid_security_token"};
  static constexpr ErrorFactory CreateRootedDeviceError{"rooted_device_error", "rooted_device"};
  static constexpr ErrorFactory CreateLoginRequiredError{"login_required_error", "login_required"};
  static constexpr ErrorFactory CreateGameDataError{"game_data_error", "game_data"};
  static constexpr ErrorFactory CreateInvalidCountryError{"invalid_country_error", "invalid_country"};
  static constexpr ErrorFactory CreateInvalidPlatformError{"invalid_platform_error", "invalid_platform"};
  static Rpc::Error CreateMaintenanceError(const std::string& title, const std::string& message,
                                           const std::string& button, const std::string& details = "");
  static Rpc::Error CreateForceUpgradeError(const std::string& title, const std::string& message,
                                            const std::string& details = "");
};

}  // namespace Veltrane

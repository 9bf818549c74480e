#pragma once

#include <memory>
#include <string>

#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/messages.h"
#include "framework/backend/protocol/rpc_exception.h"

namespace Veltrane {

class ProtocolJsonFormatter;
class ProtocolJsonParser;

/// Makes failed calls of one kind.
struct RpcExceptionFactory {
  ErrorFactory Error;
  RpcStatusCode StatusCode;
  const char* Message;
  RpcException operator()(const std::string& details) const;
};

/// Turns a failed call into the protocol's Error, and back:
///
///   } catch (const RpcException& failure) {
///     RpcExceptionExtensions::LogAsWarning(failure, "Login");
///     if (RpcExceptionExtensions::GetError(failure).has_maintenance_error()) ...
class RpcExceptionExtensions {
 public:
  /// The codecs of the trailer; set once, before the first call. Until then only StatusDetails and Error are known.
  static void SetJsonParser(const ProtocolJsonParser& parser);
  static void SetJsonFormatter(const ProtocolJsonFormatter& formatter);

  /// From the trailer, or from the status code when that is missing or unreadable. It always holds an Error.
  static Rpc::StatusDetails GetStatusDetails(const RpcException& exception);
  /// Throws for a value that cannot be read.
  static Rpc::StatusDetails GetStatusFromMetadataEntry(const RpcMetadata::value_type& entry);
  static Rpc::StatusDetails GetStatusFromException(const RpcException& exception);
  static Rpc::Error GetError(const RpcException& exception);
  /// Throws ServiceErrorException for an error of the service kind, else RpcErrorException.
  [[noreturn]] static void ThrowErrorException(const RpcException& exception);

  static std::string GetRpcExceptionLog(const RpcException& exception, const std::string& callName);
  static void LogAsError(const RpcException& exception, const std::string& callName);
  static void LogAsWarning(const RpcException& exception, const std::string& callName);

  // Failures of the client's own, in the form of the backend's
  static RpcException CreateRpcExceptionWithStatusDetails(RpcStatusCode statusCode, const std::string& message,
                                                          const Rpc::Error& error);
  static constexpr RpcExceptionFactory CreateRpcErrorRpcException{ErrorExtensions::CreateRPCError,
                                                                  RpcStatusCode::InvalidArgument, "RPC Error"};
  static constexpr RpcExceptionFactory CreateSessionLostErrorRpcException{
      ErrorExtensions::CreateSessionLostError, RpcStatusCode::Unauthenticated, "Session Lost"};
  static constexpr RpcExceptionFactory CreateOfflineModeErrorRpcException{ErrorExtensions::CreateOfflineModeError,
                                                                          RpcStatusCode::Cancelled, "Offline Session"};
  static constexpr RpcExceptionFactory CreateCancelledErrorRpcException{ErrorExtensions::CreateCancelledError,
                                                                        RpcStatusCode::Cancelled, "Cancelled"};
  static constexpr RpcExceptionFactory CreateUnavailableErrorRpcException{ErrorExtensions::CreateUnavailableError,
                                                                          RpcStatusCode::Unavailable, "Unavailable"};
  static constexpr RpcExceptionFactory CreateTimeoutErrorRpcException{ErrorExtensions::CreateTimeoutError,
                                                                      RpcStatusCode::Cancelled, "Timeout"};
  static constexpr RpcExceptionFactory CreateClockChangeErrorRpcException{ErrorExtensions::CreateClockChangeError,
                                                                          RpcStatusCode::Cancelled, "Clock Change"};
  static constexpr RpcExceptionFactory CreateInvalidLinkDataErrorRpcException{
      ErrorExtensions::CreateInvalidLinkDataError, RpcStatusCode::InvalidArgument, "Invalid Link Data"};
  static constexpr RpcExceptionFactory CreateInvalidLinkProviderTokenErrorRpcException{
      ErrorExtensions::CreateInvalidLinkProviderError, RpcStatusCode::InvalidArgument, "Invalid Provider Token"};
  static constexpr RpcExceptionFactory CreateLinkLoginErrorRpcException{ErrorExtensions::CreateLinkLoginError,
                                                                        RpcStatusCode::Unauthenticated, "Link Login"};
  static constexpr RpcExceptionFactory CreateInvalidSecurityTokenErrorRpcException{
      ErrorExtensions::CreateInvalidSecurityTokenError, RpcStatusCode::InvalidArgument, "Invalid Security Token"};
  static constexpr RpcExceptionFactory CreateRootedDeviceErrorRpcException{
      ErrorExtensions::CreateRootedDeviceError, RpcStatusCode::PermissionDenied, "Rooted Device"};
  static constexpr RpcExceptionFactory CreateInvalidCountryRpcException{
      ErrorExtensions::CreateInvalidCountryError, RpcStatusCode::InvalidArgument, "Invalid Country"};
  static constexpr RpcExceptionFactory CreateInvalidPlatformRpcException{
      ErrorExtensions::CreateInvalidPlatformError, RpcStatusCode::InvalidArgument, "Invalid Platform"};
  static RpcException CreateMaintenanceErrorRpcException(const std::string& title, const std::string& message,
                                                         const std::string& button);
  static RpcException CreateForceUpgradeErrorRpcException(const std::string& title, const std::string& message);
};

class StatusDetailsExtensions {
 public:
  /// Null when the details hold anything else.
  static std::unique_ptr<Rpc::Error> GetError(const Rpc::StatusDetails& status);
};

}  // namespace Veltrane

#pragma once

#include <memory>
#include <string>

#include "framework/backend/protocol/messages.h"
#include "framework/backend/protocol/rpc_exception.h"

namespace Veltrane {

class ProtocolJsonFormatter;
class ProtocolJsonParser;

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
  static RpcException CreateRpcErrorRpcException(const std::string& details);
  static RpcException CreateSessionLostErrorRpcException(const std::string& details);
  static RpcException CreateOfflineModeErrorRpcException(const std::string& details);
  static RpcException CreateCancelledErrorRpcException(const std::string& details);
  static RpcException CreateUnavailableErrorRpcException(const std::string& details);
  static RpcException CreateTimeoutErrorRpcException(const std::string& details);
  static RpcException CreateClockChangeErrorRpcException(const std::string& details);
  static RpcException CreateInvalidLinkDataErrorRpcException(const std::string& details);
  static RpcException CreateInvalidLinkProviderTokenErrorRpcException(const std::string& details);
  static RpcException CreateLinkLoginErrorRpcException(const std::string& details);
  static RpcException CreateInvalidSecurityTokenErrorRpcException(const std::string& details);
  static RpcException CreateRootedDeviceErrorRpcException(const std::string& details);
  static RpcException CreateInvalidCountryRpcException(const std::string& details);
  static RpcException CreateInvalidPlatformRpcException(const std::string& details);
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

/*
 * Translates between a failed call and the protocol's error, which travels as JSON in one trailer
 * entry. Reading finds that entry, parses it and unpacks its error; when the entry is missing,
 * broken or holds something else, an error made from the status code takes its place. GetError,
 * the log text and ThrowErrorException all build on this. Writing packs an error into status
 * details, formats them and puts the text into the trailers of a new exception. The codecs of both
 * directions are shared by the whole process.
 */
#include "framework/backend/protocol/rpc_exception_extensions.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "QV/Rpc/Tarquil/status_details.pb.h"
#include "engine/object/text.h"
#include "framework/backend/protocol/error_extensions.h"
#include "framework/backend/protocol/protocol_json.h"
#include "framework/util/log/log.h"

namespace Veltrane {

namespace {

// There is one static object for each Codec, made at first use. The setters assign to it through
// the returned reference without a lock, so an assignment must not overlap with a call that reads
// or writes a trailer.
template <class Codec>
Codec& TrailerCodec() {
  static Codec codec(ProtocolTypeRegistry({Rpc::StatusDetails::descriptor(), Rpc::Error::descriptor()}));
  return codec;
}

Rpc::StatusDetails MakeStatusDetails(RpcStatusCode code, const std::string& message, const Rpc::Error& error) {
  Rpc::StatusDetails status;
  status.set_code(static_cast<int>(code));
  status.set_message(message);
  // Packing stores the type's name beside the bytes, and UnpackTo checks that name when the error
  // is read.
  status.mutable_details()->PackFrom(error);
  return status;
}

// Only three codes lead to a kind of their own. NotFound, for example, becomes a plain RPC error.
Rpc::Error ErrorOfStatusCode(RpcStatusCode code, const std::string& details) {
  switch (code) {
    case RpcStatusCode::Cancelled:
      return ErrorExtensions::CreateCancelledError(details);
    case RpcStatusCode::Unavailable:
      return ErrorExtensions::CreateUnavailableError(details);
    case RpcStatusCode::DeadlineExceeded:
      return ErrorExtensions::CreateTimeoutError(details);
    default:
      return ErrorExtensions::CreateRPCError(details);
  }
}

}  // namespace

std::unique_ptr<Rpc::Error> StatusDetailsExtensions::GetError(const Rpc::StatusDetails& status) {
  auto error = std::make_unique<Rpc::Error>();
  // Unpacking fails if the Any names another type or its bytes do not parse. Details that were
  // never set name no type, so they give null too.
  return status.details().UnpackTo(error.get()) ? std::move(error) : nullptr;
}

void RpcExceptionExtensions::SetJsonParser(const ProtocolJsonParser& parser) {
  TrailerCodec<ProtocolJsonParser>() = parser;
}
void RpcExceptionExtensions::SetJsonFormatter(const ProtocolJsonFormatter& formatter) {
  TrailerCodec<ProtocolJsonFormatter>() = formatter;
}

Rpc::StatusDetails RpcExceptionExtensions::GetStatusDetails(const RpcException& exception) {
  // If the key occurs more than once, the first entry counts.
  const auto entry =
      std::ranges::find(exception.Trailers, GRPCMetadataKeys::StatusDetails, &RpcMetadata::value_type::first);
  if (entry == exception.Trailers.end()) return GetStatusFromException(exception);
  Rpc::StatusDetails status;
  try {
    status = GetStatusFromMetadataEntry(*entry);
  } catch (const std::invalid_argument&) {  // the status code still says what went wrong
    return GetStatusFromException(exception);
  }
  const auto error = StatusDetailsExtensions::GetError(status);
  if (!error) return GetStatusFromException(exception);
  // An error without details takes over the status message: with the message "Session Lost" and
  // empty details, the details become "Session Lost". The change is made to an unpacked copy, so
  // it must be packed again to reach the returned status.
  if (error->data().tracking_information().details().empty()) {
    error->mutable_data()->mutable_tracking_information()->set_details(status.message());
    status.mutable_details()->PackFrom(*error);
  }
  return status;
}

Rpc::StatusDetails RpcExceptionExtensions::GetStatusFromMetadataEntry(const RpcMetadata::value_type& entry) {
  Rpc::StatusDetails status;
  TrailerCodec<ProtocolJsonParser>().Parse(entry.second, status);
  return status;
}

// The text is what() and not Detail, so the status code's text stands before the detail. It serves
// both as the status message and as the details given to the error.
Rpc::StatusDetails RpcExceptionExtensions::GetStatusFromException(const RpcException& exception) {
  // A peer may send any bytes, and a message with broken UTF-8 cannot be unpacked again.
  const std::string message = Engine::RepairUtf8(exception.what());
  return MakeStatusDetails(exception.StatusCode, message, ErrorOfStatusCode(exception.StatusCode, message));
}

Rpc::Error RpcExceptionExtensions::GetError(const RpcException& exception) {
  // The pointer needs no check, because GetStatusDetails returns either details that it has just
  // unpacked or ones that were packed here from an Error.
  return *StatusDetailsExtensions::GetError(GetStatusDetails(exception));
}

// The status code is the exception's own, even if the trailer holds another. Since
// ServiceErrorException derives from RpcErrorException, a caller that handles both must catch the
// service kind first.
void RpcExceptionExtensions::ThrowErrorException(const RpcException& exception) {
  const Rpc::Error error = GetError(exception);
  if (error.has_service_error()) throw ServiceErrorException(error, exception.StatusCode);
  throw RpcErrorException(error, exception.StatusCode);
}

std::string RpcExceptionExtensions::GetRpcExceptionLog(const RpcException& exception, const std::string& callName) {
  // Code and message come from these details, so with a readable trailer they are the sender's and
  // can differ from the exception's.
  const Rpc::StatusDetails status = GetStatusDetails(exception);
  return Engine::Format(
      "<color=#008B8B>[gPRC]</color> <color=#DC143C>Rpc:</color> {0} <color=#DC143C>Error:</color> {1} "
      "<color=#DC143C>Code:</color> {2} <color=#DC143C>Message:</color> {3}",
      callName, ErrorExtensions::CaseName(*StatusDetailsExtensions::GetError(status)), status.code(), status.message());
}

void RpcExceptionExtensions::LogAsError(const RpcException& exception, const std::string& callName) {
  LogE(GetRpcExceptionLog(exception, callName));
}
void RpcExceptionExtensions::LogAsWarning(const RpcException& exception, const std::string& callName) {
  LogW(GetRpcExceptionLog(exception, callName));
}

// The details go only into the error, while the fixed Message becomes the status message and the
// exception's Detail. CreateSessionLostErrorRpcException("expired") thus has the Detail "Session
// Lost", and "expired" is found through GetError.
RpcException RpcExceptionFactory::operator()(const std::string& details) const {
  return RpcExceptionExtensions::CreateRpcExceptionWithStatusDetails(StatusCode, Message, Error(details));
}

// GetStatusDetails reads such an exception like one from the backend. If the error holds a type
// that the formatter does not know, std::invalid_argument leaves this method and no RpcException
// is made.
RpcException RpcExceptionExtensions::CreateRpcExceptionWithStatusDetails(RpcStatusCode statusCode,
                                                                         const std::string& message,
                                                                         const Rpc::Error& error) {
  const std::string json = TrailerCodec<ProtocolJsonFormatter>().Format(MakeStatusDetails(statusCode, message, error));
  return RpcException(statusCode, message, {{GRPCMetadataKeys::StatusDetails, json}});
}

RpcException RpcExceptionExtensions::CreateMaintenanceErrorRpcException(const std::string& title,
                                                                        const std::string& message,
                                                                        const std::string& button) {
  return CreateRpcExceptionWithStatusDetails(RpcStatusCode::Unavailable, "Maintenance Mode",
                                             ErrorExtensions::CreateMaintenanceError(title, message, button));
}
RpcException RpcExceptionExtensions::CreateForceUpgradeErrorRpcException(const std::string& title,
                                                                         const std::string& message) {
  return CreateRpcExceptionWithStatusDetails(RpcStatusCode::PermissionDenied, "Force Upgrade",
                                             ErrorExtensions::CreateForceUpgradeError(title, message));
}

}  // namespace Veltrane

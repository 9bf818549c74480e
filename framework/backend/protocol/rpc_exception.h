#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/object/type.h"
#include "framework/backend/protocol/messages.h"

namespace Veltrane {

/// gRPC's status codes, by their standard numbers.
enum class RpcStatusCode {
  OK,
  Cancelled,
  Unknown,
  InvalidArgument,
  DeadlineExceeded,
  NotFound,
  AlreadyExists,
  PermissionDenied,
  ResourceExhausted,
  FailedPrecondition,
  Aborted,
  OutOfRange,
  Unimplemented,
  Internal,
  Unavailable,
  DataLoss,
  Unauthenticated
};
void Describe(Engine::EnumBuilder<RpcStatusCode>& values);

/// Headers or trailers of a call, in order. A key may occur more than once.
using RpcMetadata = std::vector<std::pair<std::string, std::string>>;

struct GRPCMetadataKeys {
  static constexpr const char* StatusDetails = "grpc-status-details";
};

/// Whether the backend would refuse the same request again.
bool IsRefusal(const Rpc::Error& error, RpcStatusCode code);

/// A failed call. RpcExceptionExtensions tells which kind of failure it was.
class RpcException : public std::runtime_error {
 public:
  RpcException(RpcStatusCode statusCode, std::string detail, RpcMetadata trailers = {});

  RpcStatusCode StatusCode;
  std::string Detail;
  RpcMetadata Trailers;
};

/// How services that report by exceptions hand the protocol's error on.
class RpcErrorException : public std::runtime_error {
 public:
  explicit RpcErrorException(const Rpc::Error& error, RpcStatusCode statusCode = RpcStatusCode::Unknown);
  const Rpc::Error& GrpcError() const { return *_error; }

  RpcStatusCode StatusCode;

 private:
  std::shared_ptr<const Rpc::Error> _error;
};

/// The base of the failures that a single service defines.
class ServiceErrorException : public RpcErrorException {
 public:
  using RpcErrorException::RpcErrorException;
  /// Null for an error of another kind.
  const Rpc::Error_Service* ServiceError() const;
};

}  // namespace Veltrane

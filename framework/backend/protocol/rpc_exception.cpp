/*
 * Builds the exceptions that carry a failed call, either as a status with trailers or as the
 * protocol's error, and tells which failures are final.
 */
#include "framework/backend/protocol/rpc_exception.h"

#include <algorithm>

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/backend/protocol/error_extensions.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<RpcStatusCode>& values) {
  using enum RpcStatusCode;
  values.Values<OK, Cancelled, Unknown, InvalidArgument, DeadlineExceeded, NotFound, AlreadyExists, PermissionDenied,
                ResourceExhausted, FailedPrecondition, Aborted, OutOfRange, Unimplemented, Internal, Unavailable,
                DataLoss, Unauthenticated>();
}

// Both conditions must hold: a service error with NotFound is a refusal, but the same error with
// Unavailable is not, nor is an error of another kind with NotFound.
bool IsRefusal(const Rpc::Error& error, RpcStatusCode code) {
  using enum RpcStatusCode;
  constexpr RpcStatusCode kFinal[] = {InvalidArgument,  NotFound,           AlreadyExists,
                                      PermissionDenied, FailedPrecondition, OutOfRange};
  return (error.has_service_error() || error.has_rpc_error()) && std::ranges::count(kFinal, code) > 0;
}

// The base is initialized before the members, so it reads detail before that is moved from.
RpcException::RpcException(RpcStatusCode statusCode, std::string detail, RpcMetadata trailers)
    : std::runtime_error(Engine::ToText(statusCode) + ": " + detail),
      StatusCode(statusCode),
      Detail(std::move(detail)),
      Trailers(std::move(trailers)) {}

// The error is copied once, and copies of the exception then share it.
RpcErrorException::RpcErrorException(const Rpc::Error& error, RpcStatusCode statusCode)
    : std::runtime_error(ErrorExtensions::CaseName(error) + ": " + error.data().tracking_information().details()),
      StatusCode(statusCode),
      _error(std::make_shared<const Rpc::Error>(error)) {}

// The pointer leads into the shared error, so it is valid only while a copy of this exception
// lives.
const Rpc::Error_Service* ServiceErrorException::ServiceError() const {
  return GrpcError().has_service_error() ? &GrpcError().service_error() : nullptr;
}

}  // namespace Veltrane

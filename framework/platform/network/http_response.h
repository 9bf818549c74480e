#pragma once

#include <optional>
#include <string>
#include <vector>

#include "framework/util/error/error.h"

namespace Veltrane {

/// A web server's answer, or the reason why there is none.
class HttpResponse {
 public:
  /// Those from 471 on are our own.
  enum StatusCodeType {
    Success = 200,
    Created = 201,
    NoContent = 204,
    NotModified = 304,
    BadRequestError = 400,
    UnauthorizedError = 401,
    PaymentRequiredError = 402,
    ForbiddenError = 403,
    NotFound = 404,
    TimeOutError = 408,
    CancelledError = 409,
    ValidationError = 471,
    BadResponseError = 474,
    ConnectionFailedError = 475,
    SSLError = 476,
    NotAvailableError = 477
  };
  static constexpr int MinServerRecoverableErrorStatusCode = 500;
  static constexpr int MinClientUnknownErrorStatusCode = 600;
  using HeaderList = std::vector<std::pair<std::string, std::string>>;

  explicit HttpResponse(int code = 0) : StatusCode(code) {}

  int StatusCode;
  Veltrane::Error Error;
  // From clients that measure them
  double DownloadSize = 0, DownloadSpeed = 0, ConnectionDuration = 0, TransferDuration = 0;
  double Duration() const { return ConnectionDuration + TransferDuration; }

  int ErrorCode() const { return Error.Code; }
  bool HasError() const { return StatusCode < 200 || StatusCode > 399; }
  bool HasUnknownError() const { return StatusCode >= MinClientUnknownErrorStatusCode; }
  bool HasConnectionError() const;
  /// Asking again may help.
  bool HasRecoverableError() const;

  // The case of a header's name does not matter.
  const HeaderList& Headers() const { return _headers; }
  std::optional<std::string> GetHeader(std::string_view key) const;
  bool HasHeader(std::string_view key) const { return GetHeader(key).has_value(); }
  void SetHeader(std::string key, std::string value);
  void RemoveHeader(std::string_view key);
  /// "Wednesday, 21 October 2015 19:28:00 PM"; null without a readable header.
  std::optional<std::string> LastModified() const;

  /// As it was received.
  const std::string& OriginalBody() const { return _originalBody; }
  void SetOriginalBody(std::string bytes);
  /// Unpacked at the first call, which throws as HttpEncoding::Decode does.
  const std::string& Body() const;
  void SetBody(std::string bytes) { _body = std::move(bytes); }

  std::string ToString() const;
  std::string ToStringHeaders() const;

 private:
  HeaderList _headers;
  std::string _originalBody;
  mutable std::optional<std::string> _body;
};

}  // namespace Veltrane

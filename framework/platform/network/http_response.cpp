/*
 * Sorts a reply's status code into failures worth repeating and others, and keeps its headers as a
 * list of pairs whose names are compared without regard to case. Two bodies are stored: the bytes
 * as received, and the decoded text that Body() derives from them through the Content-Encoding
 * header and then caches. A change of that header after the first decoding leaves the cached text
 * as it is.
 */
#include "framework/platform/network/http_response.h"

#include <ctime>

#include "framework/platform/network/http_encoding.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

bool HttpResponse::HasConnectionError() const {
  return StatusCode == TimeOutError || StatusCode == ConnectionFailedError || StatusCode == NotAvailableError;
}

bool HttpResponse::HasRecoverableError() const {
  // True for 408, 475, 477 and 500 to 599: 503 qualifies, while 404, 476 and 600 do not.
  return HasConnectionError() || (StatusCode >= MinServerRecoverableErrorStatusCode && !HasUnknownError());
}

std::optional<std::string> HttpResponse::GetHeader(std::string_view key) const {
  for (const auto& [name, value] : _headers) {
    if (Engine::EqualsIgnoringCase(name, key)) return value;
  }
  return std::nullopt;
}

void HttpResponse::SetHeader(std::string key, std::string value) {
  // Has to run before key is moved from.
  RemoveHeader(key);
  _headers.emplace_back(std::move(key), std::move(value));
}

void HttpResponse::RemoveHeader(std::string_view key) {
  std::erase_if(_headers, [key](const auto& header) { return Engine::EqualsIgnoringCase(header.first, key); });
}

std::optional<std::string> HttpResponse::LastModified() const {
  std::tm time{};
  if (!::strptime(GetHeader("Last-Modified").value_or("").c_str(), "%a, %d %b %Y %H:%M:%S", &time)) return std::nullopt;
  char text[64];
  return std::string(text, std::strftime(text, sizeof text, "%A, %d %B %Y %H:%M:%S %p", &time));
}

void HttpResponse::SetOriginalBody(std::string bytes) {
  _originalBody = std::move(bytes);
  // Drops the text decoded from the former bytes, which Body() would otherwise go on returning.
  _body.reset();
}

const std::string& HttpResponse::Body() const {
  if (_body) return *_body;
  const auto encoding = GetHeader("Content-Encoding");
  if (!encoding || _originalBody.empty()) return _originalBody;  // a 304 names the encoding of a body that it lacks
  // If Decode throws, _body stays empty and the next call tries again.
  return _body.emplace(HttpEncoding::Decode(_originalBody, Engine::ToLower(*encoding)));
}

std::string HttpResponse::ToString() const {
  std::string text = Engine::ToText(StatusCode) + "\n";
  if (!_headers.empty()) text += ToStringHeaders() + "\n";
  // Does not call Body(), which could decode and throw here.
  if (const std::string& body = _body ? *_body : _originalBody; !body.empty()) text += body.substr(0, 100) + "\n";
  text += "\n";
  if (Error.HasError()) text += Error.ToString() + "\n";
  return text;
}

std::string HttpResponse::ToStringHeaders() const {
  return StringUtils::DictToString(_headers, "{0}: {1}\n");
}

}  // namespace Veltrane

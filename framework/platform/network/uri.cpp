/*
 * Splits an absolute address into its parts, checks them and joins them again. The constructor
 * cuts from the end towards the front, each step shortening the text that the next one sees. Parts
 * keep their marks, except the query, so that ToString() can mostly just append them. Port()
 * relies on the check that the constructor has made.
 */
#include "framework/platform/network/uri.h"

#include <algorithm>
#include <stdexcept>

#include "engine/files/web_request.h"
#include "engine/object/text.h"

namespace Veltrane {

namespace {

/// Cuts off and returns what follows the first of the marks, with that mark.
std::string_view CutTail(std::string_view& text, std::string_view marks) {
  // Without a mark the position is clamped to the size and the tail is empty. For "/a?b" and "?"
  // it returns "?b" and leaves "/a".
  const std::string_view tail = text.substr(std::min(text.find_first_of(marks), text.size()));
  text.remove_suffix(tail.size());
  return tail;
}

bool IsAlphanumericOr(std::string_view text, std::string_view others) {
  return !text.empty() && std::ranges::all_of(text, [others](char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
           others.find(c) != std::string_view::npos;
  });
}

}  // namespace

Uri::Uri(std::string_view text) {
  text = Engine::Trim(text);
  const std::size_t schemeEnd = text.find("://");
  if (schemeEnd == std::string_view::npos || !IsAlphanumericOr(text.substr(0, schemeEnd), "+-.")) {
    throw std::invalid_argument("Invalid URI: it has no scheme.");
  }
  _scheme = Engine::ToLower(text.substr(0, schemeEnd));
  text.remove_prefix(schemeEnd + 3);

  // The order matters: a fragment may contain "?" and "/", and a query may contain "/".
  _fragment = Engine::WebRequest::Escape(CutTail(text, "#"));
  _query = Engine::WebRequest::Escape(CutTail(text, "?")).erase(0, 1);
  _path = Engine::WebRequest::Escape(CutTail(text, "/"));
  if (_path.empty()) _path = "/";
  // Without an "@", npos + 1 wraps round to 0, so the user is empty and nothing is removed.
  _user = Engine::WebRequest::Escape(text.substr(0, text.rfind('@') + 1));
  text.remove_prefix(text.rfind('@') + 1);

  const bool isBracketed = text.starts_with('[');  // IPv6
  // A missing "]" makes hostEnd 0. The whole rest then lands in _port, starts with "[" and is
  // refused below.
  const std::size_t hostEnd = isBracketed ? text.find(']') + 1 : std::min(text.find(':'), text.size());
  _host = Engine::ToLower(text.substr(0, hostEnd));
  _port = text.substr(hostEnd);
  // An app's own links may have no host, or an escaped one.
  const bool isWeb = _scheme == "http" || _scheme == "https";
  if ((isWeb || !_host.empty()) && !IsAlphanumericOr(_host, isBracketed ? "[]:." : isWeb ? "-._" : "-._%")) {
    throw std::invalid_argument("Invalid URI: the host name could not be parsed.");
  }
  // The 16-bit type limits the port to 65535.
  if (!_port.empty() && (_port[0] != ':' || !Engine::ParseNumber<std::uint16_t>(std::string_view(_port).substr(1)))) {
    throw std::invalid_argument("Invalid URI: the port could not be parsed.");
  }
}

int Uri::Port() const {
  // The constructor has already parsed these digits, so the optional holds a value.
  if (!_port.empty()) return *Engine::ParseNumber<int>(std::string_view(_port).substr(1));
  if (_scheme == "http") return 80;
  return _scheme == "https" ? 443 : -1;
}

std::optional<Uri> Uri::TryParse(std::string_view text) {
  try {
    return Uri(text);
  } catch (const std::invalid_argument&) {
    return std::nullopt;
  }
}

bool Uri::IsLoopback() const {
  // Keeps a name such as 127.example.com from passing as a loopback address.
  const bool isNumeric = _host.find_first_not_of("0123456789.") == std::string::npos;
  return _host == "localhost" || _host == "[::1]" || (isNumeric && _host.starts_with("127."));
}

std::string Uri::ToString() const {
  return _scheme + "://" + _user + _host + _port + _path + (_query.empty() ? "" : "?") + _query + _fragment;
}

}  // namespace Veltrane

#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace Veltrane {

/// An absolute address: scheme://user@host:port/path?query#fragment.
class Uri {
 public:
  /// Throws std::invalid_argument for what is none. The message leaves the text out: addresses may hold keys.
  explicit Uri(std::string_view text);
  static std::optional<Uri> TryParse(std::string_view text);

  const std::string& Scheme() const { return _scheme; }  // in lower case, as is the host
  const std::string& Host() const { return _host; }
  /// The one that it names, else that of http or https, else -1.
  int Port() const;
  bool IsLoopback() const;

  /// Escaped, and at least "/".
  const std::string& Path() const { return _path; }
  /// Without its "?".
  const std::string& Query() const { return _query; }
  void SetQuery(std::string query) { _query = std::move(query); }

  std::string ToString() const;
  bool operator==(const Uri&) const = default;

 private:
  std::string _scheme, _user, _host, _port, _path, _query, _fragment;  // user, port and fragment with their marks
};

}  // namespace Veltrane

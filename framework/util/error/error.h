#pragma once

#include <any>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Veltrane {

/// The outcome of an asynchronous operation: an empty value, or null, means success.
///
///   void OnSaved(const Error* error) {
///     if (Error::IsNullOrEmpty(error)) return;
class Error {
 public:
  Error() = default;
  explicit Error(std::string msg) : Error(0, std::move(msg)) {}
  Error(std::string msg, std::string detail) : Error(0, std::move(msg), std::move(detail)) {}
  Error(std::int32_t code, std::string msg, std::string detail = "", std::any context = {})
      : Msg(std::move(msg)), Detail(std::move(detail)), Code(code), Context(std::move(context)) {}
  static Error WithContext(std::any context) { return Error(0, "", "", std::move(context)); }

  std::string Msg;  // for developers
  std::string Detail;
  std::optional<std::string> ClientMsg;       // for the player
  std::optional<std::string> ClientLocalize;  // the key of a localized text for the player
  std::int32_t Code = 0;
  std::any Context;  // the reporter's own error object, such as a backend error message

  bool HasError() const { return Code != 0 || !Msg.empty() || Context.has_value(); }
  static bool IsNullOrEmpty(const Error* error) { return !error || !error->HasError(); }
  /// Keeps ClientMsg and ClientLocalize.
  void Clear();

  /// "code: message: detail"; empty for success.
  std::string ToString() const;
  /// The inverse of ToString, provided the message contains no colon.
  static Error FromString(std::string_view text);
};

}  // namespace Veltrane

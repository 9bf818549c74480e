#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/object/type.h"
#include "framework/backend/login/contracts.h"

namespace Veltrane {

class IEventTracker;

/// Turns the backend's errors into tracking events; the same one at most once a minute.
class BaseErrorsTracker : public Engine::Object {
 public:
  static constexpr const char* AttrKeyEventError = "error";
  static constexpr const char* AttrKeyEventLogin = "login";
  static constexpr const char* AttrKeyEventErrorId = "error_id";
  static constexpr std::int64_t TrackErrorMinElapsedTime = 60;

  static void Describe(Engine::TypeBuilder<BaseErrorsTracker>& type);

 protected:
  void TrackError(const std::string& eventName, const Error& error);
  /// When true, the error counts as tracked.
  bool CanTrackError(const Error& error);

 private:
  std::int64_t _lastTrackedErrorTimestamp = 0;
  std::optional<std::string> _lastTrackedErrorId;
  IEventTracker* _eventTracker = nullptr;
};

class LoginErrorsTracker final : public BaseErrorsTracker, public ILoginErrorListener {
 public:
  static constexpr const char* EventNameLoginError = "errors.login_error";

  static void Describe(Engine::TypeBuilder<LoginErrorsTracker>& type);
  void OnLoginError(const Error& err) override { TrackError(EventNameLoginError, err); }
};

}  // namespace Veltrane

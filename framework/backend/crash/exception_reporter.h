#pragma once

#include <unordered_set>

#include "engine/object/console.h"
#include "engine/object/type.h"
#include "engine/scene/scene.h"
#include "framework/core/events/exception_reporter.h"

namespace Veltrane {

class IEventTracker;

/// Sends what is logged on the main thread as tracking events, each distinct message once until a scene loads.
class ExceptionReporter final : public Engine::Object, public IExceptionReporter, public IDisposable {
 public:
  static constexpr const char* EventName = "errors.enjin_exception";
  static constexpr std::size_t DefaultMaxStacktraceSize = 5000;
  static constexpr std::size_t DefaultMaxLogSize = 5000;
  static void Describe(Engine::TypeBuilder<ExceptionReporter>& type);

  static std::string GetExceptionHash(const std::string& logString, const std::string& stackTrace);
  /// At most so many UTF-16 units, never half a character, and then a marker.
  static std::string Cut(const std::string& text, std::size_t max);

  std::size_t MaxStacktraceSize = DefaultMaxStacktraceSize;
  std::size_t MaxLogSize = DefaultMaxLogSize;
  bool ShowAlertViewInAdminPanelBuilds = true;  // no build shows one yet

  bool ErrorLogActive() const override { return _errorLogActive; }
  void SetErrorLogActive(bool active) override { _errorLogActive = active; }
  bool ExceptionLogActive() const override { return _exceptionLogActive; }
  void SetExceptionLogActive(bool active) override { _exceptionLogActive = active; }
  void ReportHandledException(std::exception_ptr exception) override;
  void Dispose() override;

 private:
  void Init();
  void OnSceneLoaded(Engine::Scene&, Engine::LoadSceneMode) { _reported.clear(); }
  void HandleLog(const std::string& logString, const std::string& stackTrace, Engine::LogType logType);
  void TrackException(const std::string& logString, const std::string& stackTrace, bool handled);

  bool _errorLogActive = true;
  bool _exceptionLogActive = true;
  std::unordered_set<std::string> _reported;
  Engine::Ref<IEventTracker> _eventTracker;
};

}  // namespace Veltrane

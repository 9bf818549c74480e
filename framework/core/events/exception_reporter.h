#pragma once

#include <exception>

#include "engine/object/object.h"
#include "framework/util/types/disposable.h"

namespace Veltrane {

/// Reports logged errors and exceptions to the backend.
class IExceptionReporter {
 public:
  virtual ~IExceptionReporter() = default;
  virtual bool ErrorLogActive() const = 0;
  virtual void SetErrorLogActive(bool active) = 0;
  virtual bool ExceptionLogActive() const = 0;
  virtual void SetExceptionLogActive(bool active) = 0;
  /// For an exception that was caught and that the game goes on from. It is logged as a warning too.
  virtual void ReportHandledException(std::exception_ptr exception) = 0;
};

/// Only logs.
class EmptyExceptionReporter final : public Engine::Object, public IExceptionReporter, public IDisposable {
 public:
  bool ErrorLogActive() const override { return _errorLogActive; }
  void SetErrorLogActive(bool active) override { _errorLogActive = active; }
  bool ExceptionLogActive() const override { return _exceptionLogActive; }
  void SetExceptionLogActive(bool active) override { _exceptionLogActive = active; }
  void ReportHandledException(std::exception_ptr exception) override;

  bool IsEnabled() const { return _isEnabled; }
  void Enable() { _isEnabled = true; }
  void Disable() { _isEnabled = false; }
  void Dispose() override { Disable(); }

 private:
  bool _errorLogActive = false;
  bool _exceptionLogActive = false;
  bool _isEnabled = false;
};

}  // namespace Veltrane

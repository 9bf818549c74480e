/*
 * Logs a handled exception as a warning, whatever the enabled state and the log flags are.
 */
#include "framework/core/events/exception_reporter.h"

#include "engine/object/failure.h"
#include "framework/util/log/log.h"

namespace Veltrane {

void EmptyExceptionReporter::ReportHandledException(std::exception_ptr exception) {
  LogW("Reporting Handled Exception: " + Engine::Failure(exception).ToString());
}

}  // namespace Veltrane

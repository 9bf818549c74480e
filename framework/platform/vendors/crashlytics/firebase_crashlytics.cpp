/*
 * Stands in for crash reporting by writing the exception to the log.
 */
#include "framework/platform/vendors/crashlytics/firebase_crashlytics.h"

#include "framework/core/base/log.h"

namespace Veltrane {

void EmptyFirebaseCrashlytics::LogException(std::exception_ptr exception) {
  LogX(exception);
}

}  // namespace Veltrane

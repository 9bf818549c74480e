#include "framework/vendors/crashlytics/firebase_crashlytics.h"

#include "framework/util/log/log.h"

namespace Veltrane {

void EmptyFirebaseCrashlytics::LogException(std::exception_ptr exception) {
  LogX(exception);
}

}  // namespace Veltrane

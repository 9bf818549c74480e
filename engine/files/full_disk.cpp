/*
 * Tells write failures for lack of room from all others.
 */
#include "engine/files/full_disk.h"

#include <cerrno>
#include <filesystem>

#include "engine/object/console.h"

namespace Engine {

bool ReportIfDiskIsFull(const std::exception& failure) {
  const auto* error = dynamic_cast<const std::filesystem::filesystem_error*>(&failure);
  const int code = error ? error->code().value() : 0;
  // A used-up quota (EDQUOT) and a file over the size limit (EFBIG) count as full too.
  if (code != ENOSPC && code != EDQUOT && code != EFBIG) return false;
  Console::ErrorOnce("The disk is full: progress is not saved until there is room again");
  return true;
}

}  // namespace Engine

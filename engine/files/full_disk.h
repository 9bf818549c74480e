#pragma once

#include <exception>

namespace Engine {

/// A full disk fails every save from then on, so the log tells of it once in a run. False for any other failure, which
/// the caller reports.
bool ReportIfDiskIsFull(const std::exception& failure);

}  // namespace Engine

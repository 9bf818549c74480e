#pragma once

#include <exception>

namespace Engine {

/// Logs a full disk once per run, since every later save fails too. False for any other failure, which the caller
/// reports.
bool ReportIfDiskIsFull(const std::exception& failure);

}  // namespace Engine

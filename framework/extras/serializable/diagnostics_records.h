#pragma once

#include "framework/extras/serializable/core_records.h"

// The records of crash and exception reports, which have no messages.

namespace Veltrane::Serializable {

struct Diagnostics_CommonData_Device {
  static void Describe(Engine::TypeBuilder<Diagnostics_CommonData_Device>& type);
  std::optional<std::string> Os;
  std::optional<std::string> Model;
  std::optional<std::string> Language;
};

struct Diagnostics_CommonData_Client {
  static void Describe(Engine::TypeBuilder<Diagnostics_CommonData_Client>& type);
  std::optional<std::string> Version;
  std::optional<std::string> BundleVersion;
  std::optional<std::string> Language;
};

struct Diagnostics_CommonData {
  struct Types {
    using Device = Diagnostics_CommonData_Device;
    using Client = Diagnostics_CommonData_Client;
  };
  static void Describe(Engine::TypeBuilder<Diagnostics_CommonData>& type);
  std::optional<Diagnostics_CommonData_Device> Device;
  std::optional<Diagnostics_CommonData_Client> Client;
  std::optional<std::string> Platform;
  std::optional<TimestampSerializable> Ts;
  std::optional<std::string> UserId;
};

struct Diagnostics_ExceptionData {
  static void Describe(Engine::TypeBuilder<Diagnostics_ExceptionData>& type);
  std::optional<std::string> Uuid;
  std::optional<std::string> Log;
  std::optional<std::string> Stacktrace;
  std::optional<std::string> LoadedLevel;
  bool Handled = false;
};

struct Diagnostics_Exception {
  static void Describe(Engine::TypeBuilder<Diagnostics_Exception>& type);
  std::optional<Diagnostics_CommonData> CommonData;
  std::optional<Diagnostics_ExceptionData> ExceptionData;
};

struct Diagnostics_ExceptionsRequest {
  static void Describe(Engine::TypeBuilder<Diagnostics_ExceptionsRequest>& type);
  std::optional<RequestContext> Context;
  std::optional<std::vector<Diagnostics_Exception>> Exceptions;
};

struct Diagnostics_CrashData {
  static void Describe(Engine::TypeBuilder<Diagnostics_CrashData>& type);
  std::optional<std::string> Uuid;
  std::optional<std::string> Stacktrace;
  std::optional<std::string> Logcat;
  std::optional<std::string> Breadcrumb;
  std::optional<TimestampSerializable> RealCrashTime;
  std::optional<std::string> CrashBuildId;
};

struct Diagnostics_Crash {
  static void Describe(Engine::TypeBuilder<Diagnostics_Crash>& type);
  std::optional<Diagnostics_CommonData> CommonData;
  std::optional<Diagnostics_CrashData> CrashData;
};

struct Diagnostics_CrashRequest {
  static void Describe(Engine::TypeBuilder<Diagnostics_CrashRequest>& type);
  std::optional<RequestContext> Context;
  std::optional<Diagnostics_Crash> Crash;
};

struct Diagnostics : NoFields<Diagnostics> {
  struct Types {
    using CommonData = Diagnostics_CommonData;
    using ExceptionData = Diagnostics_ExceptionData;
    using Exception = Diagnostics_Exception;
    using ExceptionsRequest = Diagnostics_ExceptionsRequest;
    using CrashData = Diagnostics_CrashData;
    using Crash = Diagnostics_Crash;
    using CrashRequest = Diagnostics_CrashRequest;
  };
};

}  // namespace Veltrane::Serializable

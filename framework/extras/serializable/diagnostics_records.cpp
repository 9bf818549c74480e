/*
 * Gives the engine the field names of the diagnostics records, each paired with a member pointer.
 * Two families run in parallel: exceptions and crashes each have a data record, a record that puts
 * it beside CommonData, and a request that adds a Context. The text names are independent of the
 * identifiers, so a renamed member needs its string changed only if the described name is to
 * change too.
 */
#include "framework/extras/serializable/diagnostics_records.h"

namespace Veltrane::Serializable {

// Language is described here and in the client record as two separate fields; neither is filled
// from the other here.
void Diagnostics_CommonData_Device::Describe(Engine::TypeBuilder<Diagnostics_CommonData_Device>& type) {
  type.Field("Os", &Diagnostics_CommonData_Device::Os)
      .Field("Model", &Diagnostics_CommonData_Device::Model)
      .Field("Language", &Diagnostics_CommonData_Device::Language);
}

void Diagnostics_CommonData_Client::Describe(Engine::TypeBuilder<Diagnostics_CommonData_Client>& type) {
  type.Field("Version", &Diagnostics_CommonData_Client::Version)
      .Field("BundleVersion", &Diagnostics_CommonData_Client::BundleVersion)
      .Field("Language", &Diagnostics_CommonData_Client::Language);
}

void Diagnostics_CommonData::Describe(Engine::TypeBuilder<Diagnostics_CommonData>& type) {
  type.Field("Device", &Diagnostics_CommonData::Device)
      .Field("Client", &Diagnostics_CommonData::Client)
      .Field("Platform", &Diagnostics_CommonData::Platform)
      .Field("Ts", &Diagnostics_CommonData::Ts)
      .Field("UserId", &Diagnostics_CommonData::UserId);
}

// Uuid and Stacktrace are also in the crash data, whereas Log, LoadedLevel and Handled are
// described for exceptions alone.
void Diagnostics_ExceptionData::Describe(Engine::TypeBuilder<Diagnostics_ExceptionData>& type) {
  type.Field("Uuid", &Diagnostics_ExceptionData::Uuid)
      .Field("Log", &Diagnostics_ExceptionData::Log)
      .Field("Stacktrace", &Diagnostics_ExceptionData::Stacktrace)
      .Field("LoadedLevel", &Diagnostics_ExceptionData::LoadedLevel)
      .Field("Handled", &Diagnostics_ExceptionData::Handled);
}

void Diagnostics_Exception::Describe(Engine::TypeBuilder<Diagnostics_Exception>& type) {
  type.Field("CommonData", &Diagnostics_Exception::CommonData)
      .Field("ExceptionData", &Diagnostics_Exception::ExceptionData);
}

// The content is named Exceptions here and Crash, in the singular, in the crash request, so code
// that looks fields up by name has to treat the two requests differently.
void Diagnostics_ExceptionsRequest::Describe(Engine::TypeBuilder<Diagnostics_ExceptionsRequest>& type) {
  type.Field("Context", &Diagnostics_ExceptionsRequest::Context)
      .Field("Exceptions", &Diagnostics_ExceptionsRequest::Exceptions);
}

void Diagnostics_CrashData::Describe(Engine::TypeBuilder<Diagnostics_CrashData>& type) {
  type.Field("Uuid", &Diagnostics_CrashData::Uuid)
      .Field("Stacktrace", &Diagnostics_CrashData::Stacktrace)
      .Field("Logcat", &Diagnostics_CrashData::Logcat)
      .Field("Breadcrumb", &Diagnostics_CrashData::Breadcrumb)
      .Field("RealCrashTime", &Diagnostics_CrashData::RealCrashTime)
      .Field("CrashBuildId", &Diagnostics_CrashData::CrashBuildId);
}

void Diagnostics_Crash::Describe(Engine::TypeBuilder<Diagnostics_Crash>& type) {
  type.Field("CommonData", &Diagnostics_Crash::CommonData).Field("CrashData", &Diagnostics_Crash::CrashData);
}

void Diagnostics_CrashRequest::Describe(Engine::TypeBuilder<Diagnostics_CrashRequest>& type) {
  type.Field("Context", &Diagnostics_CrashRequest::Context).Field("Crash", &Diagnostics_CrashRequest::Crash);
}

}  // namespace Veltrane::Serializable

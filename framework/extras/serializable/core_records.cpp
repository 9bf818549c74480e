/*
 * Tells the engine's type system which members each record has, by pairing a text name with a
 * member pointer. The names are separate from the C++ identifiers, so renaming a member leaves its
 * described name as it was, and a member added to the header stays undescribed until it gets a
 * Field call here. Records without fields inherit an empty Describe from NoFields and do not
 * appear.
 */
#include "framework/extras/serializable/core_records.h"

namespace Veltrane::Serializable {

// The described name is lower case like the member, here and in the next two records, unlike the
// capitalised names further down.
void ByteStringSerializable::Describe(Engine::TypeBuilder<ByteStringSerializable>& type) {
  type.Field("bytes", &ByteStringSerializable::bytes);
}

// The value is described as a nested ByteStringSerializable, so its content sits one level deeper,
// under value and then bytes.
void AnySerializable::Describe(Engine::TypeBuilder<AnySerializable>& type) {
  type.Field("typeUrl", &AnySerializable::typeUrl).Field("value", &AnySerializable::value);
}

void TimestampSerializable::Describe(Engine::TypeBuilder<TimestampSerializable>& type) {
  type.Field("seconds", &TimestampSerializable::seconds).Field("nanos", &TimestampSerializable::nanos);
}

// UserId, SessionId and the three flags are plain values without a null state; the other fields
// are optional texts.
void RequestContext::Describe(Engine::TypeBuilder<RequestContext>& type) {
  type.Field("UserId", &RequestContext::UserId)
      .Field("SessionId", &RequestContext::SessionId)
      .Field("SecurityToken", &RequestContext::SecurityToken)
      .Field("Device", &RequestContext::Device)
      .Field("DeviceUid", &RequestContext::DeviceUid)
      .Field("Version", &RequestContext::Version)
      .Field("AdId", &RequestContext::AdId)
      .Field("AdIdEnabled", &RequestContext::AdIdEnabled)
      .Field("Platform", &RequestContext::Platform)
      .Field("Os", &RequestContext::Os)
      .Field("Language", &RequestContext::Language)
      .Field("Country", &RequestContext::Country)
      .Field("Rooted", &RequestContext::Rooted)
      .Field("AdminPanel", &RequestContext::AdminPanel);
}

// Payload is a byte record and Checksum a text; describing them neither computes nor compares the
// checksum.
void Json::Describe(Engine::TypeBuilder<Json>& type) {
  type.Field("Payload", &Json::Payload).Field("Checksum", &Json::Checksum);
}

void StatusDetails::Describe(Engine::TypeBuilder<StatusDetails>& type) {
  type.Field("Code", &StatusDetails::Code)
      .Field("Message", &StatusDetails::Message)
      .Field("Details", &StatusDetails::Details);
}

void Error_Data_TrackingInformation::Describe(Engine::TypeBuilder<Error_Data_TrackingInformation>& type) {
  type.Field("Id", &Error_Data_TrackingInformation::Id);
}

// In an Error, the path to the tracking id is Data, TrackingInformation, Id.
void Error_Data::Describe(Engine::TypeBuilder<Error_Data>& type) {
  type.Field("TrackingInformation", &Error_Data::TrackingInformation);
}

void Error_Maintenance::Describe(Engine::TypeBuilder<Error_Maintenance>& type) {
  type.Field("Title", &Error_Maintenance::Title)
      .Field("Message", &Error_Maintenance::Message)
      .Field("Button", &Error_Maintenance::Button);
}

void Error_ForceUpgrade::Describe(Engine::TypeBuilder<Error_ForceUpgrade>& type) {
  type.Field("StoreUrl", &Error_ForceUpgrade::StoreUrl)
      .Field("Title", &Error_ForceUpgrade::Title)
      .Field("Message", &Error_ForceUpgrade::Message);
}

void Error_Service::Describe(Engine::TypeBuilder<Error_Service>& type) {
  type.Field("Data", &Error_Service::Data);
}

// ErrorCase is described as a field of its own beside the optional records. An Error therefore
// carries the case and the records separately, and nothing here derives one from the other. A new
// kind of error needs its Field line here as well as its member and its enum value.
void Error::Describe(Engine::TypeBuilder<Error>& type) {
  type.Field("Data", &Error::Data)
      .Field("UnavailableError", &Error::UnavailableError)
      .Field("CancelledError", &Error::CancelledError)
      .Field("RpcError", &Error::RpcError)
      .Field("TimeoutError", &Error::TimeoutError)
      .Field("SessionLostError", &Error::SessionLostError)
      .Field("OfflineModeError", &Error::OfflineModeError)
      .Field("ClockChangeError", &Error::ClockChangeError)
      .Field("InvalidLinkDataError", &Error::InvalidLinkDataError)
      .Field("InvalidLinkProviderTokenError", &Error::InvalidLinkProviderTokenError)
      .Field("LinkLoginError", &Error::LinkLoginError)
      .Field("InvalidSecurityTokenError", &Error::InvalidSecurityTokenError)
      .Field("RootedDeviceError", &Error::RootedDeviceError)
      .Field("MaintenanceError", &Error::MaintenanceError)
      .Field("ForceUpgradeError", &Error::ForceUpgradeError)
      .Field("LoginRequiredError", &Error::LoginRequiredError)
      .Field("GameDataError", &Error::GameDataError)
      .Field("InvalidCountryError", &Error::InvalidCountryError)
      .Field("InvalidPlatformError", &Error::InvalidPlatformError)
      .Field("ServiceError", &Error::ServiceError)
      .Field("ErrorCase", &Error::ErrorCase);
}

void Ping_Request::Describe(Engine::TypeBuilder<Ping_Request>& type) {
  type.Field("Context", &Ping_Request::Context);
}

void Test_Request::Describe(Engine::TypeBuilder<Test_Request>& type) {
  type.Field("Message", &Test_Request::Message);
}

void Test_Response::Describe(Engine::TypeBuilder<Test_Response>& type) {
  type.Field("Message", &Test_Response::Message);
}

}  // namespace Veltrane::Serializable

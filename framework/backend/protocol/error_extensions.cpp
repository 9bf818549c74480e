#include "framework/backend/protocol/error_extensions.h"

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

namespace {

/// `select` is the accessor that makes the error one of its kind.
template <class Kind>
Rpc::Error CreateOfKind(Kind* (Rpc::Error::*select)(), const char* trackingId, const std::string& details) {
  Rpc::Error error;
  *error.mutable_data() = ErrorExtensions::CreateErrorData(trackingId, details);
  (error.*select)();
  return error;
}

}  // namespace

const Rpc::Error* ErrorExtensions::RpcError(const Error& error) {
  return std::any_cast<Rpc::Error>(&error.Context);
}

Error ErrorExtensions::ToError(const Rpc::Error& error) {
  return Error::WithContext(error);
}

std::string ErrorExtensions::CaseName(const Rpc::Error& error) {
  const auto* field = Rpc::Error::descriptor()->FindFieldByNumber(error.Error_case());
  return field ? StringUtils::ToCamelCase(field->name()) : "None";
}

Rpc::Error_Data ErrorExtensions::CreateErrorData(const std::string& trackingId, const std::string& details) {
  Rpc::Error_Data data;
  data.mutable_tracking_information()->set_id(trackingId);
  data.mutable_tracking_information()->set_details(details);
  return data;
}

Rpc::Error ErrorExtensions::CreateUnavailableError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_unavailable_error, "unavailable", details);
}
Rpc::Error ErrorExtensions::CreateCancelledError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_cancelled_error, "cancelled", details);
}
Rpc::Error ErrorExtensions::CreateRPCError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_rpc_error, "rpc", details);
}
Rpc::Error ErrorExtensions::CreateTimeoutError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_timeout_error, "timeout", details);
}
Rpc::Error ErrorExtensions::CreateSessionLostError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_session_lost_error, "session_lost", details);
}
Rpc::Error ErrorExtensions::CreateOfflineModeError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_offline_mode_error, "offline_mode", details);
}
Rpc::Error ErrorExtensions::CreateClockChangeError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_clock_change_error, "clock_change", details);
}
Rpc::Error ErrorExtensions::CreateInvalidLinkDataError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_invalid_link_data_error, "invalid_link_data", details);
}
Rpc::Error ErrorExtensions::CreateInvalidLinkProviderError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_invalid_link_provider_token_error, "invalid_link_provider_token", details);
}
Rpc::Error ErrorExtensions::CreateLinkLoginError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_link_login_error, "link_login_error", details);
}
Rpc::Error ErrorExtensions::CreateInvalidSecurityTokenError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_invalid_security_token_error, "invalid_security_token", details);
}
Rpc::Error ErrorExtensions::CreateRootedDeviceError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_rooted_device_error, "rooted_device", details);
}
Rpc::Error ErrorExtensions::CreateLoginRequiredError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_login_required_error, "login_required", details);
}
Rpc::Error ErrorExtensions::CreateGameDataError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_game_data_error, "game_data", details);
}
Rpc::Error ErrorExtensions::CreateInvalidCountryError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_invalid_country_error, "invalid_country", details);
}
Rpc::Error ErrorExtensions::CreateInvalidPlatformError(const std::string& details) {
  return CreateOfKind(&Rpc::Error::mutable_invalid_platform_error, "invalid_platform", details);
}

Rpc::Error ErrorExtensions::CreateMaintenanceError(const std::string& title, const std::string& message,
                                                   const std::string& button, const std::string& details) {
  Rpc::Error error = CreateOfKind(&Rpc::Error::mutable_maintenance_error, "maintenance", details);
  error.mutable_maintenance_error()->set_title(title);
  error.mutable_maintenance_error()->set_message(message);
  error.mutable_maintenance_error()->set_button(button);
  return error;
}

Rpc::Error ErrorExtensions::CreateForceUpgradeError(const std::string& title, const std::string& message,
                                                    const std::string& details) {
  Rpc::Error error = CreateOfKind(&Rpc::Error::mutable_force_upgrade_error, "force_upgrade", details);
  error.mutable_force_upgrade_error()->set_title(title);
  error.mutable_force_upgrade_error()->set_message(message);
  return error;
}

}  // namespace Veltrane

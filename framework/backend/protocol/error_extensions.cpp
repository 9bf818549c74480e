#include "framework/backend/protocol/error_extensions.h"

#include "QV/Rpc/Tarquil/errors.pb.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

Rpc::Error ErrorFactory::operator()(const std::string& details) const {
  Rpc::Error error;
  *error.mutable_data() = ErrorExtensions::CreateErrorData(TrackingId, details);
  error.GetReflection()->MutableMessage(&error, Rpc::Error::descriptor()->FindFieldByName(Field));
  return error;
}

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

Rpc::Error ErrorExtensions::CreateMaintenanceError(const std::string& title, const std::string& message,
                                                   const std::string& button, const std::string& details) {
  Rpc::Error error = ErrorFactory{"maintenance_error", "maintenance"}(details);
  error.mutable_maintenance_error()->set_title(title);
  error.mutable_maintenance_error()->set_message(message);
  error.mutable_maintenance_error()->set_button(button);
  return error;
}

Rpc::Error ErrorExtensions::CreateForceUpgradeError(const std::string& title, const std::string& message,
                                                    const std::string& details) {
  Rpc::Error error = ErrorFactory{"force_upgrade_error", "force_upgrade"}(details);
  error.mutable_force_upgrade_error()->set_title(title);
  error.mutable_force_upgrade_error()->set_message(message);
  return error;
}

}  // namespace Veltrane

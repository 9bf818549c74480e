/*
 * Turns a player's importance into text for the vendors' labels.
 */
#include "framework/vendors/user_importance.h"

#include "QV/Rpc/Tarquil/user_service.pb.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

std::string UserImportanceName(Rpc::User_Importance importance) {
  // A number that the enum does not know has no name, so its digits are used: an unknown 7 gives
  // "7".
  if (!Rpc::User_Importance_IsValid(importance)) return Engine::ToText(static_cast<int>(importance));
  return StringUtils::ToCamelCase(Engine::ToLower(Rpc::User_Importance_Name(importance)));
}

}  // namespace Veltrane

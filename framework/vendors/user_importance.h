#pragma once

#include <string>

#include "framework/backend/protocol/messages.h"

namespace Veltrane {

/// As the vendors' dashboards show it: "KillerWhale". The number of one that this build does not know.
std::string UserImportanceName(Rpc::User_Importance importance);

}  // namespace Veltrane

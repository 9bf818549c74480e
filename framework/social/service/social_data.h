#pragma once

#include "framework/backend/protocol/messages.h"
#include "framework/data/attr/attr.h"

namespace Veltrane {

/// The free-form data of a user's profile or presence. Another client wrote it: what is broken reads as empty, with a
/// warning.
Attr ReadSocialData(const google::protobuf::Any& data);

}  // namespace Veltrane

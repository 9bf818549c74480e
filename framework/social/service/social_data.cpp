/*
 * Converts a protobuf Any inside a catch for std::exception, so one bad payload does not stop its
 * reader. Something thrown that does not derive from std::exception still gets through.
 */
#include "framework/social/service/social_data.h"

#include "framework/data/attr/forms/any_extensions.h"
#include "framework/util/log/log.h"

namespace Veltrane {

Attr ReadSocialData(const google::protobuf::Any& data) {
  try {
    return AnyExtensions::ToAttr(&data);
  } catch (const std::exception& failure) {
    LogW(std::string("A user's data cannot be read: ") + failure.what());
    return AttrEmpty();
  }
}

}  // namespace Veltrane

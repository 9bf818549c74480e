/*
 * Accepts exactly "True" or "False" as a whole document, ahead of the JSON reader.
 */
#include "framework/data/attr/json_attr_parser.h"

namespace Veltrane {

std::optional<Attr> JsonAttrParser::Fix(std::string_view data) const {
  if (data == "True") return Attr(true);
  if (data == "False") return Attr(false);
  return std::nullopt;
}

}  // namespace Veltrane

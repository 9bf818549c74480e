/*
 * Turns an unlock value into a dictionary, directly or through its text; a failed parse is logged
 * with the item's Id, not thrown.
 */
#include "game/board/tiles/vanity_item.h"

#include "framework/data/attr/json_attr_parser.h"
#include "framework/util/log/log.h"

namespace Zelkin {

Veltrane::AttrDic VanityItem::UnlockDicValue() const {
  if (UnlockValue.IsDic()) return UnlockValue.AsDic();
  try {
    return Veltrane::JsonAttrParser::SimpleParse(UnlockStringValue()).AsDic();
  } catch (const std::exception& failure) {
    LogW("The unlock value of " + Id + " is no JSON: " + failure.what());
    return {};
  }
}

}  // namespace Zelkin

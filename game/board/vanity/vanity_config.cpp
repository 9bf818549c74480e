/*
 * Turns the vanity section of the configuration into tile and wheel skins and answers queries on
 * them. Parse reads the globals, then passes each list through ParseVanityItemList, which calls
 * the parser for its item type, drops entries that fail and files the rest under their ids. An
 * accepted item is shared between its typed map and AllVanityItems, so a change through one is
 * seen through the other.
 */
#include "game/board/vanity/vanity_config.h"

#include "engine/object/text.h"
#include "framework/util/log/log.h"
#include "game/model/tables/color_parser.h"

namespace Zelkin {

using Engine::Format, Veltrane::Attr, Veltrane::AttrDic;

namespace {

/// False when a required key is missing or the unlock type is unknown.
bool ParseVanityItem(const AttrDic& data, VanityItem& item) {
  // A missing key rejects the item without a log entry. display_order is read below but is not
  // required.
  for (const char* key : {"id", "name_tid", "unlock_type", "unlock_value"}) {
    if (!data.ContainsKey(key)) return false;
  }
  item.Id = data["id"].ToString();
  item.NameTid = data["name_tid"].ToString();
  item.UnlockValue = data["unlock_value"];
  item.DisplayOrder = data["display_order"].ToInt();

  using enum VanityItem::UnlockTypes;
  // Case and underscores do not count: "Unlock_By_Level" and "UnlockByLevel" both become
  // "unlockbylevel".
  std::string unlockType = Engine::ToLower(data["unlock_type"].ToString());
  std::erase(unlockType, '_');
  for (const auto& [name, type] : {std::pair("unlockbydefault", UnlockByDefault),
                                   {"unlockbylevel", UnlockByLevel},
                                   {"unlockbyreward", UnlockByReward},
                                   {"unlockbyad", UnlockByAd}}) {
    if (unlockType != name) continue;
    item.UnlockType = type;
    return true;
  }
  LogE("Error: Invalidy UnlockType " + unlockType + " in item " + item.Id);
  return false;
}

std::shared_ptr<CustomTile> ParseCustomTile(const AttrDic& data) {
  const auto tile = std::make_shared<CustomTile>();
  return ParseVanityItem(data, *tile) ? tile : nullptr;
}

std::shared_ptr<CustomWheel> ParseCustomWheel(const AttrDic& data) {
  const auto wheel = std::make_shared<CustomWheel>();
  if (!ParseVanityItem(data, *wheel)) return nullptr;
  wheel->Image = data["image"].ToString();
  // These colours may be unset; LetterSelector applies them only when all three are present, and
  // otherwise keeps the configured ones.
  wheel->LetterColor = ColorHelper::GetColor(data, "letter_color");
  wheel->PreviewColor = ColorHelper::GetColor(data, "preview_color");
  wheel->PreviewLetterColor = ColorHelper::GetColor(data, "preview_letter_color");
  return wheel;
}

template <class Item>
VanityConfig::ById<Item> ParseVanityItemList(std::shared_ptr<Item> (*parse)(const AttrDic&), const Attr& list,
                                             const char* className, const char* prefix,
                                             VanityConfig::ById<VanityItem>& all) {
  VanityConfig::ById<Item> items;
  for (const Attr& entry : list.AsList()) {
    const std::shared_ptr<Item> item = parse(entry.AsDic());
    if (!item) continue;
    // The prefix is checked first, so a misnamed item reserves no id. The duplicate check runs
    // against all, which tiles and wheels share; a second "tile_red" is logged and dropped while
    // the first stays.
    if (!item->Id.starts_with(prefix)) {
      LogE(Format("Error: Invalid {0} id: {1}, doesn't have {2} prefix", className, item->Id, prefix));
    } else if (all.contains(item->Id)) {
      LogE(Format("Error: Duplicated {0} id: {1}", className, item->Id));
    } else {
      all.Set(item->Id, item);
      items.Set(item->Id, item);
    }
  }
  return items;
}

}  // namespace

std::shared_ptr<CustomTile> VanityConfig::OpponentDefaultTile() const {
  // Searches Tiles rather than AllVanityItems, so the id of a wheel gives null just as an unknown
  // one does.
  const auto* tile = Tiles.Find(Global("opponent_default_tile").ToString());
  return tile ? *tile : nullptr;
}

// Keeps the order of AllVanityItems; a caller that wants DisplayOrder has to sort the result.
std::vector<std::shared_ptr<VanityItem>> VanityConfig::GetItemsByType(VanityItem::ItemType type) const {
  std::vector<std::shared_ptr<VanityItem>> items;
  for (const auto& [id, item] : AllVanityItems) {
    if (item->Type() == type) items.push_back(item);
  }
  return items;
}

Attr VanityConfig::Global(std::string_view name) const {
  const Attr* value = Globals.Find(name);
  return value ? *value : Veltrane::AttrValue();
}

std::shared_ptr<VanityConfig> VanityConfigParser::Parse(const Attr& data) {
  auto config = std::make_shared<VanityConfig>();
  config->Globals = GlobalsConfigParser::ParseGlobalJson(data["globals"]);
  config->Tiles = ParseVanityItemList(ParseCustomTile, data["tiles"], "CustomTile", "tile_", config->AllVanityItems);
  config->Wheels =
      ParseVanityItemList(ParseCustomWheel, data["wheels"], "CustomWheel", "wheel_", config->AllVanityItems);
  return config;
}

}  // namespace Zelkin

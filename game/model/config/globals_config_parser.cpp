#include "game/model/config/globals_config_parser.h"

#include "game/model/config/game_config.h"

namespace Zelkin {

using Veltrane::Attr;

void GlobalsConfigParser::Parse(const Attr& config) const {
  const Attr globals = config["globals"];
  _target.BannerGlobals = ParseGlobalJson(globals["banners"]);
  _target.BoosterGlobals = ParseGlobalJson(globals["boosters"]);
  _target.Globals = ParseGlobalJson(globals["globals"]);
  _target.TutorialGlobals = ParseGlobalJson(globals["tutorials"]);

  const GameModeData& played = _target.GameModeData;
  const Attr themes = config[Engine::ToLower(played.Key("{0}-theme-modifications"))];
  _target.ThemeModifications = ParseGlobalJson(themes[Engine::ToText(played.Theme)]);
}

GlobalsMap GlobalsConfigParser::ParseGlobalJson(const Attr& section) {
  GlobalsMap map;
  if (section.IsDic()) {
    for (const auto& [name, value] : section.AsDic()) map.Set(name, value.Clone());
  } else if (section.IsList()) {
    for (const Attr& entry : section.AsList()) {
      std::string name = entry["key"].ToValue<std::string>();
      if (!name.empty()) map.Set(std::move(name), entry["value"].Clone());
    }
  }
  return map;
}

}  // namespace Zelkin

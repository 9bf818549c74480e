#include "game/model/config/globals_config_parser.h"

#include "framework/data/attr/numbers/number_text.h"
#include "framework/util/log/log.h"
#include "game/model/config/game_config.h"

namespace Zelkin {

using Veltrane::Attr, Veltrane::AttrValueType;

namespace {

void Replace(const Attr& section, const std::string& name, const Attr& value) {
  if (section.IsDic()) {
    section.AsDic().Set(name, value);
    return;
  }
  for (const Attr& entry : section.AsList()) {
    if (entry["key"] == name) entry.AsDic().Set("value", value);
  }
}

Attr Correct(const Attr& section, const Attr& builtIn) {
  const Attr corrected = section.Clone();
  const GlobalsMap sent = GlobalsConfigParser::ParseGlobalJson(section);
  for (const auto& [name, usual] : GlobalsConfigParser::ParseGlobalJson(builtIn)) {
    const AttrValueType wanted = usual.AsValue().AttrValueType();
    const Attr* value = sent.Find(name);
    if (!value || wanted < AttrValueType::BOOL) continue;  // texts, lists and objects may be anything
    const AttrValueType type = value->AsValue().AttrValueType();
    if (type == wanted || type > AttrValueType::BOOL) continue;  // a number is a switch, too

    const bool isSwitch = wanted == AttrValueType::BOOL;
    const std::string text = Engine::ToLower(Engine::Trim(value->ToString()));
    if (isSwitch && (text == "true" || text == "false")) continue;
    const auto number = Veltrane::NumberText::Read<double>(text);
    Replace(corrected, name, number ? Attr(*number) : usual);  // as a text, 7.5 would read as the whole number 0
    if (number) continue;
    LogE(Engine::Format("The server's global \"{0}\" is \"{1}\", which is no {2}: the built-in {3} counts", name,
                        value->ToString(), isSwitch ? "switch" : "number", usual.ToString()));
  }
  return corrected;
}

}  // namespace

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

Veltrane::AttrDic GlobalsConfigParser::WithUsableGlobals(const Veltrane::AttrDic& config, const Attr& builtIn) {
  Veltrane::AttrDic corrected;
  for (const auto& [name, feature] : config) {
    Veltrane::AttrDic groups;
    for (const auto& [group, section] : feature.AsDic()) {
      const bool isOfGlobals = name == "globals" || group == "globals";
      groups.Set(group, isOfGlobals ? Correct(section, builtIn[name][group]) : section);
    }
    corrected.Set(name, feature.IsDic() ? groups : feature);
  }
  return corrected;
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

/*
 * Turns the globals sections of the configuration document into maps by name, and can replace sent
 * values that do not fit the built-in ones. Both jobs read a section through ParseGlobalJson, so
 * they accept the same forms and see the same names. Parse corrects nothing itself: where
 * correction is wanted, WithUsableGlobals has to run first and its result be parsed.
 */
#include "game/model/config/globals_config_parser.h"

#include "framework/data/attr/numbers/number_text.h"
#include "framework/util/log/log.h"
#include "game/model/config/game_config.h"

namespace Zelkin {

using Veltrane::Attr, Veltrane::AttrValueType;

namespace {

/// A global as it was sent, or the built-in value where that is a number or a switch and this is none.
Attr Usable(const std::string& name, const Attr& sent, const Attr& builtIn) {
  // The comparisons below depend on the order of AttrValueType: what is below BOOL is neither
  // switch nor number, and what is above it is a number. A sent 1 thus passes for a built-in
  // switch, while a sent true for a built-in number goes on to the text checks.
  const AttrValueType wanted = builtIn.AsValue().AttrValueType(), type = sent.AsValue().AttrValueType();
  // Texts, lists and objects may be anything, and a number is a switch, too
  if (wanted < AttrValueType::BOOL || type == wanted || type > AttrValueType::BOOL) return sent;

  const bool isSwitch = wanted == AttrValueType::BOOL;
  // The trimmed, lower-case text serves the checks only; a switch that passes is returned as it
  // was sent.
  const std::string text = Engine::ToLower(Engine::Trim(sent.ToString()));
  if (isSwitch && (text == "true" || text == "false")) return sent;
  if (const auto number = Veltrane::NumberText::Read<double>(text)) return *number;  // a text "7.5" would read as 0
  LogE(Engine::Format("The server's global \"{0}\" is \"{1}\", which is no {2}: the built-in {3} counts", name,
                      sent.ToString(), isSwitch ? "switch" : "number", builtIn.ToString()));
  return builtIn;
}

/// As a list, which every reader takes.
Attr Correct(const Attr& section, const Attr& builtIn) {
  const GlobalsMap usual = GlobalsConfigParser::ParseGlobalJson(builtIn);
  Veltrane::AttrList corrected;
  for (const auto& [name, value] : GlobalsConfigParser::ParseGlobalJson(section)) {
    // A name that the built-in section lacks has nothing to be measured against and passes
    // unchanged.
    const Attr* known = usual.Find(name);
    corrected.Add(Veltrane::AttrDic{{"key", name}, {"value", known ? Usable(name, value, *known) : value}});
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
  // The mode is put in lower case for this key, so STACKS reads "stacks-theme-modifications". The
  // theme below is looked up without that change.
  const Attr themes = config[Engine::ToLower(played.Key("{0}-theme-modifications"))];
  _target.ThemeModifications = ParseGlobalJson(themes[Engine::ToText(played.Theme)]);
}

Veltrane::AttrDic GlobalsConfigParser::WithUsableGlobals(const Veltrane::AttrDic& config, const Attr& builtIn) {
  Veltrane::AttrDic corrected;
  for (const auto& [name, feature] : config) {
    Veltrane::AttrDic groups;
    for (const auto& [group, section] : feature.AsDic()) {
      // This matches each group inside the feature "globals" and also a group called "globals"
      // inside another feature.
      const bool isOfGlobals = name == "globals" || group == "globals";
      groups.Set(group, isOfGlobals ? Correct(section, builtIn[name][group]) : section);
    }
    // A feature that is no object has no groups to correct. It is kept as it is, since the empty
    // groups would otherwise replace its value.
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
      // An entry without a key could not be looked up by name, so it is left out.
      if (!name.empty()) map.Set(std::move(name), entry["value"].Clone());
    }
  }
  return map;
}

}  // namespace Zelkin

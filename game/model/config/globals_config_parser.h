#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "framework/data/attr/attr.h"

namespace Zelkin {

class GameConfig;

/// The switches and numbers of one section, by name.
using GlobalsMap = Engine::OrderedMap<std::string, Veltrane::Attr>;

/// Reads the "globals" sections of the configuration document.
class GlobalsConfigParser {
 public:
  explicit GlobalsConfigParser(GameConfig& target) : _target(target) {}

  /// Fills the four globals maps from the document's "config", and the modifications for the played mode and theme.
  void Parse(const Veltrane::Attr& config) const;

  /// The "config" of a document, in which a global that is no number where the built-in one is, or no switch where that
  /// is one, has the built-in value. Each one is logged.
  static Veltrane::AttrDic WithUsableGlobals(const Veltrane::AttrDic& config, const Veltrane::Attr& builtIn);

  /// A section is an object, or a list of {"key", "value"}; anything else is empty. Values are deep copies.
  static GlobalsMap ParseGlobalJson(const Veltrane::Attr& section);

  /// For optional names: a missing one logs nothing.
  template <class T>
  static T GetGlobalOrDefaultValue(const GlobalsMap& globals, std::string_view name, T defaultValue) {
    const Veltrane::Attr* value = globals.Find(name);
    return value ? value->ToValue<T>() : defaultValue;
  }
  static std::string GetGlobalOrDefaultValue(const GlobalsMap& globals, std::string_view name,
                                             const char* defaultValue) {
    return GetGlobalOrDefaultValue<std::string>(globals, name, defaultValue);
  }
  template <class T>
  static std::vector<T> AttrToList(const Veltrane::Attr& list) {
    return list.AsList().ToList<T>();
  }

 private:
  GameConfig& _target;
};

}  // namespace Zelkin

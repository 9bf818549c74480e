#include "framework/platform/locale/culture_info.h"

#include <algorithm>

namespace Veltrane {

CultureInfo::CultureInfo(std::string name) : _name(std::move(name)) {
  static constexpr std::string_view kGroupsByPoint[] = {"es-ES", "de-DE", "tr-TR", "it-IT", "nl-NL", "id-ID", "pt-BR"};
  static constexpr std::string_view kGroupsBySpace[] = {"fr-FR", "pt-PT", "ru-RU"};
  const bool byPoint = std::ranges::count(kGroupsByPoint, _name);
  if (!byPoint && !std::ranges::count(kGroupsBySpace, _name)) return;
  _decimalSeparator = ",";
  _groupSeparator = byPoint ? "." : "\u00A0";
}

std::string CultureInfo::Format(const Engine::FormatValue& number, std::string_view pattern) const {
  std::string text;
  for (const char c : number.ToString(pattern)) {
    text += c == '.' ? _decimalSeparator : c == ',' ? _groupSeparator : std::string_view(&c, 1);
  }
  return text;
}

}  // namespace Veltrane

/*
 * Renders a text key to a string. Localize takes one of three paths: a literal is shown as it is
 * or in its format, a key with a manager is looked up in the table, and a key without one shows
 * its placeholder. Parameters are keys themselves and are rendered by the same Localize before
 * they go into the format. Formatting also updates the mutable _hasFormatError, though these
 * methods are const.
 */
#include "framework/platform/locale/text/localize_text_key.h"

#include "framework/core/services/services.h"
#include "framework/platform/locale/contracts.h"
#include "framework/platform/locale/localized_string_formatter.h"
#include "framework/util/log/log.h"

namespace Veltrane {

LocalizeTextKey& LocalizeTextKey::AddParam(LocalizeTextKey paramTextKey) {
  _params.push_back(std::move(paramTextKey));
  return *this;
}

LocalizeTextKey& LocalizeTextKey::AddParam(std::string paramKey, std::string placeholder) {
  return AddParam(LocalizeTextKey(std::move(paramKey), std::move(placeholder)));
}

LocalizeTextKey& LocalizeTextKey::AddParamKey(std::string paramKey) {
  return AddParam(LocalizeTextKey(std::move(paramKey)));
}

// The false makes it a literal, so a text that happens to equal a key is not translated.
LocalizeTextKey& LocalizeTextKey::AddParamText(std::string paramText) {
  return AddParam(LocalizeTextKey(std::move(paramText), false));
}

LocalizeTextKey& LocalizeTextKey::AddParamValue(const Engine::FormatValue& value, std::string format) {
  return AddParam(LocalizeTextKey(value.ToString(), false, std::move(format)));
}

LocalizeTextKey& LocalizeTextKey::ClearParams() {
  _params.clear();
  return *this;
}

std::string LocalizeTextKey::Localize() const {
  return Localize(Services::Instance() ? Services::Get().Resolve<ILocalizationManager>() : nullptr);
}

std::string LocalizeTextKey::Localize(const ILocalizationManager* localizationManager,
                                      const Engine::Object* context) const {
  // A literal needs no manager and does not use _params: the key is the one argument of its
  // format.
  if (!_needLocalize) return LiteralText();
  // Without a manager the parameters are still filled in, each with its own placeholder.
  return localizationManager ? LocalizeKey(*localizationManager, context) : GetPlaceholderText(ParameterOptions::None);
}

std::string LocalizeTextKey::LiteralText() const {
  if (IsEmpty()) return _placeholderText;
  // The key "75" with the format "{0}%" gives "75%".
  return _format.empty() ? _key : LocalizedStringFormatter::Format(_format, _hasFormatError, {_key});
}

std::string LocalizeTextKey::LocalizeKey(const ILocalizationManager& manager, const Engine::Object* context) const {
  if (IsEmpty()) {
    LogW("Trying to localize a Label without setting the key", context);
    return GetPlaceholderText(ParameterOptions::None);
  }
  const Localization& table = manager.Localization();
  // A key missing from the table falls back to the placeholder with its {0} kept, so "Level {0}"
  // reaches ReplaceParameters below and becomes "Level 12" there.
  std::string format;
  if (!table.Get(_key, format, ""))
    format = GetPlaceholderText(ParameterOptions::KeepFormatPlaceholder, table.FormatOptions, table.Language);
  using enum Localization::Options;
  if (table.FormatOptions == ShowKeys || table.FormatOptions == ShowPadding) return format;  // it has no {0} any more
  return ReplaceParameters(std::move(format), ParameterOptions::KeepFormatPlaceholder, &manager, context);
}

// Without a placeholder text the key itself is shown, so a missing translation can be seen on
// screen.
std::string LocalizeTextKey::GetPlaceholderText(ParameterOptions parameterOptions, Localization::Options options,
                                                std::string_view language) const {
  const std::string text =
      ReplaceParameters(_placeholderText.empty() ? _key : _placeholderText, parameterOptions, nullptr, nullptr);
  bool overrideText = false;
  return LocalizedStringFormatter::Decorate(_key, text, options, language, true, overrideText);
}

std::string LocalizeTextKey::ReplaceParameters(std::string format, ParameterOptions parameterOptions,
                                               const ILocalizationManager* manager,
                                               const Engine::Object* context) const {
  // The option to keep {0} counts only without a manager. LocalizeKey passes it together with its
  // manager and does get the parameters filled in.
  if (_params.empty() || (!manager && parameterOptions == ParameterOptions::KeepFormatPlaceholder)) return format;
  std::vector<std::string> texts;
  // The order of _params sets the numbers: the first one added is {0}. A null manager is passed
  // on, so the parameters show placeholders too.
  for (const LocalizeTextKey& param : _params) texts.push_back(param.Localize(manager, context));
  return LocalizedStringFormatter::Format(format, _hasFormatError, texts);
}

}  // namespace Veltrane

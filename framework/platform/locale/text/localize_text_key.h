#pragma once

#include <concepts>

#include "framework/platform/locale/localization.h"

namespace Veltrane {

class ILocalizationManager;

/// A text to show: a key to translate, the placeholder text for when there is no translation, and parameters, which
/// are such texts themselves.
///
///   LocalizeTextKey("level_title", "Level {0}").AddParamValue(12).Localize()
///   LocalizeTextKey("75", false, "{0}%")   // a literal text in a format
class LocalizeTextKey {
 public:
  static constexpr const char* PlaceholderLanguage = "en";
  enum class ParameterOptions { None = 0, KeepFormatPlaceholder = 2 };

  LocalizeTextKey() = default;
  explicit LocalizeTextKey(std::string key, std::string placeholderText = "", bool needLocalize = true,
                           std::string format = "")
      : _key(std::move(key)),
        _placeholderText(std::move(placeholderText)),
        _format(std::move(format)),
        _needLocalize(needLocalize) {}
  /// Without `needLocalize` the key itself is the text. (A template, so that a string literal is not taken for a bool.)
  LocalizeTextKey(std::string key, std::same_as<bool> auto needLocalize, std::string format = "")
      : LocalizeTextKey(std::move(key), "", needLocalize, std::move(format)) {}

  const std::string& Key() const { return _key; }
  const std::string& Format() const { return _format; }
  bool IsEmpty() const { return _key.empty(); }
  bool IsPlaceholderTextEmpty() const { return _placeholderText.empty(); }
  bool HasParameters() const { return !_params.empty(); }
  /// At the last rendering the text did not fit its parameters, and was shown unformatted.
  bool HasFormatError() const { return _hasFormatError; }
  /// With its {0}, {1} still in it.
  std::string PlaceholderText() const { return GetPlaceholderText(ParameterOptions::KeepFormatPlaceholder); }

  LocalizeTextKey& AddParam(LocalizeTextKey paramTextKey);
  LocalizeTextKey& AddParam(std::string paramKey, std::string placeholder);
  LocalizeTextKey& AddParamKey(std::string paramKey);
  /// Shown as it is.
  LocalizeTextKey& AddParamText(std::string paramText);
  /// The format has the value as its {0}.
  LocalizeTextKey& AddParamValue(const Engine::FormatValue& value, std::string format = "");
  LocalizeTextKey& ClearParams();

  /// In the current language; the placeholder while there are no services.
  std::string Localize() const;
  /// The same with a given manager, which may be null. `context` is named in the log.
  std::string Localize(const ILocalizationManager* localizationManager, const Engine::Object* context = nullptr) const;

 private:
  /// The key itself. An empty one without a placeholder clears a label.
  std::string LiteralText() const;
  std::string LocalizeKey(const ILocalizationManager& manager, const Engine::Object* context) const;
  std::string GetPlaceholderText(ParameterOptions parameterOptions,
                                 Localization::Options options = Localization::Options::None,
                                 std::string_view language = PlaceholderLanguage) const;
  std::string ReplaceParameters(std::string format, ParameterOptions parameterOptions,
                                const ILocalizationManager* manager, const Engine::Object* context) const;

  std::string _key, _placeholderText, _format;
  bool _needLocalize = true;
  std::vector<LocalizeTextKey> _params;
  mutable bool _hasFormatError = false;
};

}  // namespace Veltrane

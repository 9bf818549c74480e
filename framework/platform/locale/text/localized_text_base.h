#pragma once

#include "engine/scene/component.h"
#include "framework/platform/locale/text/localize_text_key.h"

namespace Veltrane {

/// Keeps a label showing a LocalizeTextKey: from its first frame on, and again when the player changes the language.
/// Without a key it leaves the label alone.
class LocalizedTextBase : public Engine::Component {
 public:
  struct ParameterDefinition {
    static void Describe(Engine::TypeBuilder<ParameterDefinition>& type);
    std::string Key, Placeholder;
  };
  static void Describe(Engine::TypeBuilder<LocalizedTextBase>& type);

  /// What the label shows.
  virtual const std::string& Text() const = 0;
  virtual void SetText(std::string text) = 0;

  // Each replaces the key in use and renders at once.
  void SetTextKey(std::string key, std::string defaultValue = "", std::string format = "");
  void SetLocalizedTextKey(LocalizeTextKey key);
  /// A number or a text that needs no translation; the format has it as its {0}.
  void SetTextValue(const Engine::FormatValue& value, std::string format = "");

  /// The key in use, at first that of the template; null without one. Call LocalizeText after changing it.
  LocalizeTextKey* GetLocalizedTextKey();
  void LocalizeText();
  void LocalizeText(const ILocalizationManager* manager);
  /// Goes back to the template's key and shows its placeholder.
  void ResetPlaceholder();

  // As the template has them
  const std::string& Key() const { return _key; }
  const std::string& Placeholder() const { return _placeholderText; }
  bool HasParameters() const { return !_parameters.empty(); }
  bool HasFormatError() const { return _localizeTextKey && _localizeTextKey->HasFormatError(); }

  /// That of the services, unless another is set.
  ILocalizationManager* LocalizationManager() const { return _localizationManager.Get(); }
  void SetLocalizationManager(ILocalizationManager* manager);

 protected:
  void OnAwake() override;
  void OnStart() override { LocalizeText(); }
  void OnDestroy() override { SetLocalizationManager(nullptr); }

 private:
  void BuildLocalizedKey();
  void SetupLocalizationManager();
  void OnChangeLanguage() { LocalizeText(); }

  std::string _key, _placeholderText;
  std::vector<ParameterDefinition> _parameters;
  std::optional<LocalizeTextKey> _localizeTextKey;
  Engine::Ref<ILocalizationManager> _localizationManager;
};

}  // namespace Veltrane

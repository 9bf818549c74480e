/*
 * Keeps a label in step with its key. The key comes from the template when first needed or from a
 * setter, is rendered with the manager, has its backslash escapes replaced and goes to the derived
 * class through SetText. The manager is fetched from the services on first use, and its Loaded
 * event renders the text again.
 */
#include "framework/platform/locale/text/localized_text_base.h"

#include <charconv>

#include "engine/object/record.h"
#include "framework/core/services/services.h"
#include "framework/platform/locale/contracts.h"

namespace Veltrane {

namespace {

/// Replaces \n, \t, \u00e9, \xe9 and a backslash before a sign. Null when an escape is broken.
std::optional<std::string> Unescape(std::string_view text) {
  // The two strings match by position: 'n' is at index 4 of the letters, and index 4 of the
  // controls is the line feed.
  static constexpr std::string_view kLetters = "abefnrtv", kControls = "\a\b\x1b\f\n\r\t\v";
  std::u16string plain;  // two \u escapes may make one letter
  for (std::size_t at; (at = text.find('\\')) != std::string_view::npos;) {
    if (at + 1 == text.size()) return std::nullopt;
    plain += Engine::ToUtf16(text.substr(0, at));
    const char kind = text[at + 1];
    // Its bytes stay at the front of the text and are converted whole with the next piece.
    if (static_cast<unsigned char>(kind) >= 0x80) {  // a longer character: only the backslash goes
      text.remove_prefix(at + 1);
      continue;
    }
    text.remove_prefix(at + 2);
    if (kind == 'u' || kind == 'x') {
      const std::size_t digits = kind == 'u' ? 4 : 2;
      std::uint16_t unit = 0;
      if (text.size() < digits ||
          std::from_chars(text.data(), text.data() + digits, unit, 16).ptr != text.data() + digits)
        return std::nullopt;
      plain += static_cast<char16_t>(unit);
      text.remove_prefix(digits);
    } else if (const std::size_t letter = kLetters.find(kind); letter != std::string_view::npos) {
      plain += static_cast<char16_t>(kControls[letter]);
    } else if (!std::isalnum(static_cast<unsigned char>(kind))) {
      plain += static_cast<char16_t>(kind);
    } else {
      // A letter or digit without a meaning, as in \q or \7, makes the whole text count as broken.
      return std::nullopt;
    }
  }
  // What follows the last escape is UTF-8 already and is appended unchanged, so a text without a
  // backslash is not converted at all.
  return Engine::ToUtf8(plain).append(text);
}

}  // namespace

void LocalizedTextBase::ParameterDefinition::Describe(Engine::TypeBuilder<ParameterDefinition>& type) {
  type.Field("key", &ParameterDefinition::Key).Field("placeholder", &ParameterDefinition::Placeholder).Short("key");
}

void LocalizedTextBase::Describe(Engine::TypeBuilder<LocalizedTextBase>& type) {
  type.Base<Engine::Component>()
      .Field("key", &LocalizedTextBase::_key)
      .Field("placeholder", &LocalizedTextBase::_placeholderText)
      .Field("parameters", &LocalizedTextBase::_parameters)
      .Field("Key", &LocalizedTextBase::_key, Engine::FormerName())
      .Field("Parameters", &LocalizedTextBase::_parameters, Engine::FormerName());
}

void LocalizedTextBase::OnAwake() {
  if (GetLocalizedTextKey()) LocalizeText();  // an object made in mid-frame is drawn before it starts
}

void LocalizedTextBase::SetTextKey(std::string key, std::string defaultValue, std::string format) {
  SetLocalizedTextKey(LocalizeTextKey(std::move(key), std::move(defaultValue), true, std::move(format)));
}

void LocalizedTextBase::SetLocalizedTextKey(LocalizeTextKey key) {
  _localizeTextKey = std::move(key);
  LocalizeText();
}

void LocalizedTextBase::SetTextValue(const Engine::FormatValue& value, std::string format) {
  SetLocalizedTextKey(LocalizeTextKey(value.ToString(), false, std::move(format)));
}

// The template's key is built only while no other is set, so one set before the label awakes is
// kept.
LocalizeTextKey* LocalizedTextBase::GetLocalizedTextKey() {
  if (!_localizeTextKey) BuildLocalizedKey();
  return _localizeTextKey ? &*_localizeTextKey : nullptr;
}

void LocalizedTextBase::BuildLocalizedKey() {
  // Without a template key nothing changes, and a key set by code stays in use.
  if (_key.empty()) return;
  _localizeTextKey.emplace(_key, _placeholderText);
  for (const auto& [key, placeholder] : _parameters) {
    // A parameter lacking its key or placeholder is left out, and those after it move down a
    // number.
    if (!key.empty() && !placeholder.empty()) _localizeTextKey->AddParam(key, placeholder);
  }
}

void LocalizedTextBase::LocalizeText() {
  SetupLocalizationManager();
  LocalizeText(LocalizationManager());
}

void LocalizedTextBase::LocalizeText(const ILocalizationManager* manager) {
  const LocalizeTextKey* key = GetLocalizedTextKey();
  if (!key) return;
  const std::string text = key->Localize(manager, this);
  // The escapes are replaced after the parameters are in, so they work in parameter texts too. A
  // text with a broken escape is shown as it is, not half converted.
  SetText(Unescape(text).value_or(text));
}

void LocalizedTextBase::ResetPlaceholder() {
  BuildLocalizedKey();
  // The null manager brings out the placeholder even when this component has a manager of its own.
  LocalizeText(nullptr);
}

// While there are no services the manager stays null, and the next rendering tries again.
void LocalizedTextBase::SetupLocalizationManager() {
  if (!_localizationManager && Services::Instance())
    SetLocalizationManager(Services::Get().Resolve<ILocalizationManager>());
}

void LocalizedTextBase::SetLocalizationManager(ILocalizationManager* manager) {
  const auto handler = Engine::Method<&LocalizedTextBase::OnChangeLanguage>(this);
  // The handler has to leave the old manager before the pointer is replaced. OnDestroy relies on
  // this by passing null.
  if (_localizationManager) _localizationManager->Loaded() -= handler;
  _localizationManager = manager;
  // When the device's language is always used, the label does not listen for later loads.
  if (manager && !manager->UseAlwaysDeviceLanguage()) manager->Loaded() += handler;
}

}  // namespace Veltrane

/*
 * Binds a player name generator that is chosen and fed by the installer's settings.
 * InstallBindings only registers a method; when that runs, it splits the text asset into names and
 * builds a list or Markov generator from them.
 */
#include "framework/social/names/random_gen_installer.h"

#include "framework/core/container/container_extensions.h"
#include "framework/social/names/player_name_generators.h"
#include "framework/util/text/string_utils.h"

namespace Veltrane {

void Describe(Engine::EnumBuilder<RandomGenInstaller::GeneratorType>& values) {
  using enum RandomGenInstaller::GeneratorType;
  values.Values<List, Markov>();
}

void RandomGenInstaller::SettingsData::Describe(Engine::TypeBuilder<SettingsData>& type) {
  type.Field("playerNames", &SettingsData::PlayerNames).Field("playerNameType", &SettingsData::PlayerNameType);
}

void RandomGenInstaller::Describe(Engine::TypeBuilder<RandomGenInstaller>& type) {
  type.Base<Installer>().Field("settings", &RandomGenInstaller::Settings);
}

void RandomGenInstaller::InstallBindings(IBindingContainer& container) {
  // The lambda holds its own copy of the settings, so it does not depend on the installer staying
  // alive, and later changes to Settings do not reach it. The text asset itself is shared, not
  // copied.
  Bind<IPlayerNameGenerator>(container).ToMethod([settings = Settings] { return CreatePlayerNameGenerator(settings); });
}

std::shared_ptr<IPlayerNameGenerator> RandomGenInstaller::CreatePlayerNameGenerator(const SettingsData& settings) {
  // Thrown when the bound method runs, not by InstallBindings.
  if (!settings.PlayerNames) throw std::logic_error("Invalid player names configuration for RandomGenInstaller");
  const auto lines = StringUtils::SplitLines(settings.PlayerNames->Text);
  const std::vector<std::string> names(lines.begin(), lines.end());
  switch (settings.PlayerNameType) {
    case GeneratorType::List:
      return std::make_shared<ListPlayerNameGenerator>(names);
    case GeneratorType::Markov:
      return std::make_shared<MarkovPlayerNameGenerator>(names);
  }
  // Both named types have returned by now, so this is reached only when the setting holds a number
  // that is neither of them.
  throw std::out_of_range("PlayerNameType");
}

}  // namespace Veltrane

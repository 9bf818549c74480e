#pragma once

#include <vector>

#include "engine/frame/routine.h"
#include "engine/object/type.h"

namespace Engine {
class AudioMixer;
}
namespace Veltrane {
class ICoroutineRunner;
}

namespace Zelkin {

/// Which volumes of a mixer each switch silences.
struct AudioMixerConfig {
  static void Describe(Engine::TypeBuilder<AudioMixerConfig>& type);
  std::shared_ptr<Engine::AudioMixer> AudioMixer;
  std::vector<std::string> MusicVolumeParams, SfxVolumeParams;
};

/// The player's switches for music and sounds. They belong to the device; a setter has them written at once.
class IAudioSettingsScreenManager {
 public:
  virtual ~IAudioSettingsScreenManager() = default;
  /// Silences both without changing the switches.
  virtual bool Muted() const = 0;
  virtual void SetMuted(bool muted) = 0;
  virtual bool MusicEnabled() const = 0;
  virtual void SetMusicEnabled(bool enabled) = 0;
  virtual bool SfxEnabled() const = 0;
  virtual void SetSfxEnabled(bool enabled) = 0;
};

class AudioSettingsScreenManager final : public Engine::Object, public IAudioSettingsScreenManager {
 public:
  static void Describe(Engine::TypeBuilder<AudioSettingsScreenManager>& type);
  static constexpr const char* MusicEnabledPreferenceKey = "music_enabled";
  static constexpr const char* SfxEnabledPreferenceKey = "sfx_enabled";
  static constexpr float MinMixerValue = -80;  // decibels

  std::vector<AudioMixerConfig> AudioMixersConfigs;

  bool Muted() const override { return _muted; }
  void SetMuted(bool muted) override;
  bool MusicEnabled() const override;
  void SetMusicEnabled(bool enabled) override;
  bool SfxEnabled() const override;
  void SetSfxEnabled(bool enabled) override;

 private:
  enum class AudioMixerChannel { Music, Sfx };

  void OnServiceInitializer();
  Engine::Routine ApplySwitches();
  void Apply(AudioMixerChannel channel, bool isOn) const;

  Veltrane::ICoroutineRunner* _coroutineRunner = nullptr;
  bool _muted = false;
};

}  // namespace Zelkin

#pragma once

#include <string>
#include <string_view>

#include "engine/object/asset.h"
#include "engine/object/ordered_map.h"

namespace Engine {

/// Named volumes in decibels, as the designer set them:
///
///   { "class": "AudioMixer", "volumes": { "Music": -6, "Sfx": 0 } }
///
/// Every sound plays through one of them. The program may override a value and clear the override again.
class AudioMixer : public Asset {
 public:
  static constexpr float kSilence = -80;

  static void Describe(TypeBuilder<AudioMixer>& type);

  bool Has(std::string_view name) const { return _volumes.contains(name); }
  /// The effective volume; 0 for an unknown name.
  float Volume(std::string_view name) const;
  /// An unknown name is logged once and has no effect.
  void SetVolume(std::string_view name, float decibels);
  void ClearVolume(std::string_view name);
  /// The volume as a linear factor; 0 at or below kSilence.
  float Gain(std::string_view name) const;

 private:
  OrderedMap<std::string, float> _volumes;
  OrderedMap<std::string, float> _overrides;
};

}  // namespace Engine

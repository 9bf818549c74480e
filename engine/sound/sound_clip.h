#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/object/asset.h"

namespace Engine {

/// A recorded sound, in the one form that the speaker takes: 44100 times a second a sample for the left and one for the
/// right. Read from content/sounds/*.wav of any rate and width.
class SoundClip : public Asset {
 public:
  static constexpr int kRate = 44100;
  static void Describe(TypeBuilder<SoundClip>& type);
  /// Lets Resources find clips.
  static void AddReader();

  double Seconds() const { return static_cast<double>(Samples.size() / 2) / kRate; }
  /// The same sound, higher and shorter by this factor.
  std::shared_ptr<SoundClip> Pitched(float factor) const;

  std::vector<std::int16_t> Samples;
};

}  // namespace Engine

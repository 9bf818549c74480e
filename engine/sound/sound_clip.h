#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/files/file.h"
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

  std::span<const std::int16_t> Samples() const { return {_samples.get(), _count}; }
  double Seconds() const { return static_cast<double>(_count / 2) / kRate; }
  /// The same sound, higher and shorter by this factor.
  std::shared_ptr<SoundClip> Pitched(float factor) const;

 private:
  void ReadFile(const Path& file);
  /// A file that has the speaker's form already is played where it lies, so that music costs no time to load.
  bool MapFile(const Path& file);

  std::shared_ptr<const std::int16_t> _samples;  // as they were read, or made
  std::size_t _count = 0;
};

}  // namespace Engine

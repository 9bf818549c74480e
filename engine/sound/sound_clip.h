#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "engine/files/file.h"
#include "engine/object/asset.h"

namespace Engine {

struct ContentFile;

/// A sound in the speaker's format: 44100 Hz, interleaved stereo. Loaded from content/sounds/*.wav of any sample rate
/// and bit depth.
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
  void Read(const ContentFile& file);
  /// Memory-maps a file that is already in the speaker's format, so that music loads instantly.
  bool MapFile(const Path& file);

  std::shared_ptr<const std::int16_t> _samples;  // mapped or allocated
  std::size_t _count = 0;
};

}  // namespace Engine

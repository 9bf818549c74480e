#pragma once

#include <memory>

#include "engine/math/vec2_int.h"
#include "engine/ui/graphics/image.h"

namespace Zelkin {

/// A picture that is blurred once, on request, and then costs no more than any other.
class StaticBlurredImage final : public Engine::RawImage {
 public:
  static void Describe(Engine::TypeBuilder<StaticBlurredImage>& type);
  enum class DesamplingRate { None = 0, x1 = 1, x2 = 2, x4 = 4, x8 = 8 };

  /// Shows a blurred copy of what it shows now, so a second call blurs it further.
  void ApplyBlur();
  /// Drops the picture.
  void Release() { Picture = _capturedTexture = nullptr; }
  const std::shared_ptr<Engine::Picture>& CapturedTexture() const { return _capturedTexture; }
  /// The picture's size divided by the rate, to the nearest powers of two; zero without a picture or a canvas.
  Engine::Vec2Int GetDesamplingSize(DesamplingRate rate) const;

  void OnPaint(Engine::Painter& painter) override;

 private:
  float _blur = 1;  // the radius of one pass, in pixels of the work size
  int _iterations = 1;
  DesamplingRate _desamplingRate = DesamplingRate::x1;  // of the result
  DesamplingRate _reductionRate = DesamplingRate::x1;   // of the work size
  std::shared_ptr<Engine::Picture> _capturedTexture;
};
void Describe(Engine::EnumBuilder<StaticBlurredImage::DesamplingRate>& values);

}  // namespace Zelkin

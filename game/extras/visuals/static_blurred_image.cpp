/*
 * Replaces the shown picture with a blurred copy. ApplyBlur scales it to a work size, blurs that
 * in passes and scales the outcome to the result size; both sizes come from GetDesamplingSize.
 * Painting afterwards is that of a plain RawImage.
 */
#include "game/extras/visuals/static_blurred_image.h"

#include <bit>

#include "engine/ui/canvas/canvas.h"

namespace Zelkin {

namespace {

int ClosestPowerOfTwo(int value) {
  // The lower bound of 1 matters: bit_floor of 0 is 0, and a negative value would turn into a huge
  // unsigned one.
  const auto below = static_cast<int>(std::bit_floor(static_cast<unsigned>(std::max(1, value))));
  // For 90 the distances are 26 to 64 and 38 to 128, so 64 wins; 100 goes to 128. A tie such as 96
  // goes up.
  return value - below < below * 2 - value ? below : below * 2;
}

}  // namespace

void Describe(Engine::EnumBuilder<StaticBlurredImage::DesamplingRate>& values) {
  using enum StaticBlurredImage::DesamplingRate;
  values.Values<None, x1, x2, x4, x8>();
}

void StaticBlurredImage::Describe(Engine::TypeBuilder<StaticBlurredImage>& type) {
  type.Base<RawImage>()
      .Field("blur", &StaticBlurredImage::_blur)
      .Field("iterations", &StaticBlurredImage::_iterations)
      .Field("desamplingRate", &StaticBlurredImage::_desamplingRate)
      .Field("reductionRate", &StaticBlurredImage::_reductionRate)
      .Operation("ApplyBlur", &StaticBlurredImage::ApplyBlur)
      .Operation("Release", &StaticBlurredImage::Release);
}

Engine::Vec2Int StaticBlurredImage::GetDesamplingSize(DesamplingRate rate) const {
  if (!Picture || !Engine::Canvas::Of(Host())) return {};
  // None keeps the exact size, whereas x1 still rounds to powers of two.
  if (rate == DesamplingRate::None) return {Picture->Width(), Picture->Height()};
  // The enum's numbers are the divisors: 300 x 200 at x2 is 150 x 100, which becomes 128 x 128.
  const int divisor = static_cast<int>(rate);
  return {ClosestPowerOfTwo(Picture->Width() / divisor), ClosestPowerOfTwo(Picture->Height() / divisor)};
}

void StaticBlurredImage::ApplyBlur() {
  const Engine::Vec2Int workSize = GetDesamplingSize(_reductionRate), resultSize = GetDesamplingSize(_desamplingRate);
  // Without a picture or a canvas the size is zero, so this also protects the dereference below.
  if (resultSize.X == 0) return;
  auto work = Picture->Scaled(workSize.X, workSize.Y);
  for (int pass = 0; pass < std::max(1, _iterations); ++pass) work = work->Blurred(_blur);
  // Both members share one picture, so Release has to clear both to let go of it.
  Picture = _capturedTexture = work->Scaled(resultSize.X, resultSize.Y);
}

void StaticBlurredImage::OnPaint(Engine::Painter& painter) {
  // Below one step of an eight-bit alpha nothing would be visible, so the drawing is spared.
  if (Picture && Color.A >= 1 / 255.0f) RawImage::OnPaint(painter);
}

}  // namespace Zelkin

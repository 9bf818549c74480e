/*
 * Resizes and blurs bitmaps that hold either one byte of coverage or a 32-bit color per pixel; an
 * empty Colors marks the first kind. Both operations work along one axis at a time, which takes
 * far fewer reads than a square of neighbors for each pixel. Scaled computes its weights with
 * TapsOf and Blurred uses running sums. Code that writes pixels ends with Seal, which gives the
 * bitmap a new id and works out whether it is opaque.
 */
#include "engine/draw/bitmap.h"

#include <algorithm>
#include <atomic>
#include <cmath>

namespace Engine {

namespace {

/// Resampling filter taps along one axis: the source pixels and weights for each output pixel.
struct Taps {
  // May be negative or reach past the last pixel; whoever reads the source has to clamp.
  std::vector<int> First;
  std::vector<float> Shares;  // `Count` weights per output pixel
  int Count = 0;
};

float Cubic(float x) {
  x = std::abs(x);
  if (x < 1) return (1.5f * x - 2.5f) * x * x + 1;
  return x < 2 ? ((-0.5f * x + 2.5f) * x - 4) * x + 2 : 0;
}

Taps TapsOf(int from, int to) {
  Taps taps;
  const float step = static_cast<float>(from) / static_cast<float>(to);
  // Shrinking widens the kernel so that every source pixel counts; enlarging keeps it at 1. From
  // 100 to 50 pixels the step and spread are 2 and Count is 9. Output pixel 0 then has its center
  // at 0.5 and its first tap at -3. Both sizes must be above 0.
  const float spread = std::max(step, 1.0f);
  taps.Count = static_cast<int>(std::ceil(spread * 4)) + 1;
  taps.First.resize(static_cast<std::size_t>(to));
  taps.Shares.resize(static_cast<std::size_t>(to) * static_cast<std::size_t>(taps.Count));
  for (int at = 0; at < to; ++at) {
    const float center = (static_cast<float>(at) + 0.5f) * step - 0.5f;
    const int first = static_cast<int>(std::ceil(center - spread * 2));
    float* shares = &taps.Shares[static_cast<std::size_t>(at) * static_cast<std::size_t>(taps.Count)];
    float sum = 0;
    for (int i = 0; i < taps.Count; ++i) sum += shares[i] = Cubic((static_cast<float>(first + i) - center) / spread);
    // Makes the weights add up to 1, so that an even area keeps its value.
    for (int i = 0; i < taps.Count; ++i) shares[i] /= sum;
    taps.First[static_cast<std::size_t>(at)] = first;
  }
  return taps;
}

// Atomic, so that bitmaps sealed on different threads get different ids. The first is 1.
std::uint64_t NewId() {
  static std::atomic<std::uint64_t> last = 0;
  return ++last;
}

}  // namespace

// Boxes that do not overlap give a Right below Left or a Bottom below Top, so callers have to
// check for that.
PixelBox PixelBox::Intersect(const PixelBox& other) const {
  return {std::max(Left, other.Left), std::max(Top, other.Top), std::min(Right, other.Right),
          std::min(Bottom, other.Bottom)};
}

Bitmap::Bitmap(int width, int height, bool hasColors) : Width(width), Height(height) {
  const std::size_t count = static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
  if (hasColors) {
    Colors.resize(count, 0);
  } else {
    Coverage.resize(count);
  }
}

// Makes a color bitmap but passes no fill value, unlike the constructor. Write every pixel, then
// call Seal.
Bitmap Bitmap::Unfilled(int width, int height) {
  Bitmap bitmap;
  bitmap.Width = width;
  bitmap.Height = height;
  bitmap.Colors.resize(static_cast<std::size_t>(width) * static_cast<std::size_t>(height));
  return bitmap;
}

// Has to follow the last change to the pixels, since IsOpaque is not updated by later writes. A
// bitmap of coverage is never opaque.
void Bitmap::Seal() {
  Id = NewId();
  IsOpaque = !Colors.empty() &&
             std::all_of(Colors.begin(), Colors.end(), [](std::uint32_t color) { return color >> 24 == 255; });
}

Bitmap Bitmap::Scaled(const PixelBox& part, int width, int height) const {
  if (part == PixelBox{0, 0, width, height} && width == Width && height == Height) return *this;
  const int channels = Colors.empty() ? 1 : 4;
  const auto read = [&](int x, int y, int channel) {
    const std::size_t at = static_cast<std::size_t>(y) * static_cast<std::size_t>(Width) + static_cast<std::size_t>(x);
    return static_cast<float>(channels == 1 ? Coverage[at] : (Colors[at] >> (8 * channel)) & 255);
  };
  const Taps across = TapsOf(part.Width(), width), down = TapsOf(part.Height(), height);
  const auto rowSize = static_cast<std::size_t>(width * channels);
  std::vector<float> rows(rowSize * static_cast<std::size_t>(part.Height()));
  for (int y = 0; y < part.Height(); ++y) {
    float* row = &rows[rowSize * static_cast<std::size_t>(y)];
    for (int x = 0; x < width; ++x) {
      const float* shares = &across.Shares[static_cast<std::size_t>(x * across.Count)];
      for (int i = 0; i < across.Count; ++i) {
        if (shares[i] == 0) continue;
        // Clamped to the part, not to the whole bitmap, so pixels beside the part do not bleed
        // into its edges.
        const int from = part.Left + std::clamp(across.First[static_cast<std::size_t>(x)] + i, 0, part.Width() - 1);
        for (int channel = 0; channel < channels; ++channel)
          row[x * channels + channel] += shares[i] * read(from, part.Top + y, channel);
      }
    }
  }
  Bitmap result(width, height, channels == 4);
  std::vector<float> sums(rowSize);
  for (int y = 0; y < height; ++y) {
    // Starting at a half makes the later cast round to nearest: 127.6 becomes 128.1 and is stored
    // as 128.
    std::fill(sums.begin(), sums.end(), 0.5f);
    for (int i = 0; i < down.Count; ++i) {
      const float share = down.Shares[static_cast<std::size_t>(y * down.Count + i)];
      if (share == 0) continue;
      const int from = std::clamp(down.First[static_cast<std::size_t>(y)] + i, 0, part.Height() - 1);
      const float* row = &rows[rowSize * static_cast<std::size_t>(from)];
      for (std::size_t at = 0; at < rowSize; ++at) sums[at] += share * row[at];
    }
    const std::size_t start = static_cast<std::size_t>(y) * static_cast<std::size_t>(width);
    for (std::size_t x = 0; x < static_cast<std::size_t>(width); ++x) {
      if (channels == 1) {
        result.Coverage[start + x] = static_cast<std::uint8_t>(std::clamp(sums[x], 0.0f, 255.0f));
      } else {
        const float alpha = std::clamp(sums[x * 4 + 3], 0.0f, 255.0f);
        std::uint32_t color = static_cast<std::uint32_t>(alpha) << 24;
        for (std::size_t channel = 0; channel < 3; ++channel) {
          // The negative weights can push a color above its alpha, which a premultiplied pixel
          // must not have, so alpha is the upper limit here.
          color |= static_cast<std::uint32_t>(std::clamp(sums[x * 4 + channel], 0.0f, alpha)) << (8 * channel);
        }
        result.Colors[start + x] = color;
      }
    }
  }
  result.Seal();
  return result;
}

Bitmap Bitmap::Blurred(float radius) const {
  // Three box blurs approximate a Gaussian.
  Bitmap result = *this;
  // A radius of 12 gives a reach of 4 and a box 9 pixels wide. Below 4.5 the reach is 1, so even a
  // radius of 0 blurs a little.
  const int reach = std::max(1, static_cast<int>(std::lround(radius / 3)));
  const int channels = Colors.empty() ? 1 : 4;
  std::vector<std::uint8_t> line;
  // Blurs one row or column of one channel in place; `step` is the distance in bytes between
  // neighbors. The line is copied first because the writes overwrite values that later sums still
  // need. Beyond the ends the edge pixel repeats.
  const auto soften = [&](std::uint8_t* start, int count, std::ptrdiff_t step) {
    line.resize(static_cast<std::size_t>(count));
    for (int i = 0; i < count; ++i) line[static_cast<std::size_t>(i)] = start[i * step];
    const auto at = [&](int i) {
      return static_cast<int>(line[static_cast<std::size_t>(std::clamp(i, 0, count - 1))]);
    };
    int sum = 0;
    // Leaves out the pixel at +reach, which the loop adds before it stores each result. Adding one
    // and dropping one per pixel makes the cost independent of the reach.
    for (int i = -reach; i < reach; ++i) sum += at(i);
    const int size = 2 * reach + 1;
    for (int i = 0; i < count; ++i) {
      sum += at(i + reach);
      // Adding the reach, half the box rounded down, rounds to nearest: with a reach of 1, a sum
      // of 5 gives 6 / 3 = 2.
      start[i * step] = static_cast<std::uint8_t>((sum + reach) / size);
      sum -= at(i - reach);
    }
  };
  // Colors are treated as four interleaved bytes, each blurred alike, so the order of the channels
  // does not matter.
  auto* bytes = channels == 1 ? result.Coverage.data() : reinterpret_cast<std::uint8_t*>(result.Colors.data());
  const std::ptrdiff_t stride = static_cast<std::ptrdiff_t>(Width) * channels;
  for (int pass = 0; pass < 3; ++pass) {
    for (int channel = 0; channel < channels; ++channel) {
      for (int y = 0; y < Height; ++y) soften(bytes + y * stride + channel, Width, channels);
      for (int x = 0; x < Width; ++x) soften(bytes + x * channels + channel, Height, stride);
    }
  }
  // The result began as a copy of this bitmap, so it needs an id of its own and a new test for
  // opacity.
  result.Seal();
  return result;
}

}  // namespace Engine

/*
 * Evaluates and mirrors an ease curve given as points joined by straight lines.
 */
#include "framework/extras/ui/easing.h"

#include "framework/util/log/log.h"

namespace Veltrane {

void Describe(Engine::TypeBuilder<EasePoint>& type) {
  type.Field("x", &EasePoint::X).Field("y", &EasePoint::Y);
}

float Easing::Custom(float t, float d, const std::vector<EasePoint>& timeValues) {
  if (timeValues.empty()) {
    LogW("TimeValues is Empty :(");
    return 0;
  }
  const float share = t / d;
  // Searches backwards for the last point at or before the share. With points (0, 0), (0.5, 0.8),
  // (1, 1), t = 1 and d = 4, the share is 0.25, from is 0 and the result is 0.8 * 0.25 / 0.5 =
  // 0.4.
  std::size_t from = timeValues.size() - 1;
  while (from > 0 && timeValues[from].X > share) --from;
  const EasePoint& begin = timeValues[from];
  const EasePoint& end = timeValues[std::min(from + 1, timeValues.size() - 1)];
  // From the last point on, begin and end are the same point and its value holds. Points that
  // share an X also end here, which avoids a division by zero.
  if (std::abs(end.X - begin.X) < 0.00001f) return end.Y;
  return begin.Y + (end.Y - begin.Y) * (share - begin.X) / (end.X - begin.X);
}

void Easing::InvertCustom(std::vector<EasePoint>& timeValues) {
  for (EasePoint& point : timeValues) point = {1 - point.X, 1 - point.Y};
  // Mirroring reverses the order of X, and Custom needs it ascending.
  std::stable_sort(timeValues.begin(), timeValues.end(),
                   [](const EasePoint& a, const EasePoint& b) { return SortFuncton(a, b) < 0; });
}

}  // namespace Veltrane

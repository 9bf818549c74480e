/*
 * Derives a rectangle's size and origin from its anchors and its parent, and parses the one-string
 * shorthand that sets them. The size is cached. MarkResized marks it stale, reports it to Layouts
 * if the object is active and passes the news to the children; the next Size() works it out again,
 * asking the parent first. Positions are kept relative to Origin(), so a change of anchors or
 * pivot has to come before the anchored position is set.
 */
#include "engine/ui/layout/rect_transform.h"

#include <typeinfo>

#include "engine/object/record.h"
#include "engine/object/text.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/layout/layouts.h"

namespace Engine {

namespace {
// A plain string is treated as an object whose one member is "words", so both notations are read
// through the same field table.
std::optional<Json> ExpandWords(const Json& json) {
  if (!json.Get<std::string>()) return std::nullopt;
  return Json(Json::Members{{"words", json}});
}
}  // namespace

void RectTransform::Describe(TypeBuilder<RectTransform>& type) {
  type.Base<Transform>()
      .Field("anchorMin", &RectTransform::_anchorMin)
      .Field("anchorMax", &RectTransform::_anchorMax)
      .Field("pivot", &RectTransform::_pivot)
      .Field("size", &RectTransform::_sizeDelta)
      .Field("words", &RectTransform::_words)
      .Short(&ExpandWords)
      .AfterRead(&RectTransform::AfterRead);
}

void RectTransform::AfterRead() {
  // Emptied as it is taken, so that a later read without a shorthand does not apply the old one
  // again.
  if (!_words.empty()) Place(std::exchange(_words, {}));
  // Reading writes the fields without their setters, so the cached size has to be dropped here.
  MarkResized();
}

// ---------------------------------------------------------------- place and size

std::shared_ptr<Transform> RectTransform::MakeForChild() const {
  auto child = std::make_shared<RectTransform>();
  child->_anchorMin = {0, 0};
  child->_anchorMax = {1, 1};
  child->_sizeDelta = {0, 0};
  return child;
}

RectTransform* RectTransform::Of(const Transform* transform) {
  // The class is final, so comparing the exact type is enough for the cast below.
  if (!transform || typeid(*transform) != typeid(RectTransform)) return nullptr;
  return const_cast<RectTransform*>(static_cast<const RectTransform*>(transform));
}

Vec2 RectTransform::Size() const {
  if (_sizeIsOld) {
    const RectTransform* parent = ParentRect();
    // Under a parent 800 wide, anchors at 0 and 0.5 with a delta of -20 give 800 * 0.5 - 20 = 380.
    // Without a parent rectangle the delta is the size itself.
    _size = parent ? parent->Size() * (_anchorMax - _anchorMin) + _sizeDelta : _sizeDelta;
    _sizeIsOld = false;
  }
  return _size;
}

Rect RectTransform::Rect() const {
  // The pivot is the zero point: a width of 100 with a pivot at 0.25 reaches from -25 to 75.
  const Vec2 size = Size(), low = -size * _pivot;
  return {low.X, low.Y, size.X, size.Y};
}

Vec3 RectTransform::Origin() const {
  const RectTransform* parent = ParentRect();
  if (!parent) return {};
  const Engine::Rect around = parent->Rect();
  // The point between the anchors that corresponds to the pivot, in the parent's coordinates. An
  // anchored position of zero puts the pivot exactly there.
  return around.Low() + around.Size() * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
}

void RectTransform::MarkResized() {
  if (std::exchange(_sizeIsOld, true)) return;  // its descendants are already stale too
  if (Host().IsActive()) Layouts::Get().Resized(*this);
  for (const auto& child : Children()) {
    if (RectTransform* rect = Of(child.get())) rect->OnParentResized();
  }
}

void RectTransform::OnParentResized() {
  // The anchor point depends on the parent's size even if this rectangle's own size does not, so
  // this comes before the test.
  MarkChanged();
  if (_anchorMin != _anchorMax) MarkResized();
}

void RectTransform::SetSize(Vec2 size) {
  // Adds only the difference, which leaves the share between the anchors alone: with a share of
  // 400 and a delta of -20, asking for 500 makes the delta 100.
  SetSizeDelta(_sizeDelta + size - Size());
}

void RectTransform::SetSize(Axis axis, float length) {
  Vec2 size = Size();
  Along(size, axis) = length;
  SetSize(size);
}

void RectTransform::SetSizeDelta(Vec2 delta) {
  if (delta == _sizeDelta) return;
  _sizeDelta = delta;
  MarkResized();
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
  SetPositionFromOrigin({position, PositionFromOrigin().Z});
}

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
  _anchorMin = min;
  _anchorMax = max;
  MarkChanged();
  MarkResized();
}

void RectTransform::SetPivot(Vec2 pivot) {
  _pivot = pivot;
  MarkChanged();
  MarkResized();  // same size, but the children's anchor points have moved
}

void RectTransform::SetOffsetMin(Vec2 offset) {
  // The lower left corner moves and the upper right one stays. With a centre pivot, growing by 20
  // moves the position by -10 and adds 20 to the delta.
  const Vec2 grown = OffsetMin() - offset;
  SetAnchoredPosition(AnchoredPosition() - grown * (Vec2{1, 1} - _pivot));
  SetSizeDelta(_sizeDelta + grown);
}

void RectTransform::SetOffsetMax(Vec2 offset) {
  // The mirror image: the lower left corner stays, so the pivot moves by its own fraction of the
  // growth.
  const Vec2 grown = offset - OffsetMax();
  SetAnchoredPosition(AnchoredPosition() + grown * _pivot);
  SetSizeDelta(_sizeDelta + grown);
}

void RectTransform::SetSpan(Axis axis, float begin, float length) {
  if (length != Along(Size(), axis)) SetSize(axis, length);
  // Taken after the resize above, so that it holds the new length.
  _placedSize = Size();
  const RectTransform* parent = ParentRect();
  Vec3 position = LocalPosition();
  Vec2 place = position.Flat();
  // Goes from the parent's edge to the pivot: an edge at -100, a distance of 10 and a length of 40
  // with a centre pivot give -100 + 10 + 20 = -70.
  Along(place, axis) = (parent ? Along(parent->Rect().Low(), axis) : 0) + begin + length * Along(_pivot, axis);
  if (place != position.Flat()) SetLocalPosition({place, position.Z});
}

RectTransform::Corners RectTransform::LocalCorners() const {
  const Engine::Rect rect = Rect();
  const Vec2 low = rect.Low(), high = rect.High();
  return {low, {low.X, high.Y}, high, {high.X, low.Y}};
}

RectTransform::Corners RectTransform::WorldCorners() const {
  const Corners local = LocalCorners();
  return {ToWorld(local.LowerLeft), ToWorld(local.UpperLeft), ToWorld(local.UpperRight), ToWorld(local.LowerRight)};
}

// ---------------------------------------------------------------- layout notifications

void RectTransform::OnChildrenChanged() {
  if (Host().IsActive()) Layouts::Get().Mark(*this);
}

void RectTransform::SetParent(Transform* parent, bool keepWorldPlace) {
  // Read before the parent changes, because a stretching rectangle's size depends on it. SetSize
  // then adapts the delta to the new parent; if the world place is not kept, the delta stays and
  // the size may change.
  const Vec2 size = Size();
  Transform::SetParent(parent, keepWorldPlace);
  if (keepWorldPlace) SetSize(size);
}

void RectTransform::OnParentChanged() {
  MarkResized();
}

void RectTransform::OnEnable() {
  // Forgets the sizes seen before, so that the current one counts as new even if it is the same as
  // when the object was disabled.
  _seenSize = _toldSize = {-1, -1};
  Layouts::Get().Resized(*this);
}

void RectTransform::OnDisable() {
  // The parent has one rectangle fewer to arrange.
  if (RectTransform* parent = ParentRect()) Layouts::Get().Mark(*parent);
}

// ---------------------------------------------------------------- "rect" shorthand

namespace {

/// A length along one axis: a fraction of the parent's plus units.
struct Length {
  float Share = 0, Units = 0;
};

[[noreturn]] void Fail(std::string_view word) {
  throw RecordError(Format("\"{0}\" is no part of a place: expected words like \"top left\", \"900x640\", \"*x50%\", "
                           "\"+0,-40\" or \"fill 20\"",
                           word),
                    0);
}

// Reads one side of a size; the whole word is passed along for the error message. "*-40" becomes a
// share of 1 and -40 units, "50%-20" a share of 0.5 and -20 units, "200" just 200 units. An empty
// side, as in "x200", fails.
Length ReadLength(std::string_view text, std::string_view word) {
  if (text.empty()) Fail(word);
  Length length;
  std::size_t used = 0;
  if (text.starts_with('*')) {
    length.Share = 1;
    used = 1;
  } else if (const std::size_t percent = text.find('%'); percent != std::string_view::npos) {
    const auto share = ParseNumber<float>(text.substr(0, percent));
    if (!share) Fail(word);
    length.Share = *share / 100;
    used = percent + 1;
  }
  if (used < text.size()) {
    const auto units = ParseNumber<float>(text.substr(used));
    if (!units) Fail(word);
    length.Units = *units;
  }
  return length;
}

std::vector<float> ReadNumbers(std::string_view word) {
  std::vector<float> numbers;
  for (std::string_view part : Split(word, ',')) {
    const auto number = ParseNumber<float>(part);
    if (!number) Fail(word);
    numbers.push_back(*number);
  }
  return numbers;
}

/// Applies a position word such as "top"; false for any other word.
bool ReadPlace(std::string_view word, Vec2& place) {
  // Each word sets one axis and leaves the other, so "top left" adds up. "center" is accepted
  // without a change, because callers start from the centre.
  if (word == "top")
    place.Y = 1;
  else if (word == "bottom")
    place.Y = 0;
  else if (word == "left")
    place.X = 0;
  else if (word == "right")
    place.X = 1;
  else
    return word == "center";
  return true;
}

}  // namespace

// Starts from the current values, lets each word replace some of them, and writes them back at the
// end.
void RectTransform::Place(std::string_view text) {
  constexpr Vec2 kCenter{0.5f, 0.5f};
  // The point, in fractions, at which the rectangle and its parent coincide.
  const Vec2 share = _anchorMax - _anchorMin;
  // Inverts the anchor formula at the end: anchors at 0.5 and 1 have a share of 0.5, so the place
  // is 0.5 / (1 - 0.5) = 1. At a full share every place gives the same anchors, and 0.5 avoids
  // dividing by zero.
  Vec2 place{share.X < 1 ? _anchorMin.X / (1 - share.X) : 0.5f, share.Y < 1 ? _anchorMin.Y / (1 - share.Y) : 0.5f};
  Vec2 offset = AnchoredPosition() - _sizeDelta * (_pivot - place);
  Length width{share.X, _sizeDelta.X}, height{share.Y, _sizeDelta.Y};

  std::vector<std::string_view> words = Split(text, ' ');
  // Repeated spaces leave empty words, which word[0] below could not handle.
  std::erase(words, "");
  bool isPlaced = false;
  Vec2 pivot = _pivot;
  for (std::size_t at = 0; at < words.size(); ++at) {
    const std::string_view word = words[at];
    // The first position word starts from the centre, so "top" alone means the middle of the upper
    // edge; later ones build on it.
    if (Vec2 next = isPlaced ? place : kCenter; ReadPlace(word, next)) {
      if (!std::exchange(isPlaced, true)) offset = {};
      place = next;
    } else if (word == "pivot") {
      // Position words directly after "pivot" belong to it and not to the place.
      pivot = kCenter;
      while (at + 1 < words.size() && ReadPlace(words[at + 1], pivot)) ++at;
    } else if (word == "fill") {
      width = height = {1, 0};
      offset = {};
      place = kCenter;
      // A margin is optional, so the next word is taken as one only if it begins like a number.
      if (at + 1 == words.size() || words[at + 1].find_first_of("0123456789-") != 0) continue;
      std::vector<float> margin = ReadNumbers(words[++at]);  // left, top, right, bottom
      // One number becomes four equal ones; "40,20" becomes 40, 20, 40, 20.
      if (margin.size() == 1) margin.push_back(margin[0]);
      if (margin.size() == 2) margin.insert(margin.end(), {margin[0], margin[1]});
      if (margin.size() != 4) Fail(words[at]);
      width.Units = -margin[0] - margin[2];
      height.Units = -margin[1] - margin[3];
      // Uneven margins shift the centre: "fill 10,20,30,40" gives -40 and -60 units and an offset
      // of (-10, 10).
      offset = {(margin[0] - margin[2]) / 2, (margin[3] - margin[1]) / 2};
    } else if (word.find(',') != std::string_view::npos || word[0] == '+' || word[0] == '-') {
      const std::vector<float> by = ReadNumbers(word);
      if (by.size() != 2) Fail(word);
      offset = {by[0], by[1]};
    } else {
      // Without an "x" the one length serves both axes. Unknown words end up here too and fail in
      // ReadLength.
      const std::size_t cross = word.find('x');
      width = ReadLength(word.substr(0, cross), word);
      height = cross == std::string_view::npos ? width : ReadLength(word.substr(cross + 1), word);
    }
  }

  // Nothing is written until all words are parsed, so a malformed text leaves the rectangle as it
  // was.
  const Vec2 size{width.Units, height.Units}, part{width.Share, height.Share};
  _pivot = pivot;
  _sizeDelta = size;
  // "bottom 50%x200" has the place (0.5, 0) and the part (0.5, 0), so its anchors are (0.25, 0)
  // and (0.75, 0).
  SetAnchors(place * (Vec2{1, 1} - part), place * (Vec2{1, 1} - part) + part);
  // Lines up the same point of both rectangles, then adds the offset: for "top right 96 -20,-20"
  // with a centre pivot, 96 * (0.5 - 1) - 20 = -68 on each axis.
  SetAnchoredPosition(size * (pivot - place) + offset);
}

}  // namespace Engine

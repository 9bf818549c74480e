/*
 * Shows a list of any length through a few views that are refilled as they scroll in. _sizes holds
 * a length per item and _begins an offset per line; a change of sizes or view sets _isOld, and
 * ArrangeLines must then run before _begins is read. ShowVisible compares the scroll offset with
 * the lines and moves views between _visible, sorted by index, and _spare until they agree.
 * OnLateUpdate calls it after the frame's movement, and the methods that change items call it at
 * once.
 */
#include "engine/ui/widgets/recycling_list.h"

#include <algorithm>

#include "engine/frame/loop.h"
#include "engine/object/console.h"

namespace Engine {

namespace {
/// An item that fails must not keep the others from being shown or removed.
template <class Work>
void RunItemCallback(const RecyclingList& list, const Work& work) {
  try {
    work();
  } catch (...) {
    Console::Exception(std::current_exception(), &list);
  }
}
}  // namespace

void RecyclingList::Describe(TypeBuilder<RecyclingList>& type) {
  type.Base<ScrollRect>()
      .Field("item", &RecyclingList::_template)
      .Field("defaultItemSize", &RecyclingList::_defaultSize)
      .Field("spacing", &RecyclingList::_spacing)
      .Field("padding", &RecyclingList::_padding)
      .Field("columns", &RecyclingList::_columns)
      .Field("dragEnabled", &RecyclingList::IsDragEnabled)
      .Field("snaps", &RecyclingList::Snaps)
      .Field("unscaledTime", &RecyclingList::UsesUnscaledTime);
}

void RecyclingList::Init() {
  // Without content it stays unready, so a later call tries again and ShowVisible does nothing
  // until then.
  if (_isReady || !Content()) return;
  _isReady = true;
  if (_template && !_template->IsTemplate()) _template->SetActive(false);
  Content()->Place(IsHorizontal() ? "left 0x* pivot left" : "top *x0 pivot top");
}

// ---------------------------------------------------------------- items

void RecyclingList::Reset(int count, bool keepsVelocity) {
  Init();
  const int former = Count();
  _sizes.assign(static_cast<std::size_t>(std::max(count, 0)), DefaultItemSize());
  _isOld = true;
  _glide.reset();
  if (!keepsVelocity) StopMovement();
  // Must come before ArrangeLines, which places what is in _visible: a view at index 40 would read
  // past _sizes if only 10 items are left.
  RecycleVisible();
  if (Content()) {
    ArrangeLines();
    ScrollTo(0);
    ShowVisible();
  }
  ItemsRefreshed.Raise(former, Count());
}

void RecyclingList::Insert(int at, int count) {
  Init();
  const int former = Count();
  _sizes.insert(_sizes.begin() + std::clamp(at, 0, former), static_cast<std::size_t>(count), DefaultItemSize());
  // After Insert(2, 3) the views of items 2 and 3 belong to 5 and 6 and keep their contents. An
  // `at` past the end moves none and one below 0 moves all, which agrees with the clamped place.
  for (const auto& item : _visible) {
    if (item->_index >= at) item->_index += count;
  }
  _isOld = true;
  ShowVisible();
  ItemsRefreshed.Raise(former, Count());
}

// Views are taken out and the rest renumbered before OnBeforeRecycle runs, so that a callback
// finds indexes and sizes in agreement. After Remove(2, 3) the views of items 5 and 6 belong to 2
// and 3.
void RecyclingList::Remove(int at, int count) {
  const int former = Count();
  at = std::clamp(at, 0, former);
  count = std::clamp(count, 0, former - at);
  std::vector<std::shared_ptr<ListItem>> gone;
  const auto isGone = [&](const auto& item) { return item->_index >= at && item->_index < at + count; };
  std::copy_if(_visible.begin(), _visible.end(), std::back_inserter(gone), isGone);
  std::erase_if(_visible, isGone);
  for (const auto& item : _visible) {
    if (item->_index >= at) item->_index -= count;
  }
  _sizes.erase(_sizes.begin() + at, _sizes.begin() + at + count);
  _isOld = true;
  for (const auto& item : gone) Recycle(item);
  ShowVisible();
  ItemsRefreshed.Raise(former, Count());
}

void RecyclingList::Refresh(bool keepsVelocity) {
  if (!keepsVelocity) StopMovement();
  // Goes through a copy, as UpdateItem may change _visible; a view that has left its item by then
  // is skipped.
  for (const auto& item : std::vector(_visible)) {
    if (IsVisible(*item)) RunItemCallback(*this, [&] { UpdateItem(*item); });
  }
  _isOld = true;
  ShowVisible();
  ItemsRefreshed.Raise(Count(), Count());
}

std::shared_ptr<ListItem> RecyclingList::CreateItem(int) {
  return std::make_shared<ListItem>();
}

ListItem* RecyclingList::VisibleItem(int index) const {
  const auto found =
      std::find_if(_visible.begin(), _visible.end(), [&](const auto& item) { return item->_index == index; });
  return found == _visible.end() ? nullptr : found->get();
}

void RecyclingList::SetItemSize(int index, float size) {
  float& known = _sizes.at(static_cast<std::size_t>(index));
  _isOld = std::exchange(known, size) != size || _isOld;
}

// When called from UpdateItem, the new size takes effect in the next pass of ShowVisible, which
// may recycle views it pushed out.
void RecyclingList::MeasureItem(ListItem& item) {
  Layouts::Get().Rebuild(item.RectTransform());
  SetItemSize(item._index, Layouts::Measure(item.RectTransform(), MainAxis()).Preferred);
}

// ---------------------------------------------------------------- what is in view

void RecyclingList::FollowView() {
  const Vec2 former = std::exchange(_view, Viewport().Size());
  if (former == _view) return;
  _isOld = true;
  const float before = Engine::Along(former, MainAxis()), now = ViewLength();
  if (_defaultSize > 0 || before == now || _sizes.empty() || _begins.empty()) return;
  // The page at the middle of the view must be found in the old _begins: at offset 1700 with pages
  // of 800, 2100 is on page 2, which begins at 1200 once pages are 600 long.
  const int page = LineAt(ScrollOffset() + before / 2);
  std::replace(_sizes.begin(), _sizes.end(), before, now);
  ArrangeLines();
  ScrollTo(_begins[static_cast<std::size_t>(page)]);
}

int RecyclingList::LineAt(float place) const {
  const auto behind = std::upper_bound(_begins.begin(), _begins.end() - 1, place);
  return std::max(static_cast<int>(behind - _begins.begin()) - 1, 0);
}

// Three items of 100 with spacing 10 and a leading padding of 5 give begins {5, 115, 225, 325}. An
// empty list still gets one entry, which LineAt relies on.
void RecyclingList::ArrangeLines() {
  if (!std::exchange(_isOld, false)) return;
  const auto columns = static_cast<std::size_t>(std::max(_columns, 1));
  const bool isHorizontal = IsHorizontal();
  float at = static_cast<float>(isHorizontal ? _padding.Left : _padding.Top);
  _begins.clear();
  for (std::size_t item = 0; item < _sizes.size(); item += columns) {
    const std::size_t end = std::min(item + columns, _sizes.size());
    if (item > 0) at += _spacing;
    _begins.push_back(at);
    at += *std::max_element(_sizes.begin() + static_cast<std::ptrdiff_t>(item),
                            _sizes.begin() + static_cast<std::ptrdiff_t>(end));
  }
  _begins.push_back(at);
  Content()->SetSize(MainAxis(), at + static_cast<float>(isHorizontal ? _padding.Right : _padding.Bottom));
  for (const auto& item : _visible) Place(*item);
}

float RecyclingList::ScrollOffset() const {
  const Vec2 position = Content()->AnchoredPosition();
  return IsHorizontal() ? -position.X : position.Y;
}

void RecyclingList::ScrollTo(float distance) {
  Vec2 position = Content()->AnchoredPosition();
  (IsHorizontal() ? position.X : position.Y) = IsHorizontal() ? -distance : distance;
  SetContentPosition(position);
}

void RecyclingList::ShowVisible() {
  // One item at a time, recomputing the state each time: an item's callback may change anything.
  while (_isReady && Content()) {
    FollowView();
    ArrangeLines();
    const float from = ScrollOffset(), to = from + ViewLength();
    const int columns = std::max(_columns, 1), lines = static_cast<int>(_begins.size()) - 1;
    // With begins {0, 110, 220, 330, 430} and a view from 150 to 350, firstLine is 1 and lastLine,
    // which is exclusive, is 4. In two columns that is items 2 to 7.
    const int firstLine = LineAt(from);
    int lastLine = firstLine;
    while (lastLine < lines && _begins[static_cast<std::size_t>(lastLine)] < to) ++lastLine;
    const int first = firstLine * columns, end = std::min(lastLine * columns, Count());

    const auto gone = std::find_if(_visible.rbegin(), _visible.rend(), [&](const auto& item) {
      return !item->_root || item->_index < first || item->_index >= end;
    });
    if (gone != _visible.rend()) {
      const std::shared_ptr<ListItem> item = *gone;
      _visible.erase(gone.base() - 1);
      Recycle(item);
      continue;
    }
    // The first gap is where the run of indexes breaks: if first is 2, views of 2, 3 and 5 make
    // next 4 and place 2.
    int next = first;
    std::size_t place = 0;
    for (; place < _visible.size() && _visible[place]->_index == next; ++place) ++next;
    if (next >= end || !_template || !Show(next, place)) return;
  }
}

bool RecyclingList::Show(int index, std::size_t place) {
  std::erase_if(_spare, [](const auto& item) { return !item->_root; });
  // A new view only goes to _spare; returning true makes ShowVisible work out the range again and
  // take the view from there.
  if (_spare.empty()) {
    const std::shared_ptr<ListItem> made = CreateItem(index);
    made->_index = index;
    made->_root = &Instantiate(*_template, Content());
    if (made->_root) made->_root->SetActive(true);
    if (made->_root) RunItemCallback(*this, [&] { made->CollectViews(); });
    _spare.push_back(made);
    return static_cast<bool>(made->_root);  // its hooks may have changed the list
  }
  const std::shared_ptr<ListItem> item = std::move(_spare.back());
  _spare.pop_back();
  item->_index = index;
  // Listed before UpdateItem runs, so that VisibleItem finds it from there. Activating it may
  // already take it out again, hence the check below.
  _visible.insert(_visible.begin() + static_cast<std::ptrdiff_t>(place), item);
  Place(*item);
  item->_root->SetActive(true);
  if (IsVisible(*item)) RunItemCallback(*this, [&] { UpdateItem(*item); });
  if (item->_root) return true;
  std::erase(_visible, item);
  return false;
}

void RecyclingList::Place(ListItem& item) {
  if (!item._root) return;
  const int columns = std::max(_columns, 1), line = item._index / columns;
  const Axis along = MainAxis(), across = IsHorizontal() ? Axis::Vertical : Axis::Horizontal;
  const Vec2 content = Content()->Size();
  const float size = _sizes[static_cast<std::size_t>(item._index)], begin = _begins[static_cast<std::size_t>(line)];
  // Lines count from the top but spans from the bottom: in content 1000 high, an item of 100 that
  // begins at 200 is placed at 700.
  item.RectTransform().SetSpan(along, IsHorizontal() ? begin : content.Y - begin - size, size);

  const float before = static_cast<float>(IsHorizontal() ? _padding.Top : _padding.Left);
  const float after = static_cast<float>(IsHorizontal() ? _padding.Bottom : _padding.Right);
  // One more spacing is added so that each column can give one up: 320 wide with 3 columns and
  // spacing 10 gives 330 / 3 - 10 = 100, at 0, 110 and 220.
  const float width =
      (Engine::Along(content, across) - before - after + _spacing) / static_cast<float>(columns) - _spacing;
  const float place = before + static_cast<float>(item._index % columns) * (width + _spacing);
  item.RectTransform().SetSpan(across, IsHorizontal() ? content.Y - place - width : place, width);
}

void RecyclingList::RecycleVisible() {
  // Recycled last to first because Show takes from the back of _spare: the first item shown next
  // gets the view that was first before.
  const auto gone = std::exchange(_visible, {});
  for (auto item = gone.rbegin(); item != gone.rend(); ++item) Recycle(*item);
}

void RecyclingList::Recycle(const std::shared_ptr<ListItem>& item) {
  if (item->_root) RunItemCallback(*this, [&] { OnBeforeRecycle(*item); });
  // Checked again, since the callback may have destroyed the object. Show drops such an item from
  // _spare later.
  if (item->_root) item->_root->SetActive(false);
  _spare.push_back(item);
}

// ---------------------------------------------------------------- scrolling

double RecyclingList::ScrollPosition() const {
  if (!Content()) return 0;
  const Vec2 position = NormalizedPosition();
  return static_cast<double>(IsHorizontal() ? position.X : 1 - position.Y);
}

void RecyclingList::SetScrollPosition(double position) {
  const auto place = static_cast<float>(position);
  IsHorizontal() ? SetHorizontalNormalizedPosition(place) : SetVerticalNormalizedPosition(1 - place);
  ShowVisible();
}

bool RecyclingList::SmoothScrollTo(int index, float duration, float offset, float pivot, Callback<bool(float)> progress,
                                   Action done, bool replacesRunning) {
  if (_glide && !replacesRunning) return false;
  if (index < 0 || index >= Count() || !Content()) return false;
  StopMovement();
  _glide = Glide{++_glides, index, 0, duration, offset, pivot, ScrollOffset(), std::move(progress), std::move(done)};
  return true;
}

void RecyclingList::StepGlide() {
  // The target no longer exists: the scroll ends where it is, without calling Done.
  if (_glide->Index >= Count()) return _glide.reset();
  _glide->Time += UsesUnscaledTime ? Time::UnscaledDelta() : Time::Delta();
  const Glide glide = *_glide;  // a copy: callbacks may end it or start another
  const auto isOn = [&] { return _glide && _glide->Number == glide.Number; };
  const float share = glide.Duration > 0 ? std::min(glide.Time / glide.Duration, 1.0f) : 1.0f;
  // Sizes may change while scrolling, so recompute the goal each time.
  ArrangeLines();
  const float begin = _begins[static_cast<std::size_t>(glide.Index / std::max(_columns, 1))];
  // An item of 100 at 1000 in a view of 400, with Pivot and Offset 0.5, gives 1000 + 50 - 200 =
  // 850, which centres it.
  const float goal = begin + ItemSize(glide.Index) * glide.Pivot - ViewLength() * glide.Offset;
  const float end = std::max(Engine::Along(Content()->Size(), MainAxis()) - ViewLength(), 0.0f);
  // Slows down towards the goal: at half the time, 0.5 * 1.5 = 0.75 of the way is done.
  ScrollTo(Lerp(glide.From, std::clamp(goal, 0.0f, end), share * (2 - share)));
  ShowVisible();
  if (!isOn()) return;
  // Cleared before Progress and Done run, so that a scroll started by either of them survives.
  if (share >= 1) _glide.reset();  // also when a callback fails
  if (glide.Progress && !glide.Progress(share) && isOn()) _glide.reset();
  if (share >= 1) glide.Done();
}

void RecyclingList::OnBeginDrag(PointerData& event) {
  if (!IsDragEnabled) return;
  _glide.reset();
  ScrollRect::OnBeginDrag(event);
}

void RecyclingList::OnEndDrag(PointerData& event) {
  // Read before the base call, which ends the drag and updates the velocity used below.
  const bool wasDragged = IsDragging();
  ScrollRect::OnEndDrag(event);
  if (!Snaps || !wasDragged || IsDragging() || _sizes.empty() || !Content()) return;
  ArrangeLines();
  // Snap to where the flick would end, but no farther than the next item
  const float speed = IsHorizontal() ? -Velocity().X : Velocity().Y;
  const int line = LineAt(ScrollOffset());
  const float begin = _begins[static_cast<std::size_t>(line)], end = _begins[static_cast<std::size_t>(line) + 1];
  // Looks 0.2 seconds ahead: on a page from 0 to 800 at offset 300, no speed means going back,
  // while a speed of 600 reaches 420, past the middle, and goes on.
  const bool goesOn = ScrollOffset() + speed * 0.2f > (begin + end) / 2;
  SnapTo(line + (goesOn ? 1 : 0));
}

void RecyclingList::OnScroll(PointerData& event) {
  if (!Snaps) return ScrollRect::OnScroll(event);
  const float way = event.ScrollDelta.X != 0 ? event.ScrollDelta.X : -event.ScrollDelta.Y;
  // The added 1 absorbs rounding, so that a rest at 799.9 counts as the page at 800. Steps during
  // a running scroll are ignored.
  if (way != 0 && !_glide && !_sizes.empty() && Content()) SnapTo(LineAt(ScrollOffset() + 1) + (way > 0 ? 1 : -1));
}

void RecyclingList::SnapTo(int line) {
  // _begins has one entry more than there are lines. Callers check that the list has items, as the
  // clamp needs last to be at least 0.
  const int last = static_cast<int>(_begins.size()) - 2;
  SmoothScrollTo(std::clamp(line, 0, last) * std::max(_columns, 1), 0.3f);
}

void RecyclingList::OnLateUpdate() {
  if (!_isReady || !Content()) return;
  if (_glide) StepGlide();
  ScrollRect::OnLateUpdate();
  ShowVisible();
  const double position = ScrollPosition();
  if (std::exchange(_toldPosition, position) != position) ScrollPositionChanged.Raise(position);
}

}  // namespace Engine

#pragma once

#include <cmath>
#include <optional>

#include "engine/frame/loop.h"
#include "framework/ui/lists/enriched_lisko.h"

namespace Veltrane {

/// The base of an animated grid's entries.
struct IExpandable {
  float ExpandedAmount = 1;  // 0 is collapsed
};

/// An entry on its way between two amounts, fastest at the start.
class ExpandCollapseAnimationState {
 public:
  ExpandCollapseAnimationState(int itemIndex, float from, float to, float duration, bool useUnscaledTime)
      : ItemIndex(itemIndex), _from(from), _to(to), _duration(duration), _useUnscaledTime(useUnscaledTime) {}

  int ItemIndex;

  bool IsInsert() const { return _to >= 1; }
  bool IsDone() const { return Elapsed() >= 1; }
  float CurrentExpandedAmount() const { return std::lerp(_from, _to, std::sqrt(Elapsed())); }
  void ForceFinish() { _duration = 0; }

 private:
  double Now() const { return _useUnscaledTime ? Engine::Time::UnscaledNow() : Engine::Time::Now(); }
  float Elapsed() const {
    return _duration <= 0 ? 1 : std::clamp(static_cast<float>(Now() - _startTime) / _duration, 0.0f, 1.0f);
  }

  float _from, _to, _duration;
  bool _useUnscaledTime;
  double _startTime = Now();
};

/// A grid whose entries grow in and shrink out, one at a time. A derived class describes itself with DescribeGrid.
template <std::derived_from<IExpandable> EntryType, class EntryViewType>
class AnimatedInsertRemovalLiskoGridAdapter : public LiskoGridAdapter<EntryType, EntryViewType> {
 public:
  /// Both first finish an animation that runs, and are false for an index outside the grid.
  bool AnimatedInsert(int index, EntryType model, Engine::Action onAnimEnd = {}) {
    ForceFinishCurrentAnimation();
    if (index < 0 || index > this->Count()) return false;
    this->Data().InsertOne(index, std::move(model));
    Begin(index, _nonExpandedSize, 1, std::move(onAnimEnd));
    return true;
  }
  bool AnimatedRemove(int index, Engine::Action onAnimEnd = {}) {
    if (!CanDoInsertRemoval(index)) return false;
    Begin(index, this->Data()[index].ExpandedAmount, _nonExpandedSize, std::move(onAnimEnd));
    return true;
  }

  bool CanDoInsertRemoval(int index) {
    ForceFinishCurrentAnimation();
    return index >= 0 && index < this->Count();
  }
  void ForceFinishCurrentAnimation() {
    while (_insertRemovalAnimation) {  // its end may begin another one
      _insertRemovalAnimation->ForceFinish();
      Advance();
    }
  }

 protected:
  template <class Derived>
  static void DescribeGrid(Engine::TypeBuilder<Derived>& type) {
    type.template Base<LiskoBase>()
        .Field("nonExpandedSize", &AnimatedInsertRemovalLiskoGridAdapter::_nonExpandedSize)
        .Field("animationDuration", &AnimatedInsertRemovalLiskoGridAdapter::_animationDuration);
  }

  void OnLateUpdate() override {
    if (_insertRemovalAnimation) Advance();
    Engine::RecyclingList::OnLateUpdate();
  }

 private:
  void Begin(int index, float from, float to, Engine::Action onAnimEnd) {
    _onAnimEnd = std::move(onAnimEnd);
    _insertRemovalAnimation.emplace(index, from, to, _animationDuration, this->UsesUnscaledTime);
    Advance();
  }

  void Advance() {
    const ExpandCollapseAnimationState state = *_insertRemovalAnimation;
    const bool exists = state.ItemIndex < this->Count();  // the items may have been replaced meanwhile
    if (exists) {
      const float amount = this->Data()[state.ItemIndex].ExpandedAmount = state.CurrentExpandedAmount();
      this->SetItemSize(state.ItemIndex, std::lerp(_nonExpandedSize, this->DefaultItemSize(), amount));
      if (!state.IsDone()) return;
    }
    _insertRemovalAnimation.reset();
    if (exists && !state.IsInsert()) this->Data().RemoveOne(state.ItemIndex);
    std::exchange(_onAnimEnd, nullptr)();
  }

  float _nonExpandedSize = 0.1f, _animationDuration = 1;
  std::optional<ExpandCollapseAnimationState> _insertRemovalAnimation;
  Engine::Action _onAnimEnd;
};

}  // namespace Veltrane

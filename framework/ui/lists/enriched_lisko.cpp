/*
 * Adds to the recycling list a refresh that measures items anew and a scroll movement that follows
 * whether all items are in view.
 */
#include "framework/ui/lists/enriched_lisko.h"

namespace Veltrane {

void LiskoBase::Describe(Engine::TypeBuilder<LiskoBase>& type) {
  type.Base<Engine::RecyclingList>()
      .Field("allowDifferentItemsSizes", &LiskoBase::AllowDifferentItemsSizes)
      .Field("allowScrollWhenAllCellsAreBeingDisplayed", &LiskoBase::AllowScrollWhenAllCellsAreBeingDisplayed);
}

void LiskoBase::Refresh(bool keepsVelocity) {
  if (!AllowDifferentItemsSizes) return RecyclingList::Refresh(keepsVelocity);
  // Taken before the views are recycled and put back last. On this path keepsVelocity is not
  // consulted.
  const double position = ScrollPosition();
  RecycleVisible();
  RecyclingList::Refresh(true);
  SetScrollPosition(position);
}

void LiskoBase::RefreshScrollActive(int prevCount, int newCount) {
  if (prevCount == newCount || AllowScrollWhenAllCellsAreBeingDisplayed) return;
  Movement = AllCellsAreBeingDisplayed() ? Engine::ScrollMovement::Clamped : Engine::ScrollMovement::Elastic;
}

}  // namespace Veltrane

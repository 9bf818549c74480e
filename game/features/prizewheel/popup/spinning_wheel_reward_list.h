#pragma once

#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/label.h"
#include "engine/ui/widgets/recycling_list.h"
#include "game/features/prizewheel/spinning_wheel_entry.h"
#include "game/features/prizewheel/spinning_wheel_theme.h"

namespace Zelkin {

/// A prize with its chance.
class SpinningWheelRewardItemController final : public Engine::Component {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelRewardItemController>& type);
  void UpdateView(const SpinningWheelEntry& data, int itemIndex);

 private:
  Engine::Ref<Engine::Image> _background, _icon;
  Engine::Ref<Engine::Label> _amount, _chance;
};

/// The prizes of a wheel, the rarest first.
class SpinningWheelRewardList final : public Engine::RecyclingList {
 public:
  static void Describe(Engine::TypeBuilder<SpinningWheelRewardList>& type) { type.Base<Engine::RecyclingList>(); }

  /// Set it before the first frame.
  WheelTheme Theme;

 protected:
  void OnStart() override;
  void UpdateItem(Engine::ListItem& item) override;

 private:
  std::vector<SpinningWheelEntry> _allData;
};

}  // namespace Zelkin

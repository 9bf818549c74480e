#pragma once

namespace Zelkin {

/// A component on a screen's own object may hold tutorials back, while it animates for example.
class IStableForTutorialVerifierComponent {
 public:
  virtual ~IStableForTutorialVerifierComponent() = default;
  virtual bool IsStableForTutorial() const = 0;
};

}  // namespace Zelkin

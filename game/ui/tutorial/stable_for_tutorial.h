#pragma once

namespace Zelkin {

/// A component on a screen's own object may hold tutorials back.
class IStableForTutorialVerifierComponent {
 public:
  virtual ~IStableForTutorialVerifierComponent() = default;
  /// False while the screen animates, for example.
  virtual bool IsStableForTutorial() const = 0;
  /// Nothing that the player set off goes on, such as the fall of letters. A lesson that explains something waits for it.
  virtual bool IsAtRest() const { return true; }
};

}  // namespace Zelkin

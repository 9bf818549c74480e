#pragma once

namespace Veltrane {

/// Lets a component on a screen's own object decide what the back key does while that screen is the top.
/// A screen without one is simply closed.
class IBackKeyHandler {
 public:
  virtual ~IBackKeyHandler() = default;
  /// Does whatever going back means here, and returns whether a closing is to be heard. Doing nothing refuses the key.
  virtual bool OnBackKey() = 0;
};

}  // namespace Veltrane

#pragma once

#include <map>
#include <string>

#include "engine/scene/designer_event.h"
#include "engine/scene/scene_object.h"

namespace Engine {

/// Turns the signals of timelines into calls.
///
///   "SignalReceiver": { "reactions": { "CoinFly": "@/CoinFlyController.CoinFlyToDestination" } }
///   receiver->Reaction("Finished") += Method<&Popup::OnFinished>(this);
class SignalReceiver : public Component {
 public:
  static void Describe(TypeBuilder<SignalReceiver>& type) {
    type.Base<Component>().Field("reactions", &SignalReceiver::_reactions);
  }

  /// Made when it is first asked for.
  DesignerEvent<>& Reaction(const std::string& signal) { return _reactions[signal]; }
  /// A signal that nobody waits for does nothing.
  void Receive(const std::string& signal) const {
    if (const auto reaction = _reactions.find(signal); reaction != _reactions.end()) reaction->second.Raise();
  }

 private:
  std::map<std::string, DesignerEvent<>> _reactions;  // stay in place while one of them adds another
};

}  // namespace Engine

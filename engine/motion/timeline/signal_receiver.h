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

  /// Created on first use.
  DesignerEvent<>& Reaction(const std::string& signal) { return _reactions[signal]; }
  /// A signal without a reaction is ignored.
  void Receive(const std::string& signal) const {
    if (const auto reaction = _reactions.find(signal); reaction != _reactions.end()) reaction->second.Raise();
  }

 private:
  std::map<std::string, DesignerEvent<>> _reactions;  // std::map: entries stay valid while a handler adds one
};

}  // namespace Engine

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/scene_object.h"
#include "framework/util/phone/phone.h"

namespace Zelkin {

/// Plays the mediation kit on a machine that has none: ads are always ready, a video is a card, a banner is a strip,
/// and nothing leaves the machine. There is no offer wall.
class PlaceholderAdNetwork final : public Engine::Object {
 public:
  static void Describe(Engine::TypeBuilder<PlaceholderAdNetwork>& type);

 private:
  void Provide();
  /// `kind` is how the names of its reports begin.
  void ShowCard(const std::string& kind, const std::string& adUnit, const std::string& placement);
  void ShowStrip(const std::string& placement);
  void ReportImpression(const std::string& adUnit, const std::string& placement);
  void Report(const std::string& method, const std::vector<Veltrane::PhoneValue>& arguments = {});

  std::shared_ptr<Veltrane::PhoneListener> _listener;
  std::string _bannerPlacement;
  Engine::Ref<Engine::SceneObject> _strip;
};

}  // namespace Zelkin

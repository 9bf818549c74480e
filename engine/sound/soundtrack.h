#pragma once

#include <string>

#include "engine/scene/component.h"

namespace Engine {

/// Lets a scene choose its music: "Soundtrack": { "playlist": "Music_Menu" }.
class Soundtrack : public Component {
 public:
  static void Describe(TypeBuilder<Soundtrack>& type);

 protected:
  void OnEnable() override;

 private:
  std::string _playlist;
};

}  // namespace Engine

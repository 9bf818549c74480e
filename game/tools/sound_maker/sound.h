#pragma once

#include <string>
#include <vector>

#include "game/tools/sound_maker/wave.h"

namespace Zelkin {

struct Sound {
  std::string Name;  // of its file, without extension
  double Loudness;   // to bring it to; see Wave::Loudness
  Wave Made;
};

std::vector<Sound> Effects();
std::vector<Sound> Songs();

}  // namespace Zelkin

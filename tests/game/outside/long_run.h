#pragma once

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <stdexcept>

#include "engine/object/text.h"

namespace Testing {

template <class Number>
Number FromEnvironment(const char* name, Number otherwise) {
  const char* text = std::getenv(name);
  if (!text) return otherwise;
  const auto number = Engine::ParseNumber<Number>(text);
  if (!number) throw std::invalid_argument(Engine::Format("{0} cannot be \"{1}\"", name, text));
  return *number;
}

/// Differs from test to test and with $ZELKIN_SEED, but not from run to run.
inline std::uint32_t SeedOfThisRun() {
  const std::string name = testing::UnitTest::GetInstance()->current_test_info()->name();
  return static_cast<std::uint32_t>(std::hash<std::string>()(name) + FromEnvironment("ZELKIN_SEED", 0));
}

/// A line that `./check soak` shows beside the outcome.
inline void ShowFigures(const std::string& text) {
  std::printf("figures: %s\n", text.c_str());
}

}  // namespace Testing

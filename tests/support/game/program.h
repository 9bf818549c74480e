#pragma once

#include <regex>

#include "engine/files/file.h"

namespace Testing {

/// A word of a shell's command line, whatever the folders are called: a checkout may lie below "Anna's games".
inline std::string ShellWord(const Engine::Path& path) {
  return "'" + std::regex_replace(path.string(), std::regex("'"), R"('\'')") + "'";
}

/// The same of a program that was built beside the tests.
inline std::string Program(const std::string& name = "zelkin") {
  return ShellWord(Engine::Paths::Made().parent_path() / name);
}

}  // namespace Testing

// Writes the game's sounds: sound_maker FOLDER [report]

#include <cstdio>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <future>

#include "game/tools/sound_maker/sound.h"

namespace {

/// Gives back what the sounds are like, a line each.
std::string Write(std::vector<Zelkin::Sound> (*make)(), const std::filesystem::path& folder) {
  std::string report;
  for (Zelkin::Sound& sound : make()) {
    // Finish comes first, so that both the file and the report show the sound at its final
    // loudness.
    sound.Made.Finish(sound.Loudness);
    const std::string file = sound.Made.ToFile();
    std::ofstream stream(folder / (sound.Name + ".wav"), std::ios::binary);
    // Turning exceptions on throws at once if opening has already failed, so a missing folder or a
    // locked file does not pass in silence.
    stream.exceptions(std::ios::failbit | std::ios::badbit);
    // The flush brings out write errors here; the destructor of the stream would swallow them.
    stream.write(file.data(), static_cast<std::streamsize>(file.size())).flush();
    char line[100];
    std::snprintf(line, sizeof line, "%-14s %6.2f s  peak %.2f  loudness %5.1f dB\n", sound.Name.c_str(),
                  sound.Made.Seconds(), sound.Made.Peak(), sound.Made.Loudness());
    report += line;
  }
  return report;
}

}  // namespace

int main(int count, char** arguments) try {
  if (count < 2) {
    std::fprintf(stderr, "usage: %s FOLDER [report]\n", arguments[0]);
    return 2;
  }
  const std::filesystem::path folder = arguments[1];
  std::filesystem::create_directories(folder);
  std::vector<std::future<std::string>> reports;
  for (const auto make : {&Zelkin::Effects, &Zelkin::Songs}) {
    // The two lists are made at the same time and write to the same folder, so no name may be in
    // both.
    reports.push_back(std::async(std::launch::async, &Write, make, folder));
  }
  for (auto& report : reports) {
    // `get` is needed even without a report, as it waits for the thread and throws again here what
    // went wrong in it.
    const std::string text = report.get();
    if (count > 2 && std::strcmp(arguments[2], "report") == 0) std::fputs(text.c_str(), stdout);
  }
} catch (const std::exception& error) {
  std::fprintf(stderr, "no sounds were made: %s\n", error.what());
  return 1;
}

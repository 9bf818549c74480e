#pragma once

#include <exception>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/files/file.h"
#include "engine/object/callback.h"

namespace Engine {

/// Writes files on a thread of its own, in the order of the calls, so that no frame waits for the disk. Main thread
/// only. Failures are logged by the next call.
///
///   FileWriter::Get().Write(Paths::Data() / "game.json", game.ToText());
class FileWriter final : public Object {
 public:
  static FileWriter& Get();
  /// Waits for what is left.
  ~FileWriter() override;

  /// Saves the content as a KeptFile, unless the file already holds it.
  void Write(const Path& file, std::string content);
  /// Runs other work on files in its turn.
  void Run(Action work);
  /// Returns once everything is on disk: before files are read, and before the process may be stopped.
  void Wait();

 private:
  struct Job {
    Path File;  // empty for other work
    Action Work;
  };

  void Add(Job job);
  void Work();
  void ReportFailures();

  std::mutex _lock;
  std::vector<Job> _waiting;
  std::vector<std::exception_ptr> _failures;
  bool _isWorking = false;
  std::thread _thread;  // runs only while there is work
};

}  // namespace Engine

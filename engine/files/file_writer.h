#pragma once

#include <exception>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "engine/files/file.h"
#include "engine/frame/task.h"
#include "engine/object/event.h"

namespace Engine {

/// Writes files on a thread of its own, in the order of the calls, so that no frame waits for the disk. Main thread
/// only.
///
///   FileWriter::Get().Write(Paths::Data() / "game.json", game.ToText());
///
/// What could not be written stays here: it is tried again with every later job and by Wait, and until then Read gives
/// it. So no caller has to know whether the disk is full.
class FileWriter final : public Object {
 public:
  static FileWriter& Get();
  /// Waits for what is left.
  ~FileWriter() override;

  /// KeptFile::Write, which calls `isBetter` on the writer's thread. It never overtakes `after`, a file that it refers to:
  /// while that one cannot be written, this one waits.
  void Write(const Path& file, std::string content, const Path& after = {}, KeptFile::Comparison isBetter = {});
  /// KeptFile::Replace.
  void Replace(const Path& file, std::string content, const Path& after = {});
  /// Runs other work on that file or folder in its turn, also not before `after`. Newer work on a path replaces work
  /// there that has failed, and may replace work that has not begun.
  void Run(const Path& path, Action work, const Path& after = {});

  /// KeptFile::Read of what was written last, on the disk or not. Also raises Failed for a copy that cannot be read.
  bool Read(const Path& file, const std::function<void(const std::string& content)>& read);
  /// Completes in a later frame, once all that was queued until now has been tried; at once if nothing waits.
  Task<> WhenTried();
  /// Returns once everything has been tried, and those who awaited that have gone on: for moments after which no frame
  /// may follow, and before files are read by others.
  void Wait();

  /// A path that cannot be read or written, each time that it was tried.
  Event<const Path&> Failed;

 private:
  struct Job {
    Path Target;
    Path After;
    std::string Content;
    bool ReplacesBackup = false;
    KeptFile::Comparison IsBetter;
    Action Other;  // in place of writing the content
  };
  struct Failure {
    Path Target;
    std::exception_ptr Cause;
  };
  struct Waiting {
    std::size_t Added;  // how many jobs there were
    TaskSource<> Source;
  };

  void Add(Job job);
  void StartThread();
  /// Hands over what the thread has to tell.
  void Notify();
  void Report(const Failure& failure);

  // On the thread
  void Work();
  void TryUnwritten();
  void Do(const Job& job);
  KeptFile& At(const Path& file) { return _files.try_emplace(file, file).first->second; }

  std::vector<Waiting> _waiting;
  std::vector<std::string> _reportedCauses;
  std::thread _thread;  // runs only while there is work
  // The thread's own while it runs
  std::vector<Job> _unwritten;  // the newest of each target
  std::map<Path, KeptFile> _files;

  std::mutex _lock;  // for all below
  std::vector<Job> _queue;
  std::vector<Failure> _failures;
  std::size_t _added = 0;
  std::size_t _tried = 0;
  bool _isWorking = false;
};

}  // namespace Engine

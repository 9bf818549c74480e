/*
 * Runs file jobs in the background and brings their results back to the main thread. Add queues a
 * job and starts a thread if none works. Work moves one job at a time into `_unwritten`, tries
 * what is there and posts Notify, which reports failures and completes waiting tasks. `_unwritten`
 * and `_files` rely on no lock: the main thread uses them only while no thread works.
 */
#include "engine/files/file_writer.h"

#include <algorithm>

#include "engine/files/full_disk.h"
#include "engine/frame/clock.h"
#include "engine/frame/loop.h"
#include "engine/object/console.h"

namespace Engine {

FileWriter& FileWriter::Get() {
  return Loop::Current().Part<FileWriter>();
}

FileWriter::~FileWriter() {
  Wait();
}

void FileWriter::Write(const Path& file, std::string content, const Path& after, KeptFile::Comparison isBetter) {
  Add({.Target = file, .After = after, .Content = std::move(content), .IsBetter = std::move(isBetter)});
}

void FileWriter::Replace(const Path& file, std::string content, const Path& after) {
  Add({.Target = file, .After = after, .Content = std::move(content), .ReplacesBackup = true});
}

void FileWriter::Run(const Path& path, Action work, const Path& after) {
  Add({.Target = path, .After = after, .Other = std::move(work)});
}

void FileWriter::Add(Job job) {
  std::lock_guard guard(_lock);
  // On a slow disk only the newest content counts. An older entry is kept, for the order across files.
  if (!_queue.empty() && _queue.back().Target == job.Target) {
    // The replaced job will not run, so its order to overwrite .before passes on to the new one.
    job.ReplacesBackup |= _queue.back().ReplacesBackup;
    _queue.back() = std::move(job);
  } else {
    _queue.push_back(std::move(job));
    // Counts entries, not calls: Work adds one to `_tried` for each entry it takes, and a replaced
    // one counted here would leave tasks waiting.
    ++_added;
  }
  if (!_isWorking) StartThread();
}

void FileWriter::StartThread() {
  // `_isWorking` turned false in the old thread's last locked section, so joining it under the
  // lock cannot hang.
  if (_thread.joinable()) _thread.join();
  _thread = std::thread([this] { Work(); });
  // Not too late: Work begins by taking the lock, which the caller still holds.
  _isWorking = true;
}

void FileWriter::Work() {
  std::unique_lock lock(_lock);
  do {
    // False when Wait started the thread just to try failed jobs again.
    const bool hasNews = !_queue.empty();
    if (hasNews) {
      Job job = std::move(_queue.front());
      _queue.erase(_queue.begin());
      const auto older = std::ranges::find(_unwritten, job.Target, &Job::Target);
      if (older != _unwritten.end()) {
        job.ReplacesBackup |= older->ReplacesBackup;
        _unwritten.erase(older);
      }
      _unwritten.push_back(std::move(job));
    }
    lock.unlock();
    TryUnwritten();
    lock.lock();
    _tried += hasNews;
    Loop::RunOnMainThread(Method<&FileWriter::Notify>(this));
  } while (!_queue.empty());
  _isWorking = false;
}

// Searches from the front after each job, since erasing moves the rest and a success may free a
// job that waited. If A fails, a B that comes after A waits because A is still listed, and
// `failed` keeps A from a second try in this round.
void FileWriter::TryUnwritten() {
  std::vector<Path> failed;
  const auto next = [&] {
    return std::ranges::find_if(_unwritten, [&](const Job& job) {
      const bool mustWait = std::ranges::count(_unwritten, job.After, &Job::Target) > 0;
      return !mustWait && std::ranges::count(failed, job.Target) == 0;
    });
  };
  for (auto job = next(); job != _unwritten.end(); job = next()) {
    try {
      Do(*job);
      _unwritten.erase(job);
    } catch (...) {
      failed.push_back(job->Target);
      std::lock_guard guard(_lock);
      _failures.push_back({job->Target, std::current_exception()});
    }
  }
}

void FileWriter::Do(const Job& job) {
  if (job.Other) return job.Other();
  job.ReplacesBackup ? At(job.Target).Replace(job.Content) : At(job.Target).Write(job.Content, job.IsBetter);
}

bool FileWriter::Read(const Path& file, const std::function<void(const std::string&)>& read) {
  // Joins the thread, after which `_unwritten` can be read without the lock.
  Wait();
  const auto unwritten = std::ranges::find(_unwritten, file, &Job::Target);
  if (unwritten != _unwritten.end() && !unwritten->Other) {
    read(unwritten->Content);
    return true;
  }
  try {
    return At(file).Read(read);
  } catch (const std::filesystem::filesystem_error&) {
    Report({file, std::current_exception()});
    throw;
  }
}

Task<> FileWriter::WhenTried() {
  std::lock_guard guard(_lock);
  if (!_isWorking) return Task<>::FromResult();
  _waiting.push_back({_added, {}});
  // With held clocks frames take no real time, and how many pass must not depend on the disk.
  if (Clock::IsHeld()) Loop::RunOnMainThread(Method<&FileWriter::Wait>(this));
  return _waiting.back().Source.Task();
}

void FileWriter::Wait() {
  {
    std::lock_guard guard(_lock);
    // Gives failed jobs one more try. The lock is released before the join, as the thread needs it
    // to finish.
    if (!_isWorking && !_unwritten.empty()) StartThread();
  }
  while (_thread.joinable()) {  // who was notified may have written more
    _thread.join();
    Notify();
  }
}

void FileWriter::Notify() {
  std::vector<Failure> failures;
  std::vector<Waiting> done;
  {
    // The lists are taken out under the lock and used without it: a handler may call Write, which
    // locks again.
    std::lock_guard guard(_lock);
    failures.swap(_failures);
    const auto isDone = [this](const Waiting& waiting) { return waiting.Added <= _tried; };
    std::ranges::copy_if(_waiting, std::back_inserter(done), isDone);
    std::erase_if(_waiting, isDone);
  }
  for (const Failure& failure : failures) Report(failure);
  for (const Waiting& waiting : done) waiting.Source.SetResult();
}

void FileWriter::Report(const Failure& failure) {
  try {
    Failed.Raise(failure.Target);
  } catch (...) {  // those who wait must still go on
    Console::Exception(std::current_exception());
  }
  std::string cause;
  try {
    std::rethrow_exception(failure.Cause);
  } catch (const std::filesystem::filesystem_error& error) {
    if (ReportIfDiskIsFull(error)) return;
    cause = error.code().message();
  } catch (const std::exception& error) {
    cause = error.what();
  }
  // Every later try fails the same way.
  if (std::ranges::count(_reportedCauses, cause) > 0) return;
  _reportedCauses.push_back(cause);
  Console::Exception(failure.Cause);
}

}  // namespace Engine

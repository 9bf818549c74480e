#include "engine/files/file_writer.h"

#include "engine/files/full_disk.h"
#include "engine/frame/loop.h"
#include "engine/object/console.h"

namespace Engine {

FileWriter& FileWriter::Get() {
  return Loop::Current().Part<FileWriter>();
}

FileWriter::~FileWriter() {
  Wait();
}

void FileWriter::Write(const Path& file, std::string content) {
  Add({file, [file, text = std::move(content)] {
         if (ReadFile(file) != text) KeptFile(file).Write(text);
       }});
}

void FileWriter::Run(Action work) {
  Add({{}, std::move(work)});
}

void FileWriter::Add(Job job) {
  ReportFailures();
  std::lock_guard guard(_lock);
  // On a slow disk only the newest content counts. An older entry is kept, for the order across files.
  const bool isNewer = !job.File.empty() && !_waiting.empty() && _waiting.back().File == job.File;
  if (isNewer) {
    _waiting.back() = std::move(job);
  } else {
    _waiting.push_back(std::move(job));
  }
  if (_isWorking) return;
  if (_thread.joinable()) _thread.join();
  _thread = std::thread([this] { Work(); });
  _isWorking = true;
}

void FileWriter::Work() {
  std::unique_lock lock(_lock);
  while (!_waiting.empty()) {
    const Job job = std::move(_waiting.front());
    _waiting.erase(_waiting.begin());
    lock.unlock();
    std::exception_ptr failure;
    try {
      job.Work();
    } catch (...) {
      failure = std::current_exception();
    }
    lock.lock();
    if (failure) _failures.push_back(failure);
  }
  _isWorking = false;
}

void FileWriter::Wait() {
  if (_thread.joinable()) _thread.join();
  ReportFailures();
}

void FileWriter::ReportFailures() {
  std::vector<std::exception_ptr> failures;
  {
    std::lock_guard guard(_lock);
    failures.swap(_failures);
  }
  for (const std::exception_ptr& failure : failures) {
    try {
      std::rethrow_exception(failure);
    } catch (const std::exception& error) {
      if (!ReportIfDiskIsFull(error)) Console::Exception(failure);
    }
  }
}

}  // namespace Engine

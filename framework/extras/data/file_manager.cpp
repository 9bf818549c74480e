/*
 * Opens and closes the files behind the read and write handles. The wrapper turns an asset name
 * into a path and the observer notes the name, and both then delegate to another manager.
 */
#include "framework/extras/data/file_manager.h"

#include <fstream>

#include "engine/object/text.h"
#include "framework/data/storage/files/file_utils.h"
#include "framework/data/storage/files/paths_manager.h"

namespace Veltrane {

// The stream objects outlive their files: the reader and the writer refer to them.

void ReadHandler::Close() {
  // A stream over another kind of buffer has no file to close and is left alone.
  if (auto* file = dynamic_cast<std::filebuf*>(_stream->rdbuf())) file->close();
}

void WriteHandler::CloseStream() {
  auto* file = dynamic_cast<std::filebuf*>(_stream->rdbuf());
  // The is_open check makes a repeated close do nothing; a null result from close() means that the
  // final flush or the closing failed.
  if (file && file->is_open() && !file->close()) throw IOException("Could not write the end of a file");
}

ReadHandler StandaloneFileManager::Read(const std::string& asset) {
  return ReadHandler(FileUtils::ReadFileStream(asset));
}

WriteHandler StandaloneFileManager::Write(const std::string& asset) {
  FileUtils::CreateDirectory(Engine::Path(asset).parent_path().string());
  auto stream = std::make_unique<std::ofstream>(asset, std::ios::binary | std::ios::trunc);
  if (!*stream) throw IOException("Could not write " + asset);
  return WriteHandler(std::move(stream));
}

std::string FileManagerWrapper::GetPath(const std::string& asset) const {
  // With the format "levels/{0}.bin", asset "7" becomes "levels/7.bin".
  return _format ? Engine::Format(_path, asset) : PathsManager::Combine(_path, asset);
}

void FileManagerObserver::Clear() {
  ReadFiles.clear();
  WriteFiles.clear();
}

ReadHandler FileManagerObserver::Read(const std::string& asset) {
  // Recorded before opening, so a failed attempt is listed too.
  ReadFiles.push_back(asset);
  return _manager.Read(asset);
}

WriteHandler FileManagerObserver::Write(const std::string& asset) {
  WriteFiles.push_back(asset);
  return _manager.Write(asset);
}

}  // namespace Veltrane

#include "test_support/FullDisk.h"

#include <sys/sendfile.h>
#include <sys/stat.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <QtCore/QFile>
#include <cerrno>
#include <filesystem>

namespace velmora {
namespace {

namespace fs = std::filesystem;

// The folder whose files are limited in their total size. Empty if each single file is limited instead, or if there is
// no limit.
fs::path disk;
qint64 most = 0;

// Whether a file may grow to this size.
bool hasRoom(int descriptor, qint64 size) {
  struct stat file;
  if (disk.empty() || fstat(descriptor, &file) != 0 || !S_ISREG(file.st_mode) || size <= file.st_size) return true;
  qint64 all = size - file.st_size;
  std::error_code gone;
  for (const auto& entry : fs::recursive_directory_iterator(disk, gone))
    if (entry.is_regular_file(gone)) all += qint64(entry.file_size(gone));
  if (all > most) errno = ENOSPC;
  return all <= most;
}

}  // namespace

FullDisk::FullDisk(qint64 size, const QString& folder) : signal_(std::signal(SIGXFSZ, SIG_IGN)) {
  getrlimit(RLIMIT_FSIZE, &before_);
  disk = folder.toStdString();
  most = size;
  const rlimit limit{folder.isEmpty() ? rlim_t(size) : before_.rlim_cur, before_.rlim_max};
  setrlimit(RLIMIT_FSIZE, &limit);
}

FullDisk::~FullDisk() {
  disk.clear();
  setrlimit(RLIMIT_FSIZE, &before_);
  std::signal(SIGXFSZ, signal_);
}

}  // namespace velmora

// SQLite and Qt call these functions instead of the system's.
extern "C" ssize_t pwrite64(int descriptor, const void* data, size_t size, off64_t at) {
  if (!velmora::hasRoom(descriptor, at + qint64(size))) return -1;
  return syscall(SYS_pwrite64, descriptor, data, size, at);
}
extern "C" ssize_t write(int descriptor, const void* data, size_t size) {
  if (!velmora::disk.empty() && !velmora::hasRoom(descriptor, lseek(descriptor, 0, SEEK_CUR) + qint64(size))) return -1;
  return syscall(SYS_write, descriptor, data, size);
}
// Fails if a folder is limited. The caller then copies the file by write(), which checks the limit.
extern "C" ssize_t sendfile(int to, int from, off_t* at, size_t size) noexcept {
  if (!velmora::disk.empty()) return errno = EINVAL, -1;
  return syscall(SYS_sendfile, to, from, at, size);
}

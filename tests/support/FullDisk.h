#pragma once

#include <sys/resource.h>

#include <QtCore/QString>
#include <csignal>

namespace velmora {

// Simulates a full disk while this object exists. No file can grow beyond `size` bytes. If a folder is given, the limit
// is for all its files together.
class FullDisk {
 public:
  explicit FullDisk(qint64 size = 0, const QString& folder = {});
  FullDisk(const FullDisk&) = delete;
  FullDisk& operator=(const FullDisk&) = delete;
  ~FullDisk();

 private:
  void (*signal_)(int);
  rlimit before_;
};

}  // namespace velmora

#pragma once

#include <sys/resource.h>

#include <QtCore/QString>
#include <csignal>

namespace velmora {

// Nothing is written beyond this size while it lives, as on a full disk: of any file, or of all in a folder together.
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

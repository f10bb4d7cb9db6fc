#pragma once

#include <sys/resource.h>

#include <QtCore/QtGlobal>
#include <csignal>

namespace velmora {

// Nothing is written beyond this size of any file while it lives, as on a full disk.
class FullDisk {
 public:
  explicit FullDisk(qint64 size = 0) : signal_(std::signal(SIGXFSZ, SIG_IGN)) {
    getrlimit(RLIMIT_FSIZE, &before_);
    const rlimit limit{rlim_t(size), before_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &limit);
  }
  FullDisk(const FullDisk&) = delete;
  FullDisk& operator=(const FullDisk&) = delete;
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &before_);
    std::signal(SIGXFSZ, signal_);
  }

 private:
  void (*signal_)(int);
  rlimit before_;
};

}  // namespace velmora

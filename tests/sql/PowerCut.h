#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QFile>
#include <QtCore/QMap>

// A power cut leaves of each file what was brought to the disk last. While it is watched, every flush keeps a copy.
namespace velmora::PowerCut {

inline QMap<QString, QByteArray> onDisk;
inline bool isWatched = false;

struct Watch {
  Watch() { isWatched = true; }
  ~Watch() {
    isWatched = false;
    onDisk.clear();
  }
};

inline void flushed(int descriptor) {
  if (!isWatched) return;
  QFile file(QFile::symLinkTarget("/proc/self/fd/" + QString::number(descriptor)));
  if (file.open(QFile::ReadOnly)) onDisk[file.fileName()] = file.readAll();
}

// What is flushed from now on comes too late.
inline void now() {
  isWatched = false;
}

// Puts a database back as the cut has left it.
inline void restore(const QString& database) {
  for (const char* part : {"", "-wal", "-shm"}) {
    QFile file(database + part);
    file.remove();
    if (!onDisk.contains(file.fileName()) || !file.open(QFile::WriteOnly)) continue;
    file.write(onDisk.value(file.fileName()));
  }
}

}  // namespace velmora::PowerCut

#pragma once

#include <QtCore/QByteArray>
#include <QtCore/QFile>
#include <QtCore/QMap>

// Simulates a power cut, which leaves each file as it was last flushed to the disk. While a Watch exists, every flush
// keeps a copy.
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

// Cuts the power: what is flushed from now on is lost.
inline void now() {
  isWatched = false;
}

// Puts a database back into the state in which the power cut has left it.
inline void restore(const QString& database) {
  for (const char* part : {"", "-wal", "-shm"}) {
    QFile file(database + part);
    file.remove();
    if (!onDisk.contains(file.fileName()) || !file.open(QFile::WriteOnly)) continue;
    file.write(onDisk.value(file.fileName()));
  }
}

}  // namespace velmora::PowerCut

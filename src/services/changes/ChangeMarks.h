#pragma once

#include <QtCore/QStringList>
#include <map>
#include <optional>

namespace velmora {

// What the disk knows of the changes that were sent, until the merchant has read how they ended. So an app that ends,
// or another merchant's login, leaves a change as open as silence does.
class ChangeMarks {
 public:
  struct Mark {
    qint64 since = 0;       // when it was sent, by the clock on the wall; 0 if it was not
    QString name = {};      // what the thing was called then
    QString deed = {};      // until he has been told after a login that it is open
    QStringList keys = {};  // by which it was found
    bool operator==(const Mark&) const = default;
  };

  // A change goes by several keys. False on a full disk.
  bool set(const QStringList& keys, const Mark& mark);
  // The one that is open for any of them.
  std::optional<Mark> find(const QStringList& keys) const;
  // Those that were sent until then count no more. They go from the disk with remove(), which is false as long as that
  // is full.
  void close(const QStringList& keys, qint64 until);
  bool remove();
  // Those of earlier runs of which he has not been told, once each.
  QList<Mark> takeUntold() const;

 private:
  std::map<QString, qint64> closed_;  // by key: until when
};

}  // namespace velmora

#pragma once

#include <QtCore/QDir>

namespace velmora {

// Takes over what the package under which earlier versions were installed has left in a backup folder. It begins only
// in a storage where nobody has logged in, and replaces nothing there. The app may end at any moment, or find no room:
// a later start goes on, and adds to what a merchant has stored meanwhile. Pictures come last. The backup keeps what is
// no entry of the app's, and all of it unless everything has found its place.
//
// The copies are made in a folder whose name says how far they are, so that each step is one renaming.
class BackupRestore {
 public:
  BackupRestore(const QString& backup, const QString& storage);
  // Whether there is a backup, or something that an earlier start has begun.
  bool hasWork() const;
  // False when something could not be taken over, now or for good.
  [[nodiscard]] bool run();

 private:
  // These are false when there was no room.
  bool copyAll();
  bool copyDatabase(const QString& name);
  bool copy(const QFileInfo& entry, const QString& to);
  bool leaveOut(const QString& path);
  bool place(const QString& from, const QString& to);
  bool conclude();

  const QDir backup_, storage_;
  const QString begun_, copies_, databasesTaken_, finished_, dropped_;
};

}  // namespace velmora

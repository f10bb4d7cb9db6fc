#pragma once

#include <QtCore/QDir>

namespace velmora {

// Takes over what the package under which earlier versions were installed has left in a backup folder: for each
// merchant who has no database here yet the rows of his old one, and his pictures and voices. A database that is here
// stays as it is, and so does its backup.
//
// Every other app can write to that folder. So none of its databases is taken over itself, nothing comes along that
// would decide for him, and all of it has limits. A new database gets its place last and in one step: wherever the app
// ends, it is complete, or the next start begins anew.
class BackupRestore {
 public:
  BackupRestore(const QString& backup, const QString& storage)
      : backup_(backup), storage_(storage), begun_(storage_.filePath(".restoring")) {}
  bool hasWork() const { return begun_.exists() || !missing().empty(); }
  // False when something stays behind.
  [[nodiscard]] bool run();

 private:
  enum Reading { WHOLE, PART, NO_ROOM };

  QStringList missing() const;
  Reading readRows(const QString& name) const;
  bool copy(const QString& name, const QString& to) const;
  bool copyFiles(const QStringList& merchants, QStringList& taken) const;
  void removeFromBackup(const QString& name) const;

  const QDir backup_, storage_, begun_;
};

}  // namespace velmora

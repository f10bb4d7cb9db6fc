#pragma once

#include <QtCore/QDir>

namespace velmora {

// Restores data from a backup that an earlier version of the app has left: each merchant's database, pictures and voice
// messages. A database that exists in this installation already is never changed. What was restored completely is
// deleted from the backup.
//
// Any app can write to the backup folder, so the backup is not trusted:
// - Only the rows of a database are taken over, never the file itself.
// - All sizes are limited.
// - Rows that the app would use without asking the merchant are left out, such as drafts that fill in a form.
//
// If the app ends during the restore, its next start restores the rest. To make this possible, each database is moved
// to its place last, when it is finished.
class BackupRestore {
 public:
  BackupRestore(const QString& backup, const QString& storage)
      : backup_(backup), storage_(storage), begun_(storage_.filePath(".restoring")) {}
  bool hasWork() const { return begun_.exists() || !missing().empty(); }
  // Returns false if something could not be restored. Databases that exceed the limits for one start do not count.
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

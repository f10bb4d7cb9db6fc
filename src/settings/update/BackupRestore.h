#pragma once

#include <QtCore/QDir>
#include <QtCore/QTemporaryDir>

namespace velmora {

// Moves the entries of a backup folder into the app's storage: all of them, or none. They are copied beside their
// places first and then renamed into them, and what they replace is kept until the last one stands. Links are not
// followed.
//
// A backup is tried once, for a later try would put old data over newer. One that fails stays under another name.
class BackupRestore {
 public:
  [[nodiscard]] static bool run(const QString& backup, const QString& storage);

 private:
  explicit BackupRestore(const QString& storage);

  bool stage(const QString& backup);
  bool commit();
  bool move(const QString& from, const QString& to);
  void undo();

  const QDir storage_;
  QTemporaryDir staged_, replaced_;
  std::vector<std::pair<QString, QString>> moves_;  // from, to
};

}  // namespace velmora

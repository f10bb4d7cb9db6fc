#include "settings/update/UpdateChangePakageName.h"

#include "model/Settings.h"
#include "platform/android/Extensions.h"
#include "platform/desktop/SingleInstance.h"
#include "settings/update/BackupRestore.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr char OLD_PACKAGE[] = "com.orvane.velmora.classic";

// The public one, or a merchant's under his uid.
bool isOurDatabase(const QFileInfo& entry) {
  static const QRegularExpression name("^(QUELT|\\d+)$");
  QFile file(entry.filePath());
  return name.match(entry.fileName()).hasMatch() && entry.isFile() && file.open(QIODevice::ReadOnly) &&
         file.read(16).startsWith("SQLite format 3");
}

bool belongsInStorage(const QFileInfo& entry) {
  static const QRegularExpression file("^(QUELT|\\d+)(-journal|-wal|-shm)?$"), folder("^(orvanevelmora|device)$");
  const QString name = entry.fileName();
  return !entry.isSymLink() &&
         (name == SingleInstance::LOCK_FILE || (entry.isDir() ? folder : file).match(name).hasMatch());
}

// Among the documents of a desktop, a folder of that name is more likely the user's own, also when he keeps a copy of a
// database in it. Ours holds a database, and nothing that the app would not have written.
bool isOurBackup(const QFileInfo& folder) {
  if (!folder.isDir() || folder.isSymLink() || folder == QFileInfo(Settings::instance().dataPath())) return false;
  if (NativeBridge::installed()) return true;
  const QFileInfoList entries =
      QDir(folder.filePath()).entryInfoList(QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot);
  return std::ranges::all_of(entries, belongsInStorage) && std::ranges::any_of(entries, isOurDatabase);
}

}  // namespace

bool UpdateChangePakageName::restoreData() {
  ReportLog::mtrace("开始恢复数据目录");
  const QFileInfo backup(QDir(QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation)), "backup");
  if (!isOurBackup(backup)) return true;
  if (!BackupRestore::run(backup.filePath(), Settings::instance().dataPath())) return false;
  ReportLog::mtrace("完成恢复数据目录");
  return true;
}

bool UpdateChangePakageName::isOldPackageInstalled() {
  const bool installed = NativeBridge::installed() && std::make_shared<PackageManager>()->hasApplication(OLD_PACKAGE);
  ReportLog::mtrace(QString("存在") + OLD_PACKAGE + (installed ? "true" : "false"));
  return installed;
}

void UpdateChangePakageName::unInstall() {
  ReportLog::mtrace("卸载应用");
  if (isOldPackageInstalled()) std::make_shared<PackageManager>()->uninstallApplication(OLD_PACKAGE);
}

}  // namespace velmora

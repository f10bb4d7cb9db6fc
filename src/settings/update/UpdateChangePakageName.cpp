#include "settings/update/UpdateChangePakageName.h"

#include "model/Settings.h"
#include "platform/android/Extensions.h"
#include "settings/update/BackupRestore.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr char OLD_PACKAGE[] = "com.orvane.velmora.classic";

// Among the documents of a desktop, a folder of that name is more likely the user's own. Ours holds a database: the
// public one, or a merchant's under his uid.
bool isOurBackup(const QFileInfo& folder) {
  if (!folder.isDir() || folder.isSymLink()) return false;
  if (NativeBridge::installed()) return true;
  static const QRegularExpression databaseName("^(QUELT|\\d+)$");
  const QDir backup(folder.filePath());
  return std::ranges::any_of(backup.entryList(QDir::Files | QDir::NoSymLinks).filter(databaseName),
                             [&](const QString& name) {
                               QFile file(backup.filePath(name));
                               return file.open(QIODevice::ReadOnly) && file.read(16).startsWith("SQLite format 3");
                             });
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

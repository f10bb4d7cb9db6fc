/*
 * Prepares the restore of the backup in the documents folder, and finds and uninstalls the app's
 * old package. Without the native bridge there is nothing to restore, and the old package counts
 * as not installed. restoreData() returns the work as a function, so that the caller can run it in
 * the background.
 */
#include "settings/update/UpdateChangePakageName.h"

#include "model/Settings.h"
#include "platform/PlatformManager.h"
#include "platform/android/Extensions.h"
#include "runtime/DLogger.h"
#include "settings/update/BackupRestore.h"
#include "settings/update/UpdateTexts.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr char OLD_PACKAGE[] = "com.orvane.velmora.classic";

void reportError(const char* step) {
  ReportLog::startReport(PlatformManager::instance().pushManager().imei(), UpdateReportType::UPDATE_ERROR, {"k"},
                         {step});
}

}  // namespace

std::function<bool()> UpdateChangePakageName::restoreData() {
  if (!NativeBridge::installed()) return {};
  DLogger::log("开始恢复数据目录");
  const QFileInfo backup(QDir(QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation)), "backup");
  const auto restore = std::make_shared<BackupRestore>(backup.filePath(), Settings::instance().dataPath());
  // A symbolic link is refused, since the restore also deletes files and would do so in the folder
  // that the link points to.
  if (backup.isSymLink() || !restore->hasWork()) return {};
  return [restore] {
    if (!restore->run()) return false;
    DLogger::log("完成恢复数据目录");
    return true;
  };
}

bool UpdateChangePakageName::isOldPackageInstalled() {
  if (!NativeBridge::installed()) return false;
  const auto packages = std::make_shared<PackageManager>();
  const bool installed = packages->hasApplication(OLD_PACKAGE);
  if (packages->hasFailed()) reportError("checkInstall");
  DLogger::log(QString("存在") + OLD_PACKAGE + (installed ? "true" : "false"));
  return installed;
}

void UpdateChangePakageName::unInstall() {
  DLogger::log("卸载应用");
  // Looks again, since the package may have been removed while the question was open.
  if (!isOldPackageInstalled()) return;
  const auto packages = std::make_shared<PackageManager>();
  packages->uninstallApplication(OLD_PACKAGE);
  if (packages->hasFailed()) reportError("uninstall");
}

}  // namespace velmora

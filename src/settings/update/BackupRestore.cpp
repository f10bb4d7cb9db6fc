#include "settings/update/BackupRestore.h"

#include "platform/desktop/SingleInstance.h"
#include "runtime/Clock.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// The journals of a database that is replaced would be played into the new one.
constexpr const char* ENTRY_ENDINGS[] = {"", "-journal", "-wal", "-shm"};

// Files and folders only; nothing when the folder cannot be read.
std::optional<QFileInfoList> entriesOf(const QString& path) {
  const QDir folder(path);
  if (!folder.isReadable()) return {};
  return folder.entryInfoList(QDir::Files | QDir::Dirs | QDir::Hidden | QDir::NoDotAndDotDot | QDir::NoSymLinks);
}

bool copyEntries(const QString& from, const QDir& to) {
  const auto entries = entriesOf(from);
  return entries && std::ranges::all_of(*entries, [&](const QFileInfo& entry) {
           const QString copy = to.filePath(entry.fileName());
           if (entry.isDir()) return to.mkdir(entry.fileName()) && copyEntries(entry.filePath(), copy);
           // A backup may be write-protected, and a copy inherits that.
           return QFile::copy(entry.filePath(), copy) && QFileInfo(copy).size() == entry.size() &&
                  QFile::setPermissions(copy, QFile::ReadOwner | QFile::WriteOwner);
         });
}

}  // namespace

bool BackupRestore::run(const QString& backup, const QString& storage) {
  const QString claimed = backup + ".unrestored-" + QString::number(Clock::instance().now());
  if (!QDir().rename(backup, claimed)) return false;
  if (!QDir(storage).exists() && QDir().mkpath(storage))
    QFile::setPermissions(storage, QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
  BackupRestore restore(storage);
  if (!restore.stage(claimed) || !restore.commit()) {
    restore.undo();
    return false;
  }
  QDir(claimed).removeRecursively();
  return true;
}

BackupRestore::BackupRestore(const QString& storage)
    : storage_(storage), staged_(storage_.filePath(".staged")), replaced_(storage_.filePath(".replaced")) {}

bool BackupRestore::stage(const QString& backup) {
  if (!staged_.isValid() || !replaced_.isValid() || !copyEntries(backup, staged_.path())) return false;
  // The lock of an app that has long ended would let a second one in beside this.
  QFile::remove(staged_.filePath(SingleInstance::LOCK_FILE));
  return true;
}

bool BackupRestore::commit() {
  const auto entries = entriesOf(staged_.path());
  if (!entries) return false;
  for (const QFileInfo& entry : *entries)
    for (const char* ending : ENTRY_ENDINGS) {
      const QFileInfo old(storage_, entry.fileName() + ending);
      if ((old.exists() || old.isSymLink()) && !move(old.filePath(), replaced_.filePath(old.fileName()))) return false;
    }
  return std::ranges::all_of(*entries, [this](const QFileInfo& entry) {
    const QString place = storage_.filePath(entry.fileName());
    ReportLog::mtrace("恢复：" + entry.fileName() + "   到：" + QDir::toNativeSeparators(place));
    return move(entry.filePath(), place);
  });
}

bool BackupRestore::move(const QString& from, const QString& to) {
  if (!QDir().rename(from, to)) return false;
  moves_.emplace_back(from, to);
  return true;
}

void BackupRestore::undo() {
  for (auto step = moves_.rbegin(); step != moves_.rend(); ++step)
    if (!QDir().rename(step->second, step->first)) replaced_.setAutoRemove(false);
}

}  // namespace velmora

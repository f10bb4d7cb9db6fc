#include "settings/update/BackupRestore.h"

#include <fcntl.h>
#include <unistd.h>

#include "model/Config.h"
#include "runtime/DLogger.h"
#include "runtime/Limits.h"
#include "sql/FileTrim.h"
#include "sql/SqlDatabase.h"
#include "sql/SqlSentence.h"

namespace velmora {
namespace {

// Limits for one start of the app. The next start restores further databases. But if a database was restored only in
// part, its other rows are never restored. Reading databases takes a second for every ten megabytes.
constexpr qint64 MOST_BYTES = 128 << 20;
constexpr int MOST_DATABASES = 10, MOST_ENTRIES = 10'000, MOST_ROWS = 1'000'000;

// The tables that are restored from a backup, since their rows exist nowhere else. Any app can forge a backup, but a
// forged row in these tables has no effect before the merchant opens it.
constexpr const char* TAKEN[] = {
    SqlSentence::msglog,        SqlSentence::contacts,        SqlSentence::friend_,    SqlSentence::friendrequest,
    SqlSentence::chatfastreply, SqlSentence::clientFootprint, SqlSentence::pushnotify, SqlSentence::userRecommendTable,
    SqlSentence::publishTable,  SqlSentence::customersTable};
// Deletes data that must not come from a backup, since any app can forge a backup:
// - the server's data, such as the site's notices and all contacts except strangers (tid 2)
// - links, and the ids of posts
// - drafts of the types 998 (URGENT) and 999 (JOB): their forms use a stored draft without asking the merchant
constexpr char LEAVE_OUT[] =
    "PRAGMA secure_delete = ON; DELETE FROM friend WHERE tid IS NOT 2 OR length(nickname) > 1000;"
    "DELETE FROM friendrequest WHERE type IS NOT 1;"
    "DELETE FROM publish WHERE type >= 998; UPDATE friendrequest SET reserve2 = NULL, reserve3 = NULL;"
    "UPDATE clientfootprint SET remindata = replace(remindata, 'postID', 'was')";

QStringList filesIn(const QString& folder, const QRegularExpression& form, qint64 most) {
  QStringList names;
  QDirIterator all(folder, QDir::Files | QDir::Readable | QDir::NoSymLinks);
  for (int count = 0; count < MOST_ENTRIES && all.hasNext(); ++count) {
    const QFileInfo file = all.nextFileInfo();
    if (file.size() > 0 && file.size() <= most && form.match(file.fileName()).hasMatch()) names += file.fileName();
  }
  return names;
}

// Writes cached data to the disk, so that the restored files survive a power cut.
bool flushDisk(const QDir& folder) {
  const int descriptor = open(QFile::encodeName(folder.path()).constData(), O_RDONLY);
  if (descriptor < 0) return false;
  const bool isFlushed = syncfs(descriptor) == 0;
  close(descriptor);
  return isFlushed;
}

}  // namespace

bool BackupRestore::run() {
  QDir(begun_).removeRecursively();
  if (!begun_.mkpath(".")) return false;
  const QStringList names = missing();
  QStringList read, taken;
  for (const QString& name : names) {
    const Reading reading = readRows(name);
    if (reading != NO_ROOM) read += name;
    if (reading == WHOLE) taken += name;
  }
  const bool isWhole = taken == names;
  const bool hasFiles = read == names && copyFiles(read, taken);
  for (const QString& name : read) {
    DLogger::log("恢复：" + name + "   到：" + QDir::toNativeSeparators(storage_.filePath(name)));
    if (!QDir().rename(begun_.filePath(name), storage_.filePath(name))) return false;
  }
  QDir(begun_).removeRecursively();
  if (!flushDisk(storage_)) return false;
  // If all these databases could be read, also delete QUELT from the backup. It is the old app's database of accounts,
  // and other apps could read it.
  if (read == names) taken += "QUELT";
  for (const QString& name : taken) removeFromBackup(name);
  return isWhole && hasFiles;
}

// Returns the names of the databases that are only in the backup. A database that has any file in the app's storage,
// even a damaged one, is not returned.
QStringList BackupRestore::missing() const {
  static const QRegularExpression database("^\\d+$");
  constexpr auto ANY = QDir::AllEntries | QDir::Hidden | QDir::System;
  QStringList names;
  qint64 bytes = 0;
  for (const QString& name : filesIn(backup_.path(), database, MOST_BYTES)) {
    const qint64 size = QFileInfo(backup_, name).size() + QFileInfo(backup_, name + "-wal").size();
    if (names.size() == MOST_DATABASES || bytes + size > MOST_BYTES) continue;
    if (!storage_.entryList({name, name + "[-.]*"}, ANY).isEmpty()) continue;
    names += name;
    bytes += size;
  }
  return names;
}

BackupRestore::Reading BackupRestore::readRows(const QString& name) const {
  const QTemporaryDir folder(begun_.filePath("XXXXXX"));
  const QString copied = folder.filePath("copy"), rows = folder.filePath("rows"), log = name + "-wal";
  if (!copy(name, copied) || (QFileInfo(backup_, log).isFile() && !copy(log, copied + "-wal"))) return NO_ROOM;
  try {
    SqlDatabase database(TAKEN);
    database.setFile(rows);
    // A journal in the backup means that the old app was interrupted, so the rows may be incomplete. The journal itself
    // is not copied: a forged one could make SQLite delete any file.
    const bool isWhole = database.takeRowsOf(copied, MOST_ROWS) && !QFile::exists(backup_.filePath(name + "-journal"));
    database.connection().exec(LEAVE_OUT);
    for (const std::string list :
         {"contacts", "friendrequest", "clientfootprint", "pushnotify", "userrecommend", "publish"})
      database.write("DELETE FROM " + list + " WHERE rowid NOT IN (SELECT rowid FROM " + list +
                     " ORDER BY rowid DESC LIMIT 200)");
    // Create the indexes last: updating them row by row would take ten times as long.
    for (const char* const statement : SqlSentence::PRIVATE_TABLES) database.connection().exec(statement);
    database.write(SqlSentence::fewerStrangers, Config::MAX_STRANGER_COUNT);
    database.close();
    if (QFile::exists(rows + "-wal") || !QDir().rename(rows, begun_.filePath(name))) return NO_ROOM;
    return isWhole ? WHOLE : PART;
  } catch (const SQLite::Exception& error) {
    DLogger::log(name + ": " + error.what(), DLogger::WARN);
    return NO_ROOM;
  }
}

// Copies a file, and makes the copy writable: a backup may be write-protected, which a copy inherits.
bool BackupRestore::copy(const QString& name, const QString& to) const {
  const QString from = backup_.filePath(name);
  return QFile::copy(from, to) && QFileInfo(to).size() == QFileInfo(from).size() &&
         QFile::setPermissions(to, QFile::ReadOwner | QFile::WriteOwner);
}

// Copies pictures and voice messages: those of `merchants`, and those that all merchants share. If they exceed the
// limit or the disk gets full, keeps no copies, since the app needs space itself, and returns false. Later starts do
// not try again for these merchants.
bool BackupRestore::copyFiles(const QStringList& merchants, QStringList& taken) const {
  static const QRegularExpression digest("^[0-9a-fA-F]{32}\\.(jpg|amr)$");
  QStringList folders{"image/", "voice/"}, found, copied;
  for (const QString& merchant : merchants) folders += {merchant + "/image/", merchant + "/voice/"};
  for (const QString& folder : folders) {
    const QString path = "orvanevelmora/" + folder;
    for (const QString& file : filesIn(backup_.filePath(path), digest, limits::PICTURE_BYTES)) found += path + file;
  }
  qint64 bytes = 0;
  for (const QString& name : found) bytes += QFileInfo(backup_, name).size();
  if (bytes > FileTrim::MOST_BYTES) return false;
  const QString half = begun_.filePath("file");
  for (const QString& name : found) {
    const QString place = storage_.filePath(name);
    if (QFile::exists(place)) continue;
    copied += place;
    if (storage_.mkpath(name.section('/', 0, -2)) && copy(name, half) && QDir().rename(half, place)) continue;
    for (const QString& file : copied) QFile::remove(file);
    return false;
  }
  taken += found;
  return true;
}

void BackupRestore::removeFromBackup(const QString& name) const {
  for (const char* part : {"-journal", "-wal", "-shm", ""}) QFile::remove(backup_.filePath(name + part));
  // Also removes the folders that are empty now.
  for (QString folder = '/' + name; folder.contains('/');) {
    folder = folder.section('/', 0, -2);
    QDir().rmdir(backup_.path() + folder);
  }
}

}  // namespace velmora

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

// At one start. A later one goes on with the databases, which take a second for every ten megabytes.
constexpr qint64 MOST_BYTES = 128 << 20;
constexpr int MOST_DATABASES = 10, MOST_ENTRIES = 10'000, MOST_ROWS = 1'000'000;

// What stands nowhere else, and does nothing before he opens it.
constexpr const char* TAKEN[] = {
    SqlSentence::msglog,        SqlSentence::contacts,        SqlSentence::friend_,    SqlSentence::friendrequest,
    SqlSentence::chatfastreply, SqlSentence::clientFootprint, SqlSentence::pushnotify, SqlSentence::userRecommendTable,
    SqlSentence::publishTable,  SqlSentence::customersTable};
// Friends come from the server, and so does what the site says. Drafts of these types fill their forms unasked.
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

// So that a power cut leaves there what is on it.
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
  if (read == names) taken += "QUELT";  // the accounts in it are nobody else's business
  for (const QString& name : taken) removeFromBackup(name);
  return isWhole && hasFiles;
}

// Where anything of a merchant's is here, be it damaged, he has a database.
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
    // A journal tells of a change that was under way. SQLite does not see it: it may name any file to be deleted.
    const bool isWhole = database.takeRowsOf(copied, MOST_ROWS) && !QFile::exists(backup_.filePath(name + "-journal"));
    database.connection().exec(LEAVE_OUT);
    for (const std::string list :
         {"contacts", "friendrequest", "clientfootprint", "pushnotify", "userrecommend", "publish"})
      database.write("DELETE FROM " + list + " WHERE rowid NOT IN (SELECT rowid FROM " + list +
                     " ORDER BY rowid DESC LIMIT 200)");
    // The indexes come last: row by row they would take ten times as long.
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

// A backup may be write-protected, and a copy inherits that.
bool BackupRestore::copy(const QString& name, const QString& to) const {
  const QString from = backup_.filePath(name);
  return QFile::copy(from, to) && QFileInfo(to).size() == QFileInfo(from).size() &&
         QFile::setPermissions(to, QFile::ReadOwner | QFile::WriteOwner);
}

// The pictures and voices of these merchants, and those of all. Where there is no room for them they stay behind, since
// the app needs some itself.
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
  // With the folders that it leaves empty.
  for (QString folder = '/' + name; folder.contains('/');) {
    folder = folder.section('/', 0, -2);
    QDir().rmdir(backup_.path() + folder);
  }
}

}  // namespace velmora

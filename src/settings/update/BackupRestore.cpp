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

// The public database, and what of it concerns neither accounts nor servers.
constexpr char PUBLIC[] = "QUELT";
constexpr const char* OF_THE_PUBLIC[] = {SqlSentence::guideinfo};

// Paid orders and all else that is kept by a key: by a forged one he would have seen each new customer already. Form
// templates; paths of files that go with their rows; the server's lists; old requests; what a draft would say unseen.
constexpr char LEAVE_OUT[] =
    "PRAGMA secure_delete = ON; DELETE FROM keyValue; DELETE FROM dictionary; DELETE FROM imageassistant;"
    "DELETE FROM timestamp; DELETE FROM team; DELETE FROM friend WHERE tid IS NOT 2;"
    "DELETE FROM friendrequest WHERE id <= (SELECT id FROM friendrequest ORDER BY id DESC LIMIT 1 OFFSET 10000);"
    "UPDATE publish SET data = replace(data, 'localids', '_'), catename = iif(type = 998, '', catename);"
    "UPDATE publish SET data = '', catename = '' WHERE type = 999";

QStringList filesIn(const QString& folder, const QRegularExpression& form, qint64 most) {
  QStringList names;
  QDirIterator all(folder, QDir::Files | QDir::Readable | QDir::NoSymLinks);
  for (int count = 0; count < MOST_ENTRIES && all.hasNext(); ++count) {
    const QFileInfo file = all.nextFileInfo();
    const bool isSound = file.size() > 0 && file.size() <= most;
    if (isSound && form.match(file.fileName()).hasMatch()) names += file.fileName();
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
  if (isWhole) taken += PUBLIC;  // the accounts in it are nobody else's business
  for (const QString& name : taken) removeFromBackup(name);
  return isWhole && hasFiles;
}

// Where anything of a merchant's is here, be it damaged, he has a database.
QStringList BackupRestore::missing() const {
  static const QRegularExpression database("^(QUELT|\\d+)$");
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
  const bool isPublic = name == PUBLIC;
  std::span<const char* const> all = SqlSentence::PRIVATE_TABLES;
  if (isPublic) all = OF_THE_PUBLIC;
  // The indexes come last: row by row they would take ten times as long.
  std::vector<const char*> tables;
  std::ranges::copy_if(all, std::back_inserter(tables),
                       [](std::string_view statement) { return statement.starts_with("CREATE TABLE"); });
  try {
    SqlDatabase database(tables);
    database.setFile(rows);
    // A journal tells of a change that was under way. SQLite does not see it: it may name any file to be deleted.
    const bool isWhole = database.takeRowsOf(copied, MOST_ROWS) && !QFile::exists(backup_.filePath(name + "-journal"));
    if (!isPublic) database.connection().exec(LEAVE_OUT);
    for (const char* const statement : all) database.connection().exec(statement);
    if (!isPublic) database.write(SqlSentence::fewerStrangers, Config::MAX_STRANGER_COUNT);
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

#include "settings/update/BackupRestore.h"

#include <SQLiteCpp/SQLiteCpp.h>
#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include "runtime/DLogger.h"

namespace velmora {
namespace {

// What SQLite and the rescue of a damaged database keep beside it.
constexpr const char* COMPANIONS[] = {"-journal", "-wal", "-shm", ".rescued"};
// In the folder of the copies, beside entries that could not be copied. It has no place in the storage.
constexpr char LEFT_OUT[] = "left-out";

const QRegularExpression& databaseName() {
  static const QRegularExpression name("^(QUELT|\\d+)$");
  return name;
}

QFileInfoList entriesOf(const QDir& folder) {
  return folder.entryInfoList(QDir::Files | QDir::Dirs | QDir::Hidden | QDir::NoDotAndDotDot | QDir::NoSymLinks);
}

// The public one, and one for each merchant under his uid.
QStringList databasesIn(const QDir& folder) {
  QStringList names;
  for (const QFileInfo& entry : entriesOf(folder)) {
    QFile file(entry.filePath());
    if (databaseName().match(entry.fileName()).hasMatch() && entry.isFile() && file.open(QIODevice::ReadOnly) &&
        file.read(16).startsWith("SQLite format 3"))
      names += entry.fileName();
  }
  return names;
}

// Damaged ones too, and what belongs to one.
bool holdsDatabases(const QDir& storage) {
  static const QRegularExpression name("^(QUELT|\\d+)([-.].*)?$");
  return !storage.entryList(QDir::Files | QDir::System).filter(name).isEmpty();
}

// Pictures, voice, form templates, and damaged databases that were kept.
bool isKeptBeside(const QFileInfo& entry) {
  static const QRegularExpression folder("^(orvanevelmora|velmora)$"), file("^(QUELT|\\d+)\\.damaged-[-\\d]+[a-z]*$");
  return (entry.isDir() ? folder : file).match(entry.fileName()).hasMatch();
}

bool isThere(const QString& path) {
  const QFileInfo entry(path);
  return entry.exists() || entry.isSymLink();
}

bool isFree(const QString& place) {
  return !isThere(place) && std::ranges::none_of(COMPANIONS, [&](const char* end) { return isThere(place + end); });
}

// A file or a folder, so that a power cut leaves it as it is.
void flush(const QString& path) {
  const int descriptor = open(QFile::encodeName(path).constData(), O_RDONLY);
  if (descriptor < 0) return;
  fsync(descriptor);
  close(descriptor);
}

enum Soundness { SOUND, DAMAGED, UNKNOWN };

// Brings what lies in its journals into the file. Other apps can write to a backup too, so the servers to which
// passwords are sent are not taken from there, nor anything that could bring them back.
Soundness clean(const QString& file) {
  try {
    SQLite::Database database(file.toStdString(), SQLite::OPEN_READWRITE);
    if (database.execAndGet("PRAGMA integrity_check(1)").getString() != "ok") return DAMAGED;
    std::vector<std::string> removals;
    SQLite::Statement active(database,
                             "SELECT 'DROP ' || type || ' \"' || replace(name, '\"', '\"\"') || '\"' "
                             "FROM sqlite_master WHERE type IN ('trigger', 'view')");
    while (active.executeStep()) removals.push_back(active.getColumn(0).getString());
    active.reset();
    for (const std::string& removal : removals) database.exec(removal);
    database.exec("DROP TABLE IF EXISTS serverlist; PRAGMA journal_mode = DELETE");
    return SOUND;
  } catch (const SQLite::Exception& error) {
    DLogger::log(file + ": " + error.what());
    // Whatever else SQLite cannot make out is no better tomorrow, and must not keep the others back.
    static constexpr int PASSING[] = {SQLITE_FULL, SQLITE_IOERR, SQLITE_CANTOPEN, SQLITE_NOMEM, SQLITE_BUSY};
    return std::ranges::find(PASSING, error.getErrorCode() & 0xff) == std::end(PASSING) ? DAMAGED : UNKNOWN;
  }
}

}  // namespace

BackupRestore::BackupRestore(const QString& backup, const QString& storage)
    : backup_(backup),
      storage_(storage),
      begun_(storage_.filePath(".restoring")),
      copies_(begun_ + "/copies"),
      finished_(storage_.filePath(".restored")),
      dropped_(storage_.filePath(".not-restored")) {}

bool BackupRestore::run() {
  QDir(dropped_).removeRecursively();
  if (!isThere(finished_)) {
    if (!isThere(begun_) && holdsDatabases(storage_)) return true;
    if (databasesIn(backup_).empty()) return QDir(begun_).removeRecursively();
    if (!copyAll()) {
      QDir(copies_).removeRecursively();  // the app needs the room
      return false;
    }
    flush(copies_);
    if (!QDir().rename(copies_, finished_)) return false;
  }
  return conclude();
}

// --- Copies

bool BackupRestore::copyAll() {
  const bool isNew = !storage_.exists();
  QDir(copies_).removeRecursively();
  if (!QDir().mkpath(copies_)) return false;
  if (isNew) QFile::setPermissions(storage_.path(), QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
  const QStringList databases = databasesIn(backup_);
  if (!std::ranges::all_of(databases, [this](const QString& name) { return copyDatabase(name); })) return false;
  return std::ranges::all_of(entriesOf(backup_), [&](const QFileInfo& entry) {
    // Without its database it shows that the backup is not complete.
    static const QRegularExpression journal("^(QUELT|\\d+)-(journal|wal)$");
    const auto name = journal.match(entry.fileName());
    if (name.hasMatch() && !databases.contains(name.captured(1))) return leaveOut(entry.filePath());
    return !isKeptBeside(entry) || copy(entry, copies_ + '/' + entry.fileName());
  });
}

bool BackupRestore::copyDatabase(const QString& name) {
  const QString copied = copies_ + '/' + name;
  if (!isFree(storage_.filePath(name))) return leaveOut(name);
  for (const char* part : {"", "-journal", "-wal"})
    if (const QFileInfo entry(backup_, name + part);
        entry.isFile() && !entry.isSymLink() && !copy(entry, copied + part))
      return false;
  const Soundness soundness = clean(copied);
  if (soundness != DAMAGED) return soundness == SOUND;
  for (const char* part : {"", "-journal", "-wal", "-shm"}) QFile::remove(copied + part);
  return leaveOut(name);
}

bool BackupRestore::copy(const QFileInfo& entry, const QString& to) {
  if (!entry.isReadable()) return leaveOut(entry.filePath());
  if (entry.isDir())
    return QDir().mkdir(to) && std::ranges::all_of(entriesOf(entry.filePath()), [&](const QFileInfo& inner) {
             return copy(inner, to + '/' + inner.fileName());
           });
  // A backup may be write-protected, and a copy inherits that.
  const bool copied = QFile::copy(entry.filePath(), to) && QFileInfo(to).size() == entry.size() &&
                      QFile::setPermissions(to, QFile::ReadOwner | QFile::WriteOwner);
  flush(to);
  return copied;
}

// So the backup stays.
bool BackupRestore::leaveOut(const QString& path) {
  DLogger::log("未恢复：" + path);
  return QDir().mkpath(copies_ + '/' + LEFT_OUT);
}

// --- Places

// Only where there is nothing yet. False when a free place could not be taken.
bool BackupRestore::place(const QString& from, const QString& to) {
  if (isFree(to)) {
    DLogger::log("恢复：" + QFileInfo(from).fileName() + "   到：" + QDir::toNativeSeparators(to));
    return QDir().rename(from, to);
  }
  if (!QFileInfo(from).isDir() || !QFileInfo(to).isDir() || QFileInfo(to).isSymLink()) return true;
  const bool placed = std::ranges::all_of(
      entriesOf(from), [&](const QFileInfo& entry) { return place(entry.filePath(), to + '/' + entry.fileName()); });
  QDir().rmdir(from);
  return placed;
}

bool BackupRestore::conclude() {
  QDir().rmdir(begun_);
  for (const QFileInfo& entry : entriesOf(finished_))
    if (entry.fileName() != LEFT_OUT && !place(entry.filePath(), storage_.filePath(entry.fileName()))) return false;
  flush(storage_.path());
  if (!QDir(finished_).isEmpty(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot)) {
    if (QDir().rename(finished_, dropped_)) QDir(dropped_).removeRecursively();
    return false;
  }
  for (const QString& name : databasesIn(backup_))
    for (const char* part : {"-journal", "-wal", "-shm", ""}) QFile::remove(backup_.filePath(name + part));
  for (const QFileInfo& entry : entriesOf(backup_))
    if (isKeptBeside(entry))
      entry.isDir() ? QDir(entry.filePath()).removeRecursively() : QFile::remove(entry.filePath());
  QDir().rmdir(backup_.path());
  return QDir().rmdir(finished_);
}

}  // namespace velmora

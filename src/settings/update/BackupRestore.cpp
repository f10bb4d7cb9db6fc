#include "settings/update/BackupRestore.h"

#include <fcntl.h>
#include <unistd.h>

#include "runtime/DLogger.h"
#include "runtime/Limits.h"
#include "sql/SqlDatabase.h"
#include "sql/SqlSentence.h"

namespace velmora {
namespace {

// What SQLite and the rescue of a damaged database keep beside it.
constexpr const char* COMPANIONS[] = {"-journal", "-wal", "-shm", ".rescued"};
// In the folder of the copies, beside entries that could not be copied. It has no place in the storage.
constexpr char LEFT_OUT[] = "left-out";
// The same beside rows that have joined a merchant's own. They are there, but not all as the backup has them.
constexpr char JOINED[] = "joined";
// The same for pictures that found no room. A later start takes them over.
constexpr char LEFT_FOR_LATER[] = "left-for-later";
// Nobody has written that much, and all of it is in memory while it is read.
constexpr qint64 MOST_OF_A_DATABASE = 256 << 20;
// Of the public one, what concerns neither accounts nor servers.
constexpr char PUBLIC[] = "QUELT";
constexpr const char* OF_THE_PUBLIC[] = {SqlSentence::guideinfo};

const QRegularExpression& databaseName() {
  static const QRegularExpression name("^(QUELT|\\d+)$");
  return name;
}

QFileInfoList entriesOf(const QDir& folder) {
  return folder.entryInfoList(QDir::Files | QDir::Dirs | QDir::Hidden | QDir::NoDotAndDotDot | QDir::NoSymLinks);
}

// The public one, and one for each merchant under his uid. Whatever is damaged in it, it goes by its name.
QStringList databasesIn(const QDir& folder) {
  QStringList names;
  for (const QFileInfo& entry : entriesOf(folder))
    if (entry.isFile() && entry.size() > 0 && databaseName().match(entry.fileName()).hasMatch())
      names += entry.fileName();
  return names;
}

// Somebody has logged in here. Damaged ones count too, and what belongs to one.
bool holdsMerchants(const QDir& storage) {
  static const QRegularExpression name("^\\d+([-.].*)?$");
  return !storage.entryList(QDir::Files | QDir::System).filter(name).isEmpty();
}

// Pictures, voice, forms, and damaged databases that were kept.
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

// A file or a folder, so that a power cut leaves it as it is; with syncfs() all that is on its disk.
bool flush(const QString& path, int (*how)(int) = fsync) {
  const int descriptor = open(QFile::encodeName(path).constData(), O_RDONLY);
  if (descriptor < 0) return false;
  const bool isFlushed = how(descriptor) == 0;
  close(descriptor);
  return isFlushed;
}

// A journal may end with the name of a file, which SQLite then deletes. One of ours never does.
bool namesAFile(const QString& journal) {
  static const QByteArray mark = QByteArray::fromHex("d9d505f920a163d7");
  QFile file(journal);
  return file.open(QIODevice::ReadOnly) && file.seek(std::max<qint64>(0, file.size() - mark.size())) &&
         file.readAll() == mark;
}

int64_t rowsIn(SQLite::Database& database) {
  int64_t rows = 0;
  SQLite::Statement tables(database, "SELECT name FROM sqlite_master WHERE type = 'table'");
  while (tables.executeStep())
    rows += database.execAndGet("SELECT count(*) FROM " + tables.getColumn(0).getString()).getInt64();
  return rows;
}

enum Reading { WHOLE, PART, NOTHING, NO_ROOM };

// Every other app can write to a backup, so none of its databases is taken over: their rows are read into new ones.
Reading readRows(const QString& from, const QString& to, std::span<const char* const> tables) {
  try {
    SqlDatabase database(tables);
    database.setFile(to);
    database.connection().exec("PRAGMA synchronous = OFF");  // once at the end is enough
    const bool isWhole = database.takeRowsOf(from), isEmpty = database.connection().getTotalChanges() == 0;
    // The backup may go, so what counts is what the file alone holds.
    const int64_t rows = rowsIn(database.connection());
    database.close();
    if (!flush(to)) return NO_ROOM;
    SQLite::Database finished(to.toStdString());
    if (rowsIn(finished) != rows) return NO_ROOM;
    return isWhole ? WHOLE : isEmpty ? NOTHING : PART;
  } catch (const SQLite::Exception& error) {
    DLogger::log(from + ": " + error.what(), DLogger::WARN);
    return NO_ROOM;
  }
}

constexpr char ADDED[] = "earlier_added";
// His earlier messages go before the present ones. Lists that the server keeps stay as they are, and so do notices and
// settings: by the numbers of a notice's row the app knows what he has seen. The last message at his login, up to which
// he knows what was not sent, moves with the others.
constexpr char ADD_EARLIER[] =
    "UPDATE keyValue SET value = (CAST(value AS INTEGER) + (SELECT ifnull(max(id), 0) FROM earlier.msglog)) || "
    "substr(value, instr(value || ' ', ' ')) WHERE key = 'told_unsent';"
    "UPDATE msglog SET id = -id - (SELECT ifnull(max(id), 0) FROM earlier.msglog);"
    "UPDATE msglog SET id = -id;"
    // Not with NOT IN: for each that is new it would look through all rows.
    "INSERT INTO msglog SELECT * FROM earlier.msglog WHERE CASE WHEN (uid, msgid, isrecrived, time_msg) IN "
    "(SELECT uid, msgid, isrecrived, time_msg FROM main.msglog) THEN 0 ELSE 1 END;"
    "INSERT INTO chatfastreply(content) SELECT content FROM earlier.chatfastreply WHERE content NOT IN "
    "(SELECT content FROM main.chatfastreply);"
    "INSERT OR IGNORE INTO contacts SELECT * FROM earlier.contacts;"
    "INSERT OR IGNORE INTO customers SELECT * FROM earlier.customers;"
    "INSERT OR IGNORE INTO publish SELECT * FROM earlier.publish;";

// To the database of a merchant who has logged in meanwhile, and once: what he deletes from then on does not come back.
// False when there was no room.
bool addEarlier(const QString& earlier, const QString& present) {
  try {
    SqlDatabase database(SqlSentence::PRIVATE_TABLES);
    database.setFile(present);
    database.createTables();
    if (database.number("SELECT 1 FROM keyValue WHERE key = ?", QString(ADDED))) return true;
    database.connection().exec("PRAGMA journal_mode = DELETE");  // a log would need as much room again
    database.write("ATTACH ? AS earlier", earlier);
    SqlTransaction transaction(database);
    database.connection().exec(ADD_EARLIER);
    database.write("INSERT INTO keyValue(key, value) VALUES (?, 1)", QString(ADDED));
    transaction.commit();
    return true;
  } catch (const SQLite::Exception& error) {
    DLogger::log(present + ": " + error.what(), DLogger::WARN);
    return false;
  }
}

void remove(const QFileInfo& entry) {
  entry.isDir() ? QDir(entry.filePath()).removeRecursively() : QFile::remove(entry.filePath());
}

}  // namespace

BackupRestore::BackupRestore(const QString& backup, const QString& storage)
    : backup_(backup),
      storage_(storage),
      begun_(storage_.filePath(".restoring")),
      copies_(begun_ + "/copies"),
      databasesTaken_(begun_ + "/databases-taken"),
      finished_(storage_.filePath(".restored")),
      dropped_(storage_.filePath(".not-restored")) {}

bool BackupRestore::hasWork() const {
  return std::ranges::any_of(std::array{backup_.path(), begun_, finished_, dropped_}, isThere);
}

bool BackupRestore::run() {
  QDir(dropped_).removeRecursively();
  if (!isThere(finished_)) {
    if (!isThere(begun_) && holdsMerchants(storage_)) return true;
    if (databasesIn(backup_).empty()) return QDir(begun_).removeRecursively();
    if (!copyAll()) {
      QDir(copies_).removeRecursively();  // the app needs the room
      return false;
    }
    flush(copies_, syncfs);  // one by one, thousands of pictures would take minutes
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
  const bool areTaken = isThere(databasesTaken_);
  // The older package may have left more since.
  const bool haveGrown = areTaken && std::ranges::any_of(databases, [&](const QString& name) {
    const QDateTime taken = QFileInfo(databasesTaken_).lastModified();
    return std::max(QFileInfo(backup_, name).lastModified(), QFileInfo(backup_, name + "-wal").lastModified()) > taken;
  });
  if ((haveGrown || isThere(databasesTaken_ + '/' + LEFT_OUT)) && !leaveOut(backup_.path())) return false;
  if (isThere(databasesTaken_ + '/' + JOINED) && !QDir(copies_).mkpath(JOINED)) return false;
  if (!areTaken && !std::ranges::all_of(databases, [this](const QString& name) { return copyDatabase(name); }))
    return false;
  const bool hasRoom = std::ranges::all_of(entriesOf(backup_), [&](const QFileInfo& entry) {
    // Without its database it shows that the backup is not complete.
    static const QRegularExpression journal("^(QUELT|\\d+)-(journal|wal)$");
    const auto name = journal.match(entry.fileName());
    if (name.hasMatch() && !databases.contains(name.captured(1))) return leaveOut(entry.filePath());
    return !isKeptBeside(entry) || copy(entry, copies_ + '/' + entry.fileName());
  });
  if (hasRoom || areTaken) return hasRoom;
  for (const QFileInfo& entry : entriesOf(copies_))
    if (isKeptBeside(entry)) remove(entry);
  return QDir().mkdir(copies_ + '/' + LEFT_FOR_LATER);
}

bool BackupRestore::copyDatabase(const QString& name) {
  // A start before the backup was there has made a public one, which knows as much.
  const bool isPublic = name == PUBLIC, isNew = isFree(storage_.filePath(name));
  if (isPublic && !isNew) return true;
  const QString copied = copies_ + '/' + name, read = copied + ".read";
  qint64 size = 0;
  for (const char* part : {"", "-journal", "-wal"}) {
    const QFileInfo entry(backup_, name + part);
    if (!entry.isFile() || entry.isSymLink()) continue;
    size += entry.isReadable() ? entry.size() : MOST_OF_A_DATABASE + 1;
    if (size <= MOST_OF_A_DATABASE && !copy(entry, copied + part)) return false;
  }
  const bool isReadable = size <= MOST_OF_A_DATABASE && !namesAFile(copied + "-journal");
  const std::span<const char* const> all = SqlSentence::PRIVATE_TABLES;
  const Reading reading = isReadable ? readRows(copied, read, isPublic ? OF_THE_PUBLIC : all) : NOTHING;
  for (const char* part : {"", "-journal", "-wal", "-shm"}) QFile::remove(copied + part);
  if (reading == NO_ROOM) return false;
  if (reading != NOTHING && !(isNew ? QDir().rename(read, copied) : addEarlier(read, storage_.filePath(name))))
    return false;
  QFile::remove(read);
  if (reading != WHOLE) return leaveOut(name);
  return isNew || QDir(copies_).mkpath(JOINED);
}

bool BackupRestore::copy(const QFileInfo& entry, const QString& to) {
  // The folders hold pictures and voices.
  const qint64 most = entry.dir() == backup_ ? MOST_OF_A_DATABASE : limits::PICTURE_BYTES;
  if (!entry.isReadable() || entry.size() > most) return leaveOut(entry.filePath());
  if (entry.suffix() == "xml") return true;  // a form says what is sent to whom, and comes from the server again
  if (entry.isDir())
    return QDir().mkdir(to) && std::ranges::all_of(entriesOf(entry.filePath()), [&](const QFileInfo& inner) {
             return copy(inner, to + '/' + inner.fileName());
           });
  // A backup may be write-protected, and a copy inherits that.
  return QFile::copy(entry.filePath(), to) && QFileInfo(to).size() == entry.size() &&
         QFile::setPermissions(to, QFile::ReadOwner | QFile::WriteOwner);
}

// So the backup stays.
bool BackupRestore::leaveOut(const QString& path) {
  DLogger::log("未恢复：" + path, DLogger::WARN);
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
  const QStringList marks{LEFT_OUT, JOINED, LEFT_FOR_LATER};
  for (const QFileInfo& entry : entriesOf(finished_))
    if (!marks.contains(entry.fileName()) && !place(entry.filePath(), storage_.filePath(entry.fileName())))
      return false;
  flush(storage_.path());
  // Otherwise he has logged in before his own found its place, and the next start adds it.
  if (databasesIn(finished_).empty()) {
    if (isThere(finished_ + '/' + LEFT_FOR_LATER)) return QDir().rename(finished_, databasesTaken_) && false;
    QDir(begun_).removeRecursively();
  }
  if (!QDir(finished_).isEmpty(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot)) {
    const bool isAllThere = !isThere(finished_ + '/' + LEFT_OUT) && databasesIn(finished_).empty();
    if (QDir().rename(finished_, dropped_)) QDir(dropped_).removeRecursively();
    return isAllThere;
  }
  for (const QString& name : databasesIn(backup_))
    for (const char* part : {"-journal", "-wal", "-shm", ""}) QFile::remove(backup_.filePath(name + part));
  for (const QFileInfo& entry : entriesOf(backup_))
    if (isKeptBeside(entry)) remove(entry);
  QDir().rmdir(backup_.path());
  return QDir().rmdir(finished_);
}

}  // namespace velmora

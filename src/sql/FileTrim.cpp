#include "sql/FileTrim.h"

#include <SQLiteCpp/SQLiteCpp.h>

#include <QtCore/QDirIterator>
#include <QtCore/QRegularExpression>

#include "model/Config.h"
#include "model/ResourceDirectory.h"
#include "runtime/Background.h"
#include "runtime/Clock.h"

namespace velmora {
namespace {

constexpr int UNUSED_DAYS = 30, PATIENCE_MS = 2000;

// Selects all texts that may name a file which is still needed: the latest messages with everyone in the contact list
// or among the recent contacts, unfinished posts, and the pictures of the picture assistant.
constexpr char NAMING_TEXTS[] =
    "SELECT content FROM (SELECT content, row_number() OVER (PARTITION BY uid ORDER BY id DESC) AS place FROM msglog "
    "WHERE uid IN (SELECT uid FROM friend UNION SELECT uid FROM contacts)) WHERE place <= ? "
    "UNION ALL SELECT imageURL FROM publish UNION ALL SELECT data FROM publish "
    "UNION ALL SELECT img FROM imageassistant";

// Adds to `shown` the names of the pictures and voice messages that a user's latest messages and drafts contain, and of
// the pictures that the user sends to their own computer. Each file's name is its MD5.
void addShownBy(const QString& database, QSet<QString>& shown) {
  static const QRegularExpression digest("[0-9a-fA-F]{32}");
  SQLite::Database file(database.toStdString(), SQLite::OPEN_READONLY, PATIENCE_MS);
  SQLite::Statement texts(file, NAMING_TEXTS);
  texts.bind(1, Config::MAX_CHATMSG_COUNT);
  while (texts.executeStep())
    for (const auto& name : digest.globalMatch(QString::fromUtf8(texts.getColumn(0).getText())))
      shown.insert(name.captured().toLower());
}

}  // namespace

void FileTrim::start() {
  const auto work = [folder = Settings::instance().dataPath(), now = Clock::instance().now()] {
    trim(folder, now);
    return true;
  };
  inBackground<bool>(work, [](bool) {});
}

void FileTrim::trim(const QString& dataFolder, qint64 now, qint64 mostBytes) {
  qint64 bytes = 0;
  std::multimap<QDateTime, QFileInfo> byLastUse;
  QDirIterator files(dataFolder, {"*.jpg", "*.amr", "*.wav"}, QDir::Files, QDirIterator::Subdirectories);
  while (files.hasNext()) {
    const QFileInfo file = files.nextFileInfo();
    if (const QString kind = file.dir().dirName(); kind != ResourceType::IMAGE && kind != ResourceType::VOICE) continue;
    bytes += file.size();
    byLastUse.emplace(std::max(file.lastRead(), file.lastModified()), file);
  }
  if (bytes <= mostBytes) return;

  QSet<QString> shown;
  for (const QFileInfo& database : QDir(dataFolder).entryInfoList(QDir::Files))
    if (ResourceDirectory::isUid(database.fileName())) addShownBy(database.filePath(), shown);
  const QDateTime then = QDateTime::fromMSecsSinceEpoch(now).addDays(-UNUSED_DAYS);
  for (const auto& [lastUse, file] : byLastUse) {
    if (bytes <= mostBytes || lastUse > then) return;
    if (!shown.contains(file.baseName().toLower()) && QFile::remove(file.filePath())) bytes -= file.size();
  }
}

}  // namespace velmora

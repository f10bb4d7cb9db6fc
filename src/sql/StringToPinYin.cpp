#include "sql/StringToPinYin.h"

#include <SQLiteCpp/SQLiteCpp.h>

#include "runtime/Assets.h"
#include "utils/ReportLog.h"

namespace velmora {

namespace {

constexpr int MAX_READINGS = 8;
constexpr int MAX_COMBINED = 4;

// The entries for the first character, for the first two, and so on.
QStringList combinations(const QList<QStringList>& characters) {
  QStringList all, level = {""};
  for (const QStringList& readings : characters) {
    QStringList next;
    for (const QString& reading : readings)
      for (const QString& prefix : level) next += prefix + reading;
    all += next;
    level = next;
  }
  return all;
}

}  // namespace

StringToPinYin& StringToPinYin::getInstance() {
  static StringToPinYin instance(Assets::file("res/zhcndb/zhcn"));
  return instance;
}

StringToPinYin::StringToPinYin(const QString& file) {
  ReportLog::mtrace(file);
  try {
    database_ = std::make_unique<SQLite::Database>(file.toStdString());
    lookup_ = std::make_unique<SQLite::Statement>(
        *database_, "SELECT yin1, yin2, yin3, yin4, yin5, yin6, yin7, yin8 FROM zhcn WHERE code = ?");
  } catch (const SQLite::Exception& error) {
    ReportLog::mtrace(QString("SQLError: ") + error.what());
  }
}

StringToPinYin::~StringToPinYin() = default;

QString StringToPinYin::StringToPY(const QString& text) {
  QList<QStringList> full, initials;
  for (const QChar character : text) {
    const QStringList found = readings(character);
    full += found.isEmpty() ? QStringList{character} : found;
    initials += QStringList();
    for (const QString& reading : full.last()) initials.last() += reading.left(1);
  }
  if (text.size() <= MAX_COMBINED) return (combinations(full) + combinations(initials)).join(",");
  QStringList each;
  for (const auto& list : full + initials) each += list;
  each.removeDuplicates();
  return each.join(",");
}

QStringList StringToPinYin::readings(QChar character) {
  QStringList found;
  if (!lookup_) return found;
  try {
    lookup_->reset();
    lookup_->bind(1, int(character.unicode()));
    if (lookup_->executeStep())
      for (int at = 0; at < MAX_READINGS; ++at)
        if (const QString reading = lookup_->getColumn(at).getText(); !reading.isEmpty()) found += reading;
  } catch (const SQLite::Exception& error) {
    ReportLog::mtrace("SQLError: " + QString::number(error.getExtendedErrorCode()));
  }
  return found;
}

}  // namespace velmora

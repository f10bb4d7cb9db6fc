#include "sql/StringToPinYin.h"

#include <SQLiteCpp/SQLiteCpp.h>

#include "runtime/Assets.h"
#include "runtime/DLogger.h"

namespace velmora {

namespace {

constexpr int MAX_COMBINED = 4;

// Returns all combinations of readings for the first character, for the first two, and so on.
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
  DLogger::log(file);
  try {
    file_ = std::make_unique<SQLite::Database>(file.toStdString());
  } catch (const SQLite::Exception& error) {
    DLogger::log(QString("SQLError: ") + error.what(), DLogger::WARN);
  }
}

StringToPinYin::~StringToPinYin() = default;

QStringList StringToPinYin::readingsOf(QChar character) {
  const int block = character.row();
  if (file_ && !isRead_[size_t(block)]) {
    isRead_.set(size_t(block));
    try {
      SQLite::Statement rows(*file_,
                             "SELECT code, yin1 || ' ' || yin2 || ' ' || yin3 || ' ' || yin4 || ' ' || yin5 || ' ' || "
                             "yin6 || ' ' || yin7 || ' ' || yin8 FROM zhcn WHERE code BETWEEN ? AND ?");
      rows.bind(1, block << 8);
      rows.bind(2, block << 8 | 0xFF);
      while (rows.executeStep()) readings_[char16_t(rows.getColumn(0).getInt())] = rows.getColumn(1).getText();
    } catch (const SQLite::Exception& error) {
      DLogger::log(QString("SQLError: ") + error.what(), DLogger::WARN);
    }
  }
  return QString(readings_.value(character.unicode())).split(' ', Qt::SkipEmptyParts);
}

QString StringToPinYin::StringToPY(const QString& text) {
  QList<QStringList> full, initials;
  for (const QChar character : text) {
    const QStringList found = readingsOf(character);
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

}  // namespace velmora

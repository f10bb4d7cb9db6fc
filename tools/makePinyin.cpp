// Makes the table of pinyin readings with which the app searches for names.
//
//   bzcat Unihan_Readings.txt.bz2 | makePinyin FILE
//
// The table zhcn has a row for each Chinese character: its UTF-16 code and up to eight readings without tones, the
// usual one first. A reading with "ü" is stored twice: "lü" as "lv", which people type, and as "lu".
#include <SQLiteCpp/SQLiteCpp.h>

#include <QFile>
#include <QMap>
#include <QRegularExpression>
#include <QStringList>
#include <QTextStream>
#include <cstdio>

namespace {

constexpr int kMaxReadings = 8;

QString withoutTones(const QString& syllable) {
  QString plain = syllable.normalized(QString::NormalizationForm_D);
  plain.replace(QString("u") + QChar(0x0308), "v");
  plain.remove(QRegularExpression("[^a-z]"));
  return plain;
}

void add(QStringList& readings, const QString& syllables) {
  // Parses "038.110:cháng,zhǎng 466.110:zhǎng" or "zhǎng".
  for (QString part : syllables.split(' ')) {
    for (const QString& syllable : part.section(':', -1).split(',')) {
      const QString plain = withoutTones(syllable);
      for (const QString& form : {plain, QString(plain).replace('v', 'u')})
        if (!form.isEmpty() && !readings.contains(form)) readings += form;
    }
  }
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 2) return std::fprintf(stderr, "usage: makePinyin FILE < readings\n"), 2;
  // The fields of the input that contain readings. kMandarin comes first, because it has the usual reading, which is
  // stored first.
  const QStringList sources = {"kMandarin", "kTGHZ2013", "kXHC1983"};
  QMap<uint, QMap<int, QString>> found;
  QTextStream input(stdin);
  for (QString line; input.readLineInto(&line);) {
    const QStringList fields = line.split('\t');
    const uint code = fields[0].startsWith("U+") ? fields[0].mid(2).toUInt(nullptr, 16) : 0;
    if (fields.size() == 3 && code > 0 && code <= 0xFFFF && sources.contains(fields[1]))
      found[code][int(sources.indexOf(fields[1]))] = fields[2];
  }
  if (found.size() < 20000) return std::fprintf(stderr, "makePinyin: too few readings\n"), 1;

  const QString file = argv[1], unfinished = file + ".new";
  QFile::remove(unfinished);
  try {
    SQLite::Database database(unfinished.toStdString(), SQLite::OPEN_READWRITE | SQLite::OPEN_CREATE);
    SQLite::Transaction transaction(database);
    database.exec(
        "CREATE TABLE zhcn(code INTEGER PRIMARY KEY, yin1 TEXT, yin2 TEXT, yin3 TEXT, yin4 TEXT, yin5 TEXT, "
        "yin6 TEXT, yin7 TEXT, yin8 TEXT)");
    SQLite::Statement insert(database, "INSERT INTO zhcn VALUES(?, ?, ?, ?, ?, ?, ?, ?, ?)");
    for (auto character = found.cbegin(); character != found.cend(); ++character) {
      QStringList readings;
      for (const QString& syllables : character.value()) add(readings, syllables);
      insert.bind(1, character.key());
      for (int at = 0; at < kMaxReadings; ++at) insert.bind(at + 2, readings.value(at).toStdString());
      insert.exec();
      insert.reset();
    }
    transaction.commit();
  } catch (const std::exception& error) {
    return std::fprintf(stderr, "makePinyin: %s\n", error.what()), 1;
  }
  QFile::remove(file);
  return QFile::rename(unfinished, file) ? 0 : 1;
}

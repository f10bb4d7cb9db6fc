#include "forms/builder/ParameterString.h"

namespace velmora {
namespace {

constexpr QChar BETWEEN_ENTRIES = u'$', WIDE_BETWEEN_ENTRIES = u'＄';
constexpr QChar WITHIN_ENTRY = u'|', WIDE_WITHIN_ENTRY = u'｜';

}  // namespace

QHash<QString, QStringList> ParameterString::read(const QString& text) {
  QHash<QString, QStringList> values;
  for (const QString& entry : text.split(BETWEEN_ENTRIES, Qt::SkipEmptyParts)) {
    QStringList parts = entry.split(WITHIN_ENTRY);
    for (QString& part : parts)
      part.replace(WIDE_BETWEEN_ENTRIES, BETWEEN_ENTRIES).replace(WIDE_WITHIN_ENTRY, WITHIN_ENTRY);
    // If a name occurs twice, the first entry counts: it is the form's field. Extra data that the form adds behind its
    // fields can have the same name as a field.
    if (const QString name = parts.takeFirst(); !values.contains(name)) values[name] = parts;
  }
  return values;
}

QString ParameterString::with(const QString& text, const QString& name, const QString& value) {
  ParameterString values;
  for (const QString& entry : text.split(BETWEEN_ENTRIES))
    entry.startsWith(name + WITHIN_ENTRY) ? values.add({name, value}) : values.entries_.append(entry);
  return values.text();
}

void ParameterString::add(QStringList entry) {
  for (QString& part : entry)
    part.replace(BETWEEN_ENTRIES, WIDE_BETWEEN_ENTRIES).replace(WITHIN_ENTRY, WIDE_WITHIN_ENTRY);
  entries_ += entry.join(WITHIN_ENTRY);
}

QString ParameterString::text() const {
  return entries_.join(BETWEEN_ENTRIES);
}

}  // namespace velmora

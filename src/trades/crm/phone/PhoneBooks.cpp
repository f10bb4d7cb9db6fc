#include "crm/phone/PhoneBooks.h"

#include "utils/HZSpell.h"

namespace velmora {
namespace {

bool hasDigit(const QString& number) {
  return std::ranges::any_of(number, [](QChar one) { return one.isDigit(); });
}

CRMContactVO contactOf(const QString& name, const QString& tel) {
  return {name.trimmed().isEmpty() ? tel : name, tel};
}

// Neither case nor accents part the letters of one alphabet.
QString firstCharOf(const QString& name) {
  return HZSpell::getFirstChar(name).normalized(QString::NormalizationForm_KD).toCaseFolded();
}

}  // namespace

CRMContacts PhoneBooks::contactsIn(const QString& addressBook) {
  enum Field { NAME, NUMBER, FIELDS };
  std::multimap<QString, CRMContactVO> sorted;
  for (const QString& record : addressBook.split(';')) {
    const QStringList fields = record.split(',');
    if (fields.size() >= FIELDS && hasDigit(fields[NUMBER]))
      sorted.emplace(firstCharOf(fields[NAME]), contactOf(fields[NAME], fields[NUMBER]));
  }
  CRMContacts contacts;
  for (const auto& [firstChar, contact] : sorted) contacts += contact;
  return contacts;
}

CRMContacts PhoneBooks::callersIn(const QString& callLog) {
  enum Field { NUMBER, NAME, START, DURATION, TYPE, FIELDS };
  CRMContacts callers;
  QSet<QString> seen;
  for (const QString& record : callLog.split(';')) {
    const QStringList fields = record.split(',');
    if (fields.size() < FIELDS || !hasDigit(fields[NUMBER]) || seen.contains(fields[NUMBER])) continue;
    seen += fields[NUMBER];
    callers += contactOf(fields[NAME], fields[NUMBER]);
    callers.last().lastCall = {QDateTime::fromString(fields[START], u"yyyy-MM-dd HH:mm:ss"), fields[TYPE].toInt()};
  }
  return callers;
}

}  // namespace velmora

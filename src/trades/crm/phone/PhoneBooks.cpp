#include "crm/phone/PhoneBooks.h"

#include "runtime/PhoneNumber.h"
#include "utils/HZSpell.h"

namespace velmora {
namespace {

bool hasDigit(const QString& number) {
  return std::ranges::any_of(number, [](QChar one) { return one.isDigit(); });
}

CRMContactVO contactOf(const QString& name, const QString& tel) {
  const QString number = asDialled(tel);
  return {name.trimmed().isEmpty() ? number : name, number};
}

// Returns the initials by which a name is sorted, in a form that keeps "e", "E" and "é" together.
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
    if (fields.size() < FIELDS || !hasDigit(fields[NUMBER])) continue;
    const CRMContactVO caller = contactOf(fields[NAME], fields[NUMBER]);
    if (seen.contains(caller.tel)) continue;
    seen += caller.tel;
    callers += caller;
    callers.last().lastCall = {QDateTime::fromString(fields[START], u"yyyy-MM-dd HH:mm:ss"), fields[TYPE].toInt()};
  }
  return callers;
}

}  // namespace velmora

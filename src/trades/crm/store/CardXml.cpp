#include "crm/store/CardXml.h"

#include <pugixml.hpp>
#include <sstream>

namespace velmora {
namespace {

constexpr std::string_view CARD_TYPE = "com.velmora.mobile.buss.crm.model.vo.CRMCustomerCardVO";
constexpr std::string_view DIARY_TYPE = "com.velmora.mobile.buss.crm.model.vo.CRMCustomerDiarieVO";
constexpr int NOT_CHOSEN = -1;

bool isXmlCharacter(char32_t code) {
  if (code < U' ') return code == U'\t' || code == U'\n' || code == U'\r';
  return !QChar::isSurrogate(code) && code != 0xFFFE && code != 0xFFFF;
}

void addMember(pugi::xml_node record, const char* name, const QString& value) {
  QString held;
  for (qsizetype i = 0; i < value.size(); ++i) {
    if (value[i].isHighSurrogate() && i + 1 < value.size() && value[i + 1].isLowSurrogate())
      held += value.mid(i++, 2);
    else if (isXmlCharacter(value[i].unicode()))
      held += value[i];
  }
  pugi::xml_node member = record.append_child(name);
  if (!held.isEmpty()) member.text() = held.toUtf8().constData();
}

// The stored time ends with a number of milliseconds, not with a fraction of a second: ".5" means 5 ms.
QString storedTime(const QDateTime& time) {
  if (!time.isValid()) return {};
  return QLocale::c().toString(time, u"yyyy-MM-dd HH:mm:ss.") + QString::number(time.time().msec());
}

QString textIn(pugi::xml_node member) {
  return QString::fromUtf8(member.text().get());
}

double realIn(pugi::xml_node member) {
  const double value = textIn(member).toDouble();
  return std::isfinite(value) ? value : 0;
}

QDateTime timeIn(pugi::xml_node member) {
  const QString text = textIn(member);
  const auto part = [&](int from, int length) { return text.mid(from, length).toInt(); };
  return {QDate(part(0, 4), part(5, 2), part(8, 2)), QTime(part(11, 2), part(14, 2), part(17, 2), part(20, 3))};
}

std::string_view typeOf(pugi::xml_node record) {
  const std::string_view named = record.attribute("class").value();
  return named.empty() ? record.name() : named;
}

QList<CRMCustomerDiarieVO> diariesIn(pugi::xml_node member) {
  QList<CRMCustomerDiarieVO> diaries;
  for (const pugi::xml_node entry : member.children()) {
    if (typeOf(entry) != DIARY_TYPE) continue;
    const int ico = textIn(entry.child("diaryIco")).toInt();
    diaries.append({ico == NOT_CHOSEN ? CRMDiaryIco::Telephone : ico, timeIn(entry.child("diaryTime")),
                    textIn(entry.child("diaryContent"))});
  }
  return diaries;
}

}  // namespace

QString CardXml::write(const CRMCustomerCardVO& card) {
  pugi::xml_document document;
  pugi::xml_node root = document.append_child(CARD_TYPE.data());
  addMember(root, "editTime", QString::number(card.editTime, 'f', QLocale::FloatingPointShortest));
  pugi::xml_node diaries = root.append_child("cDiaries");
  for (const CRMCustomerDiarieVO& diary : card.cDiaries) {
    const pugi::xml_node entry = diaries.append_child(DIARY_TYPE.data());
    addMember(entry, "diaryContent", diary.diaryContent);
    addMember(entry, "diaryTime", storedTime(diary.diaryTime));
    addMember(entry, "diaryIco", QString::number(diary.diaryIco));
  }
  root.append_child("cEdited");
  const CRMCustomerCardVO shown = card.asShown();
  addMember(root, "cFrom", QString::number(card.cFrom));
  addMember(root, "cNeed", QString::number(card.cNeed));
  for (const CardText& one : CARD_TEXTS) addMember(root, one.name, shown.*one.text);
  std::ostringstream text;
  document.save(text, "", pugi::format_raw | pugi::format_no_declaration);
  return QString::fromStdString(text.str());
}

std::optional<CRMCustomerCardVO> CardXml::read(const QString& xml) {
  pugi::xml_document document;
  if (!document.load_string(xml.toUtf8().constData(), pugi::parse_default | pugi::parse_ws_pcdata_single)) return {};
  const pugi::xml_node root = document.document_element();
  if (typeOf(root) != CARD_TYPE) return {};
  CRMCustomerCardVO card;
  card.editTime = realIn(root.child("editTime"));
  card.cFrom = textIn(root.child("cFrom")).toInt();
  if (const auto need = root.child("cNeed"); need && textIn(need).toInt() != NOT_CHOSEN)
    card.cNeed = textIn(need).toInt();
  for (const CardText& one : CARD_TEXTS) card.*one.text = textIn(root.child(one.name));
  if (const auto diaries = root.child("cDiaries")) card.cDiaries = diariesIn(diaries);
  return card;
}

}  // namespace velmora

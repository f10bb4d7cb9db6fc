#include "car/form/ParmCarTextArea.h"

#include "forms/fields/FieldRule.h"

namespace velmora {
namespace {

// Prepares a text for a rule about its length, such as "^.{10,2000}$". The site counts an emoji as two characters and a
// line break as one, but "." matches an emoji as one character, and no line break. So each is replaced by as many
// characters as the site counts.
QString asCounted(QString text) {
  for (QChar& unit : text) {
    if (unit.isSurrogate()) unit = QChar::ReplacementCharacter;
    if (unit.isSpace()) unit = u' ';
  }
  return text;
}

}  // namespace

ParmCarTextArea::ParmCarTextArea() {
  param.unitParameterRegexs = {{"^.{10,2000}$", "请输入10~2000字之间"}};
  setRule(&TextRules::editable, false);
  setPadding({TEXT_INSET, TEXT_INSET, TEXT_INSET, TEXT_INSET});
}

QString ParmCarTextArea::objection() {
  if (text().isEmpty()) return param.isNull ? QString() : "补充说明不能为空！";
  const QString counted = asCounted(text());
  for (const UnitParameterRegex& rule : param.unitParameterRegexs)
    if (!obeys(counted, rule)) return rule.errorText;
  return {};
}

void ParmCarTextArea::updateDisplayList(double width, double height) {
  ParmTextArea::updateDisplayList(width, height);
  drawErrorMark(width, height);
}

}  // namespace velmora

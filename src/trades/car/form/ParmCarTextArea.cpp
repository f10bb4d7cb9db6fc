#include "car/form/ParmCarTextArea.h"

#include "forms/fields/FieldRule.h"

namespace velmora {
namespace {

// The site counts in units of 16 bits, and a line break is one of them.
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

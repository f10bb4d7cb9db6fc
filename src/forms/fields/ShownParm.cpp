/*
 * Turns a value from the form into shown text, reports commits and judges the text against the
 * server's rules. Setting a value and receiving a description both lead through textOfChoice(),
 * showText() and commitValue(). Judging stores its result in hasError_, which drawErrorMark()
 * reads at the next repaint.
 */
#include "forms/fields/ShownParm.h"

#include "forms/fields/FieldRule.h"
#include "forms/publication/ParameterKey.h"

namespace velmora {
namespace {

constexpr QRgb ERROR_MARK_COLOR = 0xCC0000;
constexpr double ERROR_MARK_ALPHA = 0.5, ERROR_MARK_RADIUS = 5;

}  // namespace

void ShownParm::setDefaultValue(const QString& value) {
  if (std::exchange(lastSet_, value) == value) return;
  // Show the number of rooms as a digit, such as "2", not as the text of a choice, such as "两室": the merchant types a
  // digit.
  showText(IPARM_huxingshi.hasId(param.parameterID) ? value : textOfChoice(value));
  commitValue();
}

void ShownParm::describeAs(const UnitParam& description) {
  IParm::describeAs(description);
  // The choices may arrive after the value. A value shown raw until then is now replaced by its
  // choice's text.
  showText(textOfChoice(lastSet_));
  commitValue();
}

void ShownParm::commitValue() {
  const QString value = defaultValue();
  // Compares with the last committed text, so that several triggers for one edit send a single
  // event.
  if (std::exchange(committed_, value) != value) element().dispatchEvent(EventObject(VALUE_COMMIT));
}

QString ShownParm::textOfChoice(const QString& value) {
  const auto choice = std::ranges::find(param.paraControlValuess, value, &UnitParaControlValues::value);
  // An empty value is never looked up, and a value without a choice is shown as it is. Both leave
  // selecteObject_ unchanged.
  if (value.isEmpty() || choice == param.paraControlValuess.end()) return value;
  selecteObject_ = *choice;
  return choice->text;
}

QString ShownParm::judgeWithRegexs() {
  const QString text = objection();
  markError(!text.isEmpty());
  // The listener is added at the first error and only once, however often the field is judged. It
  // clears the mark at the next change.
  if (hasError_ && !std::exchange(followsChanges_, true))
    element().addEventListener(EventObject::CHANGE, [this](EventObject&) { markError(false); });
  return text;
}

void ShownParm::markError(bool hasError) {
  if (std::exchange(hasError_, hasError) != hasError) element().invalidateDisplayList();
}

QString ShownParm::objection() {
  const QString value = defaultValue();
  if (value.isEmpty()) return param.isNull ? QString() : "信息不能为空！";
  // Must come before the rules, as a pattern for numbers would reject this word.
  if (value == NEGOTIABLE && isNegotiable()) return {};
  for (const UnitParameterRegex& rule : param.unitParameterRegexs) {
    if (obeys(value, rule)) continue;
    onBroken(rule);
    return rule.errorText;
  }
  return {};
}

void ShownParm::drawErrorMark(double width, double height) {
  Graphics& face = element().graphics();
  face.clear();
  if (!hasError_) return;
  face.lineStyle(1, ERROR_MARK_COLOR, ERROR_MARK_ALPHA);
  face.drawRoundRect(0, 0, width, height, 2 * ERROR_MARK_RADIUS);
}

bool ShownParm::isLowestPrice() const {
  return IPARM_MinPrice.hasId(param.parameterID);
}

bool ShownParm::isRentOrFee() const {
  return IPARM_zujin.hasId(param.parameterID) || IPARM_zhuanrangfei.hasId(param.parameterID);
}

}  // namespace velmora

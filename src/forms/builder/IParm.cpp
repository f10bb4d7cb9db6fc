/*
 * Fills a form field from the template or the server's description, and translates its shown text
 * into the value to publish.
 */
#include "forms/builder/IParm.h"

namespace velmora {

void IParm::describeAs(const UnitParam& description) {
  if (defaultValue().isEmpty()) setDefaultValue(description.defaultValue);
  param = description;
}

QString IParm::sendValue() const {
  const QString shown = defaultValue();
  // With a choice of text "Yes" and value "1", a field showing "Yes" publishes "1". Among equal
  // texts the first choice wins; a text without a match is published unchanged.
  const auto choice = std::ranges::find(param.paraControlValuess, shown, &UnitParaControlValues::text);
  return choice == param.paraControlValuess.end() ? shown : choice->value;
}

void IParm::setProperty(const QString& key, const QString& value) {
  if (key == "defaultValue") setDefaultValue(value);
  if (key == "isGlobal") isGlobal = value != "false";
  FormPart::setProperty(key, value);
}

QString IParm::property(const QString& key) const {
  return key == "defaultValue" ? defaultValue() : QString();
}

}  // namespace velmora

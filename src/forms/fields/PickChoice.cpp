/*
 * Fills a wheel with the texts of a field's choices and writes the confirmed text back through
 * setDefaultValue().
 */
#include "forms/fields/PickChoice.h"

#include "screens/pickers/WheelPickers.h"

namespace velmora {

void pickChoice(IParm& field) {
  QStringList texts;
  for (const UnitParaControlValues& choice : field.param.paraControlValuess) texts += choice.text;
  // The callback is bound to the field's element, since the field may be destroyed while the wheel
  // is open.
  const auto chosen = field.element().bound([&field](const QString& text) { field.setDefaultValue(text); });
  std::make_shared<SpinnerListSetComponent>(field.param.describe, texts, chosen)->show();
}

}  // namespace velmora

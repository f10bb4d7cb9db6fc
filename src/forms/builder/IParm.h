#pragma once

#include "forms/builder/FormPart.h"
#include "imsocket/vip/FormItems.h"

namespace velmora {

// A field of a form, with one value of the post, such as the rent. The published value can differ from the shown text:
// see sendValue().
class IParm : public FormPart {
 public:
  virtual QString defaultValue() const = 0;
  virtual void setDefaultValue(const QString& value) = 0;
  // Returns an empty text if the value may be published, else the message for the merchant.
  virtual QString judgeWithRegexs() { return {}; }
  // Stores the server's description of the field. If the field is still empty, shows the description's default value.
  virtual void describeAs(const UnitParam& description);

  // Returns the value to publish: for an entry of the server's list of choices, its value instead of the shown text.
  QString sendValue() const;

  void setProperty(const QString& key, const QString& value) override;
  QString property(const QString& key) const override;
  bool hasEvents() const override { return true; }

  UnitParam param;
  // Whether the value is left out of the ParameterString. The form's own code must then publish it and store it in
  // drafts, as it does with the phone number.
  bool isGlobal = false;
};

}  // namespace velmora

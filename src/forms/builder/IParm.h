#pragma once

#include "forms/builder/FormPart.h"
#include "imsocket/vip/FormItems.h"

namespace velmora {

// A field: a widget that holds the value of one of the server's parameters. It holds the text that it shows, which for
// a choice is not what is published.
class IParm : public FormPart {
 public:
  virtual QString defaultValue() const = 0;
  virtual void setDefaultValue(const QString& value) = 0;
  // Empty when the value may be published, else what the merchant is told.
  virtual QString judgeWithRegexs() { return {}; }
  // Takes the server's description, and its default unless the template gave a value.
  virtual void describeAs(const UnitParam& description);

  // The value of the choice whose text it shows; without one, what it shows.
  QString sendValue() const;

  void setProperty(const QString& key, const QString& value) override;
  QString property(const QString& key) const override;
  bool hasEvents() const override { return true; }

  UnitParam param;
  bool isGlobal = false;  // its value is sent apart, and not in the parameter string
};

}  // namespace velmora

#pragma once

#include <map>

#include "runtime/Element.h"
#include "ui/styles/Style.h"

namespace velmora {

// The side that a widget shows to templates, which know it by texts only. It is a base beside the widget's own:
//
//   class ParmLabel : public Label, public FormPart
class FormPart {
 public:
  virtual ~FormPart() = default;

  Element& element() { return dynamic_cast<Element&>(*this); }

  // A key that it does not know, or a value that does not fit, changes nothing. Here: id, name, visibility and sizes.
  virtual void setProperty(const QString& key, const QString& value);
  virtual QString property(const QString& /*key*/) const { return {}; }
  virtual void setLook(const QString& /*key*/, const QString& /*value*/) {}
  // Whether the items within its item become its children, and whether a template may bind its events.
  virtual bool holdsItems() const { return false; }
  virtual bool hasEvents() const { return false; }

  QString id;

 protected:
  // None for what is no number, or none that a size could be.
  static std::optional<double> sizeOf(const QString& text);
  // The style with the template's "color", "fontSize" or "textAlign".
  static Style restyled(Style style, const QString& key, const QString& value);
};

// The widgets that a form's templates may name. Nothing else is made.
using FormRegistry = std::map<QString, std::shared_ptr<FormPart> (*)()>;

template <class Part>
std::shared_ptr<FormPart> makeFormPart() {
  return std::make_shared<Part>();
}

}  // namespace velmora

#pragma once

#include <map>

#include "runtime/Element.h"
#include "ui/styles/Style.h"

namespace velmora {

// A widget that the template of a form can create and configure. Use it as a second base class:
//
//   class ParmLabel : public Label, public FormPart
class FormPart {
 public:
  virtual ~FormPart() = default;

  Element& element() { return dynamic_cast<Element&>(*this); }

  // Sets a property, mostly one from the template. This base class knows id, name, visibility and sizes, and ignores
  // all other keys and unfit values.
  virtual void setProperty(const QString& key, const QString& value);
  virtual QString property(const QString& /*key*/) const { return {}; }
  virtual void setLook(const QString& /*key*/, const QString& /*value*/) {}
  // holdsItems(): whether this widget can contain other widgets. hasEvents(): whether the template may bind actions to
  // its events, such as taps.
  virtual bool holdsItems() const { return false; }
  virtual bool hasEvents() const { return false; }

  QString id;

 protected:
  // Converts a width, height or font size from the template; nullopt if the text is no number, is negative, or is too
  // large for a widget.
  static std::optional<double> sizeOf(const QString& text);
  // Returns `style` with the template's "color", "fontSize" or "textAlign" applied. Other keys change nothing.
  static Style restyled(Style style, const QString& key, const QString& value);
};

// Maps the widget types that a template may name to the functions that create them. No form can be built from a
// template that names another type.
using FormRegistry = std::map<QString, std::shared_ptr<FormPart> (*)()>;

template <class Part>
std::shared_ptr<FormPart> makeFormPart() {
  return std::make_shared<Part>();
}

}  // namespace velmora

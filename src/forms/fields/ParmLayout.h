#pragma once

#include "forms/builder/FormPart.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// A block of a form: some of its rows, on a white background.
class IndependentGroup : public VGroup, public FormPart {
 public:
  IndependentGroup();

  void setProperty(const QString& key, const QString& value) override;
  bool holdsItems() const override { return true; }

  // For the car form only: isOptional puts the block on the form's second page, needHide hides it.
  bool isOptional = false, needHide = false;
};

// A row of a form: a caption, fields and their units side by side, and a line below them.
class GroupItem : public HGroup, public FormPart {
 public:
  static constexpr double HEIGHT = 87, MARGIN = 30;

  GroupItem();

  void setProperty(const QString& key, const QString& value) override;
  bool holdsItems() const override { return true; }

 protected:
  void drawBackground(double width, double height) override;

 private:
  void onTap(TouchEvent& tap);

  QRgb borderColor_ = 0xCCC5C0;
  double borderThickness_ = 0.5;
};

// A text in a row: the caption, or the unit that follows a field, such as "m²".
class ParmLabel : public Label, public FormPart {
 public:
  ParmLabel();

  void setProperty(const QString& key, const QString& value) override;
  QString property(const QString& key) const override { return key == "text" ? text() : QString(); }
  void setLook(const QString& key, const QString& value) override { setStyle(restyled(*style(), key, value)); }
};

}  // namespace velmora

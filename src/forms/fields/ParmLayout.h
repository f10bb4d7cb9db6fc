#pragma once

#include "forms/builder/FormPart.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"

namespace velmora {

// A white block of rows.
class IndependentGroup : public VGroup, public FormPart {
 public:
  IndependentGroup();

  void setProperty(const QString& key, const QString& value) override;
  bool holdsItems() const override { return true; }

  // For forms that show their blocks by turns.
  bool isOptional = false, needHide = false;
};

// A row: a caption, fields and their units side by side, above a line.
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

// A caption, or the unit behind a field.
class ParmLabel : public Label, public FormPart {
 public:
  ParmLabel();

  void setProperty(const QString& key, const QString& value) override;
  QString property(const QString& key) const override { return key == "text" ? text() : QString(); }
  void setLook(const QString& key, const QString& value) override { setStyle(restyled(*style(), key, value)); }
};

}  // namespace velmora

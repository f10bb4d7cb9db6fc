#pragma once

#include "screens/Columns.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {

// A row with a caption at the left. Add the value or the control for its right end to `line`.
class PayRow : public Group {
 public:
  explicit PayRow(const QString& title);

  void setTitle(const QString& title) { title_->setText(title); }

  const std::shared_ptr<HGroup> line = add<HGroup>();

 protected:
  // Returns the width beside the caption in a row that is `width` wide, including the gaps of `line`.
  double roomFor(double width) const;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> title_;
};

// A PayRow with a value. If `tapped` is given, the row has an arrow, and a tap calls the function.
class PostTopOptionItemComponent : public PayRow {
 public:
  explicit PostTopOptionItemComponent(const QString& title, std::function<void()> tapped = {});

  void setContent(const QString& content) { content_->setText(content); }

 private:
  const std::shared_ptr<Label> content_;
};

// Measures, styles and small builders that the screens of this module share.
namespace pay {

inline constexpr double MARGIN = 30, SECTION_GAP = 20, GAP = 14;
inline constexpr QRgb GROUND = 0xF5F2F0, PAPER = 0xFFFFFF;
inline constexpr Style POST_TITLE{
    .color = 0x40352D, .size = 32, .fontName = fonts::MEDIUM, .wordWrap = true, .maxLines = 2};
inline constexpr Style MoneyTipsLabelStyle{.color = 0x000000, .size = 34, .bold = true, .wordWrap = true};
inline constexpr Style CommitButton = rounded({.normalBackgroundColor = 0xFFAF24,
                                               .downBackgroundColor = 0xD6931E,
                                               .disableBackgroundColor = 0xB2ACA8,
                                               .ellipseSize = 30,
                                               .textStyle = &styles::YellowButtonText_34});
inline constexpr Style TICK_BOX{.textStyle = &styles::BlackLabel_30,
                                .frontImageUrl = "resource3_0/login/checkboxfront.png",
                                .backImageUrl = "resource3_0/login/checkboxback.png"};
inline constexpr Style FIELD{
    .fontFamily = fonts::LIGHT, .fontSize = 32, .fontColor = 0x40352D, .backgroundColor = GROUND};

// Adds a column with margins around its content.
VGroup& addInset(VGroup& column);
std::shared_ptr<Label> addNote(VGroup& column, const QString& text, const Style& style = styles::GrayLabel_28_wrap);
// Shows a sheet with these captions. When the merchant taps one, `chosen` is called with its index.
void offer(const QStringList& captions, std::function<void(int)> chosen, const Style* style = nullptr);

}  // namespace pay
}  // namespace velmora

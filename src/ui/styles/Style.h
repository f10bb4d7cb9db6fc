#pragma once

#include <QtGui/QRgb>
#include <optional>

namespace velmora {

// The fonts that the styles name. All texts are drawn in one font, whatever the name: only MEDIUM has an effect, as it
// makes them a little bolder.
namespace fonts {
inline constexpr char LIGHT[] = "STHeiti-Light";
inline constexpr char MEDIUM[] = "STHeiti-Medium";
inline constexpr char HELVETICA[] = "Helvetica Neue";
}  // namespace fonts

// The look of a widget, such as its colours and its font. Each kind of widget uses only some of the fields. Sizes are
// in pixels at 320 DPI, colours are 0xRRGGBB. Define a style as a constant:
//
//   inline constexpr Style GrayLabel_26{.color = 0x99928D, .size = 26, .fontName = fonts::LIGHT};
//   label->setStyle(styles::GrayLabel_26);
//
// The styles that several modules use are in ui/styles/*Styles.h (namespace styles) and ui/styles/views/*Styles.h
// (namespace views).
struct Style {
  // Labels
  std::optional<QRgb> color = {};
  std::optional<int> size = {};
  const char* fontName = nullptr;
  bool bold = false;
  bool wordWrap = false;
  const char* textfieldautosize = nullptr;  // alignment of the text: "left" (also if null), "center" or "right"
  double lineHeight = 0;
  int maxLines = 0;

  // Buttons
  std::optional<QRgb> normalBackgroundColor = {};
  std::optional<QRgb> downBackgroundColor = {};  // if not set, the whole button fades while it is pressed
  std::optional<QRgb> disableBackgroundColor = {};
  double normalBackgroundAlpha = 1;
  int ellipseSize = 0;
  bool topLeftRound = false, topRightRound = false, bottomRightRound = false, bottomLeftRound = false;
  const char* iconAlign = nullptr;   // "left" (also if null), "right", "top" or "bottom"
  const Style* textStyle = nullptr;  // must be a constant, as only its address is kept
  const Style* textDownStyle = nullptr;

  // Tabs and check boxes
  const Style* normalTextStyle = nullptr;
  const Style* selectedTextStyle = nullptr;
  const Style* tabStyle = nullptr;  // for the items of a tab bar
  std::optional<QRgb> tabBackgroundColor = {};
  std::optional<QRgb> tabBorderColor = {};
  const char* frontImageUrl = nullptr;
  const char* backImageUrl = nullptr;

  // Text inputs
  const char* fontFamily = nullptr;
  std::optional<int> fontSize = {};
  std::optional<QRgb> fontColor = {};
  std::optional<QRgb> backgroundColor = {};
  std::optional<int> backgroundAlpha = {};
  std::optional<bool> borderVisible = {};
  std::optional<double> focusThickness = {};
};

constexpr Style rounded(Style style) {
  style.topLeftRound = style.topRightRound = style.bottomRightRound = style.bottomLeftRound = true;
  return style;
}

// Returns the style of a button with round corners. `normal` is its colour, `down` the colour while it is pressed, and
// `corners` the diameter of its corners. `text` is the style of its caption, and must be a constant.
constexpr Style buttonStyle(QRgb normal, QRgb down, const Style& text, int corners = 20) {
  return rounded(
      {.normalBackgroundColor = normal, .downBackgroundColor = down, .ellipseSize = corners, .textStyle = &text});
}

}  // namespace velmora

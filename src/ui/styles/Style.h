#pragma once

#include <QtGui/QRgb>
#include <optional>

namespace velmora {

// The font families that the styles name. A device without them shows its own Chinese font.
namespace fonts {
inline constexpr char LIGHT[] = "STHeiti-Light";
inline constexpr char MEDIUM[] = "STHeiti-Medium";
inline constexpr char HELVETICA[] = "Helvetica Neue";
}  // namespace fonts

// How a widget looks: a constant record of which each widget reads the fields that concern it. A field that is not set
// leaves the widget's own default. Sizes are designed for 320 DPI, colours are 0xRRGGBB.
//
//   inline constexpr Style GrayLabel_26{.color = 0x99928D, .size = 26, .fontName = fonts::LIGHT};
//   label->setStyle(styles::GrayLabel_26);
//
// The constants live in ui/styles/*Styles.h (namespace styles) and ui/styles/views/*Styles.h (namespace views).
struct Style {
  // Labels
  std::optional<QRgb> color = {};
  std::optional<int> size = {};
  const char* fontName = nullptr;
  bool bold = false;
  bool wordWrap = false;
  const char* textfieldautosize = nullptr;  // "left", "center" or "right"
  double lineHeight = 0;
  int maxLines = 0;

  // Buttons
  std::optional<QRgb> normalBackgroundColor = {};
  std::optional<QRgb> downBackgroundColor = {};  // without one the whole button fades while it is pressed
  std::optional<QRgb> disableBackgroundColor = {};
  double normalBackgroundAlpha = 1;
  int ellipseSize = 0;
  bool topLeftRound = false, topRightRound = false, bottomRightRound = false, bottomLeftRound = false;
  const char* iconAlign = nullptr;   // "left", "right", "top" or "bottom"
  const Style* textStyle = nullptr;  // a constant, like the style that names it
  const Style* textDownStyle = nullptr;

  // Tabs and check boxes
  const Style* normalTextStyle = nullptr;
  const Style* selectedTextStyle = nullptr;
  const Style* tabStyle = nullptr;  // that of a tab bar's items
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

// With all four corners round.
constexpr Style rounded(Style style) {
  style.topLeftRound = style.topRightRound = style.bottomRightRound = style.bottomLeftRound = true;
  return style;
}

// A round button: its face at rest and while it is pressed, its caption, and the diameter of its corners.
constexpr Style buttonStyle(QRgb normal, QRgb down, const Style& text, int corners = 20) {
  return rounded(
      {.normalBackgroundColor = normal, .downBackgroundColor = down, .ellipseSize = corners, .textStyle = &text});
}

}  // namespace velmora

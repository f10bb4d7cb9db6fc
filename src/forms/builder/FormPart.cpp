/*
 * Applies the key and value texts of a form template to a widget or a style, and ignores values
 * that do not fit. Sizes and font sizes both pass through sizeOf(), which sets their common range;
 * restyled() changes only its own copy of the style, so the caller must apply the result.
 */
#include "forms/builder/FormPart.h"

namespace velmora {
namespace {

constexpr double LARGEST_SIZE = 4000, LARGEST_FONT = 200;

// Two keys can share a setter, as width and im_ScaleWidth do; the one applied last then wins.
constexpr std::pair<const char*, void (Element::*)(double)> SIZES[] = {
    {"width", &Element::setWidth},
    {"height", &Element::setHeight},
    {"im_ScaleWidth", &Element::setWidth},
    {"im_ScaleHeight", &Element::setHeight},
    {"percentWidth", &Element::setPercentWidth},
    {"percentHeight", &Element::setPercentHeight},
};

}  // namespace

void FormPart::setProperty(const QString& key, const QString& value) {
  const bool isFlag = value == "true" || value == "false";
  if (key == "id") id = value;
  if (key == "name") element().name = value;
  if (key == "visible" && isFlag) element().setVisible(value == "true");
  if (key == "includeInLayout" && isFlag) element().setIncludeInLayout(value == "true");
  if (const auto size = sizeOf(value))
    for (const auto& [name, set] : SIZES)
      if (key == name) (element().*set)(*size);
}

std::optional<double> FormPart::sizeOf(const QString& text) {
  bool isNumber = false;
  const double size = text.toDouble(&isNumber);
  // The text "nan" parses as a number but fails the comparisons, so it is refused too.
  return isNumber && size >= 0 && size <= LARGEST_SIZE ? std::optional(size) : std::nullopt;
}

Style FormPart::restyled(Style style, const QString& key, const QString& value) {
  if (key == "color") {
    bool isColor = false;
    // Base 0 lets the prefix decide: "0xFF336699" is read as hexadecimal, and the mask then drops
    // the top byte, leaving 0x336699.
    const QRgb color = value.toUInt(&isColor, 0);
    if (isColor) style.color = style.fontColor = color & RGB_MASK;
  }
  // Unfit text becomes 0 and fails the lower bound; "12.7" passes and is cut to 12.
  if (key == "fontSize")
    if (const double size = sizeOf(value).value_or(0); size >= 1 && size <= LARGEST_FONT)
      style.size = style.fontSize = int(size);
  if (key == "textAlign")
    for (const char* align : {"left", "center", "right"})
      if (value == align) style.textfieldautosize = align;
  return style;
}

}  // namespace velmora

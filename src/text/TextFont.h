#pragma once

#include <QFont>

#include "text/TextBlock.h"

namespace velmora {

// Returns the font for a style. Its family is always the same, and has Simplified Chinese characters. Of the style's
// fontName, only the word "Medium" has an effect: it makes the characters a little bolder.
QFont textFont(const TextStyle& style);

}  // namespace velmora

#pragma once

#include <QFont>

#include "text/TextBlock.h"

namespace velmora {

// The installed font for a style. The design names faces of a phone; here one family with Simplified Chinese forms
// serves them all, and the name chooses the weight. Nothing of it depends on the desktop's settings.
QFont textFont(const TextStyle& style);

}  // namespace velmora

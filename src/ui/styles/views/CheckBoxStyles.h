/*
 * Describes a check box by its caption style and the paths of its front and back pictures.
 */
#pragma once

#include "ui/styles/views/LabelStyles.h"

namespace velmora::views {

inline constexpr Style CheckBoxStyle{.textStyle = &LoginCheckBoxLabelStyle,
                                     .frontImageUrl = "resource3_0/login/checkboxfront.png",
                                     .backImageUrl = "resource3_0/login/checkboxback.png"};

}  // namespace velmora::views

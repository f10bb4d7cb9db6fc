#pragma once

#include "ui/styles/views/CheckBoxStyles.h"

// The styles that only the click promotion uses.
namespace velmora::views {

inline constexpr Style OperateJingZhunBtnTextStyle{.color = 0xFFFFFF, .size = 40};
inline constexpr Style OperateJingZhunButtonStyle = buttonStyle(0xFFAF24, 0xD6931E, OperateJingZhunBtnTextStyle);
inline constexpr Style JingZhunCheckBtnStyle = CheckBoxStyle;

}  // namespace velmora::views

#pragma once

#include "ui/styles/Style.h"

// The styles that only the click promotion uses.
namespace velmora::views {

inline constexpr Style OperateJingZhunBtnTextStyle{.color = 0xFFFFFF, .size = 40};
inline constexpr Style OperateJingZhunButtonStyle = buttonStyle(0xFFAF24, 0xD6931E, OperateJingZhunBtnTextStyle);
inline constexpr Style ClickPromotionCheckLabelStyle{.color = 0x807873, .size = 28, .fontName = fonts::LIGHT};
inline constexpr Style JingZhunCheckBtnStyle{.textStyle = &ClickPromotionCheckLabelStyle,
                                             .frontImageUrl = "resource3_0/login/checkboxfront.png",
                                             .backImageUrl = "resource3_0/login/checkboxback.png"};

}  // namespace velmora::views

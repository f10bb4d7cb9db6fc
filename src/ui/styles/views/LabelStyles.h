/*
 * Defines text styles as constants, many of which serve as captions in ButtonStyles.h and
 * CheckBoxStyles.h. Those refer to a caption by its address, so a change here shows in each button
 * that points to it. A style without a font name is drawn in the same font as one with LIGHT or
 * HELVETICA.
 */
#pragma once

#include "ui/styles/Style.h"

namespace velmora::views {

inline constexpr Style AddCityBtnTextStyle{.color = 0xFFFFFF, .size = 30};
inline constexpr Style AddDiaryUpLabelStyle{.color = 0xF0A422, .size = 30, .fontName = fonts::LIGHT};
inline constexpr Style AddPhotoTitleStyle{.color = 0xFFFFFF, .size = 28, .fontName = fonts::LIGHT};
// Shared by the left and right alert buttons, which keeps their captions alike.
inline constexpr Style AlertLabelStyle{.color = 0xF0A422, .size = 35, .fontName = fonts::HELVETICA};
inline constexpr Style AssistantBtnTextStyle{.color = 0xE5D8CF, .size = 35};
inline constexpr Style BackBarBackLabelStyle{.color = 0xFFFFFF, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style BackBtnTextStyle{.color = 0xFFFFFF, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style DIYLabelStyle{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT};
// The only style here that names MEDIUM, so its text is a little bolder than that of
// LogoutBtnTextStyle, which has the same size and colour.
inline constexpr Style EstateBtnTextStyle{.color = 0xFFFFFF, .size = 34, .fontName = fonts::MEDIUM};
inline constexpr Style HasRecommendLabelStyle{.color = 0xFFFFFF, .size = 30, .fontName = fonts::LIGHT};
inline constexpr Style HeaderBarBtnTextStyle{.color = 0xFFFFFF, .size = 34};
inline constexpr Style LabelStyle{.color = 0xFFFFFF, .size = 36, .fontName = fonts::LIGHT, .bold = true};
inline constexpr Style LoadingBtnTextStyle{.color = 0xF0A422, .size = 35};
// Also the caption of DelFastReplyBtnStyle, so a change here affects more than the login button.
inline constexpr Style LoginBtnTextStyle{.color = 0xFFFFFF, .size = 36};
inline constexpr Style LoginCheckBoxLabelStyle{.color = 0x99928D, .size = 35, .fontName = fonts::LIGHT};
inline constexpr Style LogoutBtnTextStyle{.color = 0xFFFFFF, .size = 34};
// Shared by OptionButtonStyle and its top, middle and bottom variants.
inline constexpr Style OptionButtonLabelStyle{.color = 0xF0A422, .size = 43, .fontName = fonts::LIGHT};
inline constexpr Style OptionButtonTitleLabelStyle{.color = 0x99928D, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style PostBtnLabelStyle{.color = 0xFFFFFF, .size = 40, .fontName = fonts::LIGHT};
inline constexpr Style PostLabelStyle{.color = 0x40352D, .size = 35, .fontName = fonts::LIGHT, .bold = true};
inline constexpr Style RecommendSettingBtnTextStyle{.color = 0xF0A442, .size = 35};
inline constexpr Style RentingBtnTextStyle{.color = 0x66452E, .size = 30};
inline constexpr Style ReplyFastTipStyle{.color = 0xFFFFFF, .size = 28, .fontName = fonts::LIGHT};
inline constexpr Style SaveToDraftBtnLabelStyle{.color = 0xF0A422, .size = 40, .fontName = fonts::LIGHT};
inline constexpr Style SearchBtnTextStyle{.color = 0x40352D, .size = 30, .fontName = fonts::HELVETICA};
// Black has to be written out: the colour is optional, and 0x000000 counts as set, unlike an empty
// field.
inline constexpr Style SpeechSoundLabelStyle{.color = 0x000000, .size = 40, .fontName = fonts::LIGHT};
// The only style here that wraps its text. "left" equals the default alignment.
inline constexpr Style SystemDetialMsgStyle{
    .color = 0x99928D, .size = 35, .fontName = fonts::LIGHT, .wordWrap = true, .textfieldautosize = "left"};
inline constexpr Style SystemTimeLabelStyle{.color = 0xB2ACA8, .size = 34, .fontName = fonts::LIGHT};

}  // namespace velmora::views

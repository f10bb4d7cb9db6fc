/*
 * Defines the looks of buttons as constants, each pairing a background with a caption style from
 * LabelStyles.h. The caption is kept as a pointer, which stays valid because those styles are
 * constants at namespace scope. Four round corners with a pressed colour come from buttonStyle(),
 * and rounded() serves where no pressed colour is wanted. The rest name their fields directly, as
 * they round only some corners or have a transparent background. Named fields must follow the
 * order of their declaration in Style, or the code does not compile.
 */
#pragma once

#include "ui/styles/views/LabelStyles.h"

namespace velmora::views {

// The pressed colour is the normal one at about 84 % brightness: red goes from 0xFF to 0xD6 (255
// to 214), green from 0xAF to 0x93 (175 to 147). Keep that ratio when changing the colour.
inline constexpr Style AddCityButtonStyle = buttonStyle(0xFFAF24, 0xD6931E, AddCityBtnTextStyle);
// Uses rounded() since buttonStyle() requires a pressed colour. Without one, the whole button
// fades instead. A diameter of 10 gives corners with a radius of 5.
inline constexpr Style AddDiaryUpButtonStyle =
    rounded({.normalBackgroundColor = 0xFFFFFF, .ellipseSize = 10, .textStyle = &AddDiaryUpLabelStyle});
// Rounds only the bottom left corner, and AlertRightButtonStyle only the bottom right one. Side by
// side, the two form one shape with round lower corners, so change their colours and corner size
// together.
inline constexpr Style AlertLeftButtonStyle{.normalBackgroundColor = 0xD3D7D8,
                                            .downBackgroundColor = 0xE0DBD7,
                                            .ellipseSize = 40,
                                            .bottomLeftRound = true,
                                            .textStyle = &AlertLabelStyle};
inline constexpr Style AlertRightButtonStyle{.normalBackgroundColor = 0xD3D7D8,
                                             .downBackgroundColor = 0xE0DBD7,
                                             .ellipseSize = 40,
                                             .bottomRightRound = true,
                                             .textStyle = &AlertLabelStyle};
// With an alpha of 0 there is no visible background, and as no pressed colour is set, the press
// shows as a fade of the whole button.
inline constexpr Style AssistantButtonStyle{.normalBackgroundAlpha = 0, .textStyle = &AssistantBtnTextStyle};
inline constexpr Style BackButtonStyle{.normalBackgroundAlpha = 0, .textStyle = &BackBtnTextStyle};
inline constexpr Style DelFastReplyBtnStyle =
    rounded({.normalBackgroundColor = 0xF54F40, .textStyle = &LoginBtnTextStyle});
inline constexpr Style DIYButtonStyle{.normalBackgroundAlpha = 0, .textStyle = &DIYLabelStyle};
// Passes 10 for the corners in place of the default 20, which halves their radius from 10 to 5.
inline constexpr Style EstateButtonStyle = buttonStyle(0xFFAF24, 0xD6931E, EstateBtnTextStyle, 10);
// Has no visible background at rest, but unlike BackButtonStyle it sets a pressed colour, so it
// does not fade as a whole.
inline constexpr Style HeaderBarButtonStyle{
    .downBackgroundColor = 0x807873, .normalBackgroundAlpha = 0, .textStyle = &HeaderBarBtnTextStyle};
// Rounds both lower corners at the same size as the two alert styles, so a single button can fill
// the width that those two share.
inline constexpr Style LoadingButtonStyle{.normalBackgroundColor = 0xFFFFFF,
                                          .downBackgroundColor = 0x99928D,
                                          .ellipseSize = 40,
                                          .bottomRightRound = true,
                                          .bottomLeftRound = true,
                                          .textStyle = &LoadingBtnTextStyle};
inline constexpr Style LoginButtonStyle = buttonStyle(0xFFAF24, 0xD6931E, LoginBtnTextStyle);
inline constexpr Style LogoutButtonStyle = buttonStyle(0xF54F40, 0xCC4235, LogoutBtnTextStyle);
// The bottom, middle and top styles of the options share colours and caption, and differ only in
// their round corners. Stacked in order, they look like one rounded block.
inline constexpr Style OptionBottomButtonStyle{.normalBackgroundColor = 0xF5F2F0,
                                               .downBackgroundColor = 0xE0DBD7,
                                               .ellipseSize = 20,
                                               .bottomRightRound = true,
                                               .bottomLeftRound = true,
                                               .textStyle = &OptionButtonLabelStyle};
// For an option that stands alone: the same colours as in a stack, but with all four corners
// round.
inline constexpr Style OptionButtonStyle = buttonStyle(0xF5F2F0, 0xE0DBD7, OptionButtonLabelStyle);
// The pressed colour equals the normal one on purpose of staying unchanged under a finger: if it
// were left out, the title would fade when pressed.
inline constexpr Style OptionButtonTitleStyle{.normalBackgroundColor = 0xF5F2F0,
                                              .downBackgroundColor = 0xF5F2F0,
                                              .ellipseSize = 20,
                                              .topLeftRound = true,
                                              .topRightRound = true,
                                              .textStyle = &OptionButtonTitleLabelStyle};
// Marks no corner as round, so its edges meet the neighbours above and below without gaps.
inline constexpr Style OptionMiddleButtonStyle{.normalBackgroundColor = 0xF5F2F0,
                                               .downBackgroundColor = 0xE0DBD7,
                                               .ellipseSize = 20,
                                               .textStyle = &OptionButtonLabelStyle};
inline constexpr Style OptionTopButtonStyle{.normalBackgroundColor = 0xF5F2F0,
                                            .downBackgroundColor = 0xE0DBD7,
                                            .ellipseSize = 20,
                                            .topLeftRound = true,
                                            .topRightRound = true,
                                            .textStyle = &OptionButtonLabelStyle};
inline constexpr Style PostButtonStyle = buttonStyle(0xFFAF24, 0xD6931E, PostBtnLabelStyle);
inline constexpr Style RecommendSettingButtonStyle{.normalBackgroundAlpha = 0,
                                                   .textStyle = &RecommendSettingBtnTextStyle};
inline constexpr Style RentingToolButtonStyle = buttonStyle(0xFFFFFF, 0xF7F3ED, RentingBtnTextStyle);
inline constexpr Style SaveDraftBtnStyle = buttonStyle(0xFFFFFF, 0xCCC5C0, SaveToDraftBtnLabelStyle);
inline constexpr Style SearchBtnStyle = buttonStyle(0xFFFFFF, 0xE0DBD7, SearchBtnTextStyle);
inline constexpr Style SpeechSoundButtonStyle = buttonStyle(0xE0DACE, 0xC7C0B3, SpeechSoundLabelStyle);

}  // namespace velmora::views

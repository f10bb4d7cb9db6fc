/*
 * Defines constant looks for buttons: backgrounds for the normal and the pressed state, some with
 * rounded corners, and mostly a text style from LabelStyles.h. Where textStyle is set here, it is
 * a pointer, so a change of the text style also changes the button. The fields in each braced list
 * must keep the order in which Style declares them, or the code does not compile.
 */
#pragma once

#include "ui/styles/LabelStyles.h"

namespace velmora::styles {

inline constexpr Style BlackButton_35_icon{.normalBackgroundAlpha = 0, .textStyle = &BlackButtonText_35_hiddenBg};
// With alpha 0, the normal background is invisible; the colour given here is for the pressed
// state.
inline constexpr Style BlackButtonDis_35_hiddenBg{
    .downBackgroundColor = 0x40352D, .normalBackgroundAlpha = 0, .textStyle = &BlackButtonDisText_35_hiddenBg};
inline constexpr Style BlueButton_26{
    .downBackgroundColor = 0xD6931E, .normalBackgroundAlpha = 0, .textStyle = &BlueButtonText_26};
inline constexpr Style CancelButtonStyle =
    rounded({.normalBackgroundColor = 0xF5F1EB, .downBackgroundColor = 0xCCC5C0, .ellipseSize = 20});
inline constexpr Style OptionButtonStyle = buttonStyle(0xF5F2F0, 0xE0DBD7, OptionButtonLabelStyle);
inline constexpr Style WhiteButton_30 = buttonStyle(0xFFFFFF, 0xCCC5C0, WhiteButtonText_30);
// This style and the next name no pressed colour of their own, unlike WhiteButton_30.
inline constexpr Style WhiteButton_30_icon =
    rounded({.normalBackgroundColor = 0xFFFFFF, .ellipseSize = 20, .textStyle = &WhiteButtonText_30_hiddenBg});
inline constexpr Style WhiteButton_34_icon =
    rounded({.normalBackgroundColor = 0xFFFFFF, .ellipseSize = 20, .textStyle = &WhiteButtonText_34});
inline constexpr Style WhiteButtonClickStyle{
    .normalBackgroundColor = 0xFFFFFF, .downBackgroundColor = 0xCCC5C0, .textStyle = &WhiteButtonClickTextStyle};
inline constexpr Style WhiteButtonDis_34 = buttonStyle(0xFFFFFF, 0xCCC5C0, WhiteButtonDisText_34);
inline constexpr Style YellowButton_34 = buttonStyle(0xFFAF24, 0xD6931E, YellowButtonText_34);
inline constexpr Style YellowButton_34_hiddenBg{
    .downBackgroundColor = 0xD6931E, .normalBackgroundAlpha = 0, .textStyle = &YellowButtonText_34_hiddenBg};
inline constexpr Style YellowButton_34_icon{.normalBackgroundAlpha = 0, .textStyle = &YellowButtonText_34_hiddenBg};

}  // namespace velmora::styles

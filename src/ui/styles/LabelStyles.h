/*
 * Defines constant text styles for labels and for the buttons of ButtonStyles.h. Each sets a
 * colour and a size, and all but one set a font. The styles for labels also set how the text field
 * sizes itself, and those for buttons do not. As inline constexpr objects, they have one address
 * each in the whole program, and button styles can point to them.
 */
#pragma once

#include "ui/styles/Style.h"

namespace velmora::styles {

// WhiteButtonDisText_34 has the same colour; change both to keep them alike.
inline constexpr Style BlackButtonDisText_35_hiddenBg{.color = 0x807873, .size = 35, .fontName = fonts::LIGHT};
inline constexpr Style BlackButtonText_35_hiddenBg{.color = 0xFFAF24, .size = 35, .fontName = fonts::LIGHT};
inline constexpr Style BlackLabel_30{
    .color = 0x40352D, .size = 30, .fontName = fonts::LIGHT, .textfieldautosize = "left"};
// Sets the same font, wrapping and centring as centredText() does.
inline constexpr Style BlackLabel_30_cenrer_wrap{
    .color = 0x40352D, .size = 30, .fontName = fonts::LIGHT, .wordWrap = true, .textfieldautosize = "center"};
inline constexpr Style BlackLabel_34{
    .color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .textfieldautosize = "left"};
// Centred but without wordWrap, unlike the other centred styles here.
inline constexpr Style BlackLabel_34_center{
    .color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .textfieldautosize = "center"};
inline constexpr Style BlackLabel_34_title{
    .color = 0x40352D, .size = 34, .fontName = fonts::MEDIUM, .textfieldautosize = "left"};
inline constexpr Style BlackLabel_40_center_wrap{
    .color = 0x40352D, .size = 40, .fontName = fonts::LIGHT, .wordWrap = true, .textfieldautosize = "center"};
inline constexpr Style BlueButtonText_26{.color = 0x0FB3EA, .size = 26, .fontName = fonts::LIGHT};
inline constexpr Style BlueLabel_26{
    .color = 0x0FB3EA, .size = 26, .fontName = fonts::LIGHT, .textfieldautosize = "left"};
inline constexpr Style GrayLabel_26{
    .color = 0x99928D, .size = 26, .fontName = fonts::LIGHT, .textfieldautosize = "left"};
// Differs from GrayLabel_28_wrap only in being centred.
inline constexpr Style GrayLabel_28_center_wrap{
    .color = 0x99928D, .size = 28, .fontName = fonts::LIGHT, .wordWrap = true, .textfieldautosize = "center"};
inline constexpr Style GrayLabel_28_wrap{
    .color = 0x99928D, .size = 28, .fontName = fonts::LIGHT, .wordWrap = true, .textfieldautosize = "left"};
inline constexpr Style GrayLabel_30{
    .color = 0x99928D, .size = 30, .fontName = fonts::LIGHT, .textfieldautosize = "left"};
// Differs from GrayLabel_30 only in its font.
inline constexpr Style GrayLabel_30_number{
    .color = 0x99928D, .size = 30, .fontName = fonts::HELVETICA, .textfieldautosize = "left"};
inline constexpr Style GrayLabel_34{
    .color = 0x99928D, .size = 34, .fontName = fonts::LIGHT, .textfieldautosize = "left"};
inline constexpr Style OptionButtonLabelStyle{.color = 0xF0A422, .size = 43, .fontName = fonts::LIGHT};
inline constexpr Style RedLabel_34_title{
    .color = 0xFF0000, .size = 34, .fontName = fonts::MEDIUM, .textfieldautosize = "left"};
// Names no font, so fontName keeps the default of Style.
inline constexpr Style WhiteButtonClickTextStyle{.color = 0xFFAF24, .size = 30};
inline constexpr Style WhiteButtonDisText_34{.color = 0x807873, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style WhiteButtonText_30{.color = 0x66452E, .size = 30, .fontName = fonts::LIGHT};
// Has the same values as WhiteButtonText_30, but serves WhiteButton_30_icon, while the other
// serves WhiteButton_30. A change meant for both buttons has to be made twice.
inline constexpr Style WhiteButtonText_30_hiddenBg{.color = 0x66452E, .size = 30, .fontName = fonts::LIGHT};
inline constexpr Style WhiteButtonText_34{.color = 0x66452E, .size = 34, .fontName = fonts::LIGHT};
inline constexpr Style WhiteLabel_26{
    .color = 0xFFFFFF, .size = 26, .fontName = fonts::LIGHT, .textfieldautosize = "left"};
inline constexpr Style WhiteLabel_26_title{
    .color = 0xFFFFFF, .size = 26, .fontName = fonts::MEDIUM, .textfieldautosize = "left"};
inline constexpr Style YellowButtonText_34{.color = 0xFFFFFF, .size = 34, .fontName = fonts::LIGHT};
// Serves YellowButton_34_hiddenBg and YellowButton_34_icon, while YellowButtonText_34 serves
// YellowButton_34. The values are equal but independent, so the text can change for the buttons
// without a normal background alone.
inline constexpr Style YellowButtonText_34_hiddenBg{.color = 0xFFFFFF, .size = 34, .fontName = fonts::LIGHT};
// Uses the colour of OptionButtonLabelStyle, 0xF0A422, and not the 0xFFAF24 of YellowLabel_30 and
// YellowLabel_34.
inline constexpr Style YellowLabel_26_title{
    .color = 0xF0A422, .size = 26, .fontName = fonts::MEDIUM, .textfieldautosize = "left"};
inline constexpr Style YellowLabel_30{
    .color = 0xFFAF24, .size = 30, .fontName = fonts::LIGHT, .textfieldautosize = "left"};
inline constexpr Style YellowLabel_34{
    .color = 0xFFAF24, .size = 34, .fontName = fonts::LIGHT, .textfieldautosize = "left"};

}  // namespace velmora::styles

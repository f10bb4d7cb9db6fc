#pragma once

#include "ui/styles/LabelStyles.h"

// Button styles of the folder "styles".
namespace velmora::styles {

inline constexpr Style BlackButton_35_icon{
    .normalBackgroundColor = 0x40352D, .normalBackgroundAlpha = 0, .textStyle = &BlackButtonText_35_hiddenBg};
inline constexpr Style BlackButtonDis_35_hiddenBg{.normalBackgroundColor = 0x40352D,
                                                  .downBackgroundColor = 0x40352D,
                                                  .normalBackgroundAlpha = 0,
                                                  .textStyle = &BlackButtonDisText_35_hiddenBg};
inline constexpr Style BlueButton_26{.normalBackgroundColor = 0xFFAF24,
                                     .downBackgroundColor = 0xD6931E,
                                     .normalBackgroundAlpha = 0,
                                     .ellipseSize = 20,
                                     .topLeftRound = true,
                                     .topRightRound = true,
                                     .bottomRightRound = true,
                                     .bottomLeftRound = true,
                                     .textStyle = &BlueButtonText_26};
inline constexpr Style CancelButtonStyle{.normalBackgroundColor = 0xF5F1EB,
                                         .downBackgroundColor = 0xCCC5C0,
                                         .ellipseSize = 20,
                                         .topLeftRound = true,
                                         .topRightRound = true,
                                         .bottomRightRound = true,
                                         .bottomLeftRound = true};
inline constexpr Style OptionButtonStyle{.normalBackgroundColor = 0xF5F2F0,
                                         .downBackgroundColor = 0xE0DBD7,
                                         .ellipseSize = 20,
                                         .topLeftRound = true,
                                         .topRightRound = true,
                                         .bottomRightRound = true,
                                         .bottomLeftRound = true,
                                         .textStyle = &OptionButtonLabelStyle};
inline constexpr Style WhiteButton_30{.normalBackgroundColor = 0xFFFFFF,
                                      .downBackgroundColor = 0xCCC5C0,
                                      .ellipseSize = 20,
                                      .topLeftRound = true,
                                      .topRightRound = true,
                                      .bottomRightRound = true,
                                      .bottomLeftRound = true,
                                      .textStyle = &WhiteButtonText_30};
inline constexpr Style WhiteButton_30_icon{.normalBackgroundColor = 0xFFFFFF,
                                           .ellipseSize = 20,
                                           .topLeftRound = true,
                                           .topRightRound = true,
                                           .bottomRightRound = true,
                                           .bottomLeftRound = true,
                                           .textStyle = &WhiteButtonText_30_hiddenBg};
inline constexpr Style WhiteButton_34_icon{.normalBackgroundColor = 0xFFFFFF,
                                           .ellipseSize = 20,
                                           .topLeftRound = true,
                                           .topRightRound = true,
                                           .bottomRightRound = true,
                                           .bottomLeftRound = true,
                                           .textStyle = &WhiteButtonText_34};
inline constexpr Style WhiteButtonClickStyle{
    .normalBackgroundColor = 0xFFFFFF, .downBackgroundColor = 0xCCC5C0, .textStyle = &WhiteButtonClickTextStyle};
inline constexpr Style WhiteButtonDis_34{.normalBackgroundColor = 0xFFFFFF,
                                         .downBackgroundColor = 0xCCC5C0,
                                         .ellipseSize = 20,
                                         .topLeftRound = true,
                                         .topRightRound = true,
                                         .bottomRightRound = true,
                                         .bottomLeftRound = true,
                                         .textStyle = &WhiteButtonDisText_34};
inline constexpr Style YellowButton_34{.normalBackgroundColor = 0xFFAF24,
                                       .downBackgroundColor = 0xD6931E,
                                       .ellipseSize = 20,
                                       .topLeftRound = true,
                                       .topRightRound = true,
                                       .bottomRightRound = true,
                                       .bottomLeftRound = true,
                                       .textStyle = &YellowButtonText_34};
inline constexpr Style YellowButton_34_hiddenBg{.normalBackgroundColor = 0xFFAF24,
                                                .downBackgroundColor = 0xD6931E,
                                                .normalBackgroundAlpha = 0,
                                                .ellipseSize = 20,
                                                .topLeftRound = true,
                                                .topRightRound = true,
                                                .bottomRightRound = true,
                                                .bottomLeftRound = true,
                                                .textStyle = &YellowButtonText_34_hiddenBg};
inline constexpr Style YellowButton_34_icon{.normalBackgroundColor = 0xFFAF24,
                                            .normalBackgroundAlpha = 0,
                                            .ellipseSize = 20,
                                            .topLeftRound = true,
                                            .topRightRound = true,
                                            .bottomRightRound = true,
                                            .bottomLeftRound = true,
                                            .textStyle = &YellowButtonText_34_hiddenBg};

}  // namespace velmora::styles

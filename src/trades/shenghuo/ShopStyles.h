#pragma once

#include "ui/styles/Style.h"

// Styles and sizes that the shop's screens share.
namespace velmora::ShopStyles {

inline constexpr QRgb GROUND = 0xF5F2F0, PAPER = 0xFFFFFF;
inline constexpr double MARGIN = 30;

inline constexpr Style Title{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .maxLines = 1};
inline constexpr Style WrappedTitle{
    .color = 0x40352D, .size = 34, .fontName = fonts::MEDIUM, .wordWrap = true, .maxLines = 2};
inline constexpr Style Line{.color = 0x40352D, .size = 30, .fontName = fonts::LIGHT, .maxLines = 1};
inline constexpr Style Remark{.color = 0x99928D, .size = 28, .fontName = fonts::LIGHT, .maxLines = 1};
inline constexpr Style Time{.color = 0x99928D, .size = 24, .fontName = fonts::HELVETICA, .maxLines = 1};

inline constexpr Style ButtonText{.color = 0xFFFFFF, .size = 30, .fontName = fonts::LIGHT};
// The small button beside a text: it accepts an appointment, or sends the answer to a comment.
inline constexpr Style CommentCommitButton = rounded({.normalBackgroundColor = 0xFFAF24,
                                                      .downBackgroundColor = 0xD6931E,
                                                      .disableBackgroundColor = 0xC7BFB3,
                                                      .ellipseSize = 20,
                                                      .textStyle = &ButtonText});

}  // namespace velmora::ShopStyles

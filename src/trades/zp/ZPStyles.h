#pragma once

#include "ui/styles/Style.h"

// The looks of the recruiter's screens.
namespace velmora::styles {

inline constexpr Style ZPDeskBlackTextStyle{.color = 0x1A1614, .size = 32};
inline constexpr Style ZPDeskGraySmallTextStyle{.color = 0x898989, .size = 30};
inline constexpr Style ZPDeskWhiteTextStyle{.color = 0xFFFFFF, .size = 32};

inline constexpr Style ZPDeskViewManualOptimizeButton{.normalBackgroundColor = 0xF0A422,
                                                      .downBackgroundColor = 0xFFAF24,
                                                      .ellipseSize = 20,
                                                      .topLeftRound = true,
                                                      .topRightRound = true,
                                                      .bottomRightRound = true,
                                                      .bottomLeftRound = true,
                                                      .textStyle = &ZPDeskWhiteTextStyle};

}  // namespace velmora::styles

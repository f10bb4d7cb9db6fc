/*
 * Draws the launch screen either as one whole picture, for iPhones of certain heights, or from
 * parts: a top picture, a plain band, a logo and a footer. createChildren() makes the choice once,
 * and updateDisplayList() places the parts again at each layout.
 */
#include "shell/launch/IMSplashScreen.h"

#include "ui/core/ApplicationInfo.h"

namespace velmora {
namespace {

constexpr double LEAST_BAND = 200, GAP = 30;

// iPhones with a launch picture of their own, by the height of their screen in pixels.
constexpr struct {
  double height;
  const char* picture;
} WHOLE[] = {
    {1136, "launch/launch_bg_ios5.png"}, {960, "launch/launch_bg_ios4.png"}, {480, "launch/launch_bg_ios3.png"}};

}  // namespace

IMSplashScreen::IMSplashScreen(uint dpi) : nowDpi(dpi) {
  mouseChildren = false;
  fillParent();
}

QString IMSplashScreen::wholePicture() const {
  if (!ApplicationInfo::os().startsWith("iPh")) return {};
  for (const auto& [height, picture] : WHOLE)
    if (height == std::round(toPixels(ApplicationInfo::appHeight()))) return picture;
  // An empty result makes createChildren() build the screen from parts.
  return {};
}

void IMSplashScreen::createChildren() {
  const auto picture = [this](const QString& source) {
    const auto made = add<Picture>();
    made->setSource(source);
    return made;
  };
  if (const QString whole = wholePicture(); !whole.isEmpty()) {
    picture(whole);
    return;
  }
  const QString dpi = QString::number(nowDpi);
  top_ = picture("launch/launch_bg_" + dpi + ".png");
  // Added after the top picture and before the logo, so that it covers the one and lies behind the
  // other.
  band_ = add<Element>();
  logo_ = picture("launch/launch_logo_" + dpi + ".png");
  footer_ = picture("launch/launch_footer_" + dpi + ".png");
}

void IMSplashScreen::updateDisplayList(double width, double height) {
  graphics().drawGround(width, height, BACKGROUND);
  // With a whole picture there are no parts to place.
  if (!top_) return;
  const auto place = [width](Picture& picture, double y) {
    picture.setLayoutSize(picture.measuredWidth(), picture.measuredHeight());
    picture.move(std::round((width - picture.measuredWidth()) / 2), std::round(y));
  };
  place(*top_, 0);
  double topHeight = top_->measuredHeight();
  // Widens a narrow picture in proportion: 320 by 400 becomes 480 by 600 at width 480.
  if (top_->measuredWidth() > 0 && top_->measuredWidth() < width) {
    topHeight *= width / top_->measuredWidth();
    top_->setLayoutSize(width, topHeight);
    top_->move(0, 0);
  }
  // The band with the logo lies below the picture. If the picture is too high, the band covers its lower part.
  const double band = std::max(LEAST_BAND, height - topHeight);
  band_->graphics().clear();
  band_->graphics().beginFill(BACKGROUND);
  band_->graphics().drawRect(0, height - band, width, band);
  const double logoHeight = logo_->measuredHeight();
  // Centres logo, gap and footer in the band. With height 800, band 200, logo 60 and footer 20,
  // the logo starts at 645.
  const double y = height - band + (band - logoHeight - footer_->measuredHeight() - GAP) / 2;
  place(*logo_, y);
  place(*footer_, y + logoHeight + GAP);
}

}  // namespace velmora

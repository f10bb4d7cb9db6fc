/*
 * Shows the team's notices in a page frame above a strip of three buttons, or a label if there are
 * none. When the toggle event arrives, onCurrent() first asks whether the guide is due, and
 * showNotices() follows either at once or from the guide's callback. The answer with the notices
 * then decides whether the page or the label is visible.
 */
#include "chat/team/VelmoraTeamView.h"

#include "chat/team/TeamEvents.h"
#include "model/Pictures.h"
#include "screens/GuidePicture.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

// Also sets the bottom edge of the page and the shift of the empty label, so all three stay in
// step if it changes.
constexpr double STRIP_HEIGHT = 87;
constexpr Style STRIP_BUTTON{
    .normalBackgroundColor = 0xFFFFFF, .downBackgroundColor = 0xE0DBD7, .textStyle = &styles::WhiteButtonText_30};

// The start of the page. The notices use the CSS classes that it defines.
constexpr char HEAD[] = R"(<!DOCTYPE html PUBLIC "-//W3C//DTD XHTML 1.0 Transitional//EN"
  "http://www.w3.org/TR/xhtml1/DTD/xhtml1-transitional.dtd">
<html><head>
<meta http-equiv="Content-Type" content="text/html; charset=UTF-8">
<meta name="viewport" content="width=device-width, initial-scale=1.0, minimum-scale=1.0, maximum-scale=1.0, user-scalable=no">
<meta name="format-detection" content="telephone=no, email=no, address=no">
<meta name="mobile-web-app-capable" content="yes">
<style>
body { width: 100%; margin: 0; text-align: center; background: #f5f2f0; color: #40352d; font-family: sans-serif; }
p, div { margin: 0; padding: 0; }
.date { width: 130px; height: 30px; margin: 20px auto 0; border-radius: 10px; background: #c7bfb3; color: #fff;
  font-size: 16px; line-height: 30px; }
.databox { margin: 5px 10px 20px 10px; padding: 10px; border: 1px solid #e5e0db; border-radius: 10px; background: #fff; }
.databox table { width: 100%; margin-top: 5px; border-collapse: collapse; font-size: 14px; }
.databox td, .databox th { border: 1px solid #e5e0db; }
.f30 { font-size: 16px; line-height: 1.4; text-align: left; }
.f28 { font-size: 14px; line-height: 1.8; text-align: left; color: #807873; }
.blue1, .blue2 { font-size: 20px; color: #0fb3ea; }
.yellow { color: #fa861f; }
.graybg { background: #f5f2f0; }
.f_1 { padding: 10px 1px; background: #f5f2f0; }
.f_2, .f_3 { padding: 10px 5px; }
</style></head><body>)";

// Limit for the length of the percent-encoded page. The web engine shows nothing if a page has more than 2 MB.
constexpr qsizetype LARGEST_PAGE = 2'000'000;

// Returns a page with the newest notices, as many as it can hold.
QString documentOf(const QStringList& notices) {
  QString page = HEAD;
  // Measures the encoded text because it can be much longer than the text itself. For example, the
  // character 团 has three bytes in UTF-8 and becomes the nine characters %E5%9B%A2. Each notice is
  // encoded separately and its length added, which avoids encoding the whole page again for every
  // notice.
  qsizetype size = QUrl::toPercentEncoding(page).size();
  for (const QString& notice : notices) {
    size += QUrl::toPercentEncoding(notice + "<br/>").size();
    // Stops at the first notice that does not fit, even if a shorter one after it would. The page
    // therefore has no gaps, but it holds the newest notices only if the list begins with them.
    if (size > LARGEST_PAGE) break;
    page += notice + "<br/>";
  }
  return page + "</body></html>";
}

}  // namespace

VelmoraTeamView::VelmoraTeamView() : Screen("Velmora团队") {
  setBackgroundColor(0xF5F2F0);
  page_->setBottom(STRIP_HEIGHT);
  // The page and the label both start hidden, so the screen does not claim that there are no
  // notices before the answer has come.
  page_->setVisible(false);
  empty_ = body->add<Label>(styles::GrayLabel_30, "暂无团队消息");
  empty_->setHorizontalCenter(0);
  // Centres the label in the area above the strip: with a strip of 87, it moves up by 43.5.
  empty_->setVerticalCenter(-STRIP_HEIGHT / 2);
  empty_->setVisible(false);
  addStrip();
  addEventListener(TOGGLE_CURRENT_VIEW, listener(this, &VelmoraTeamView::onCurrent));
}

void VelmoraTeamView::addStrip() {
  const auto strip = body->add<HGroup>();
  strip->fillWidth(STRIP_HEIGHT);
  strip->setBottom(0);
  // The background is visible as thin lines above and between the buttons.
  strip->setBackgroundColor(0xE5E0DB);
  strip->setPaddingTop(1);
  strip->setGap(1);
  const auto addButton = [&](const QString& caption, const Listener& tapped) {
    const auto button = strip->add<Button>(STRIP_BUTTON, caption);
    button->fillParent();
    button->addEventListener(TouchEvent::CLICK, tapped);
  };
  // This button and the next send the same request. Only the type differs, and it also decides
  // which click the model reports.
  addButton("功能介绍", [this](EventObject&) { ask(TeamEvent::OPEN_FEATURES, FeatureRequest::FEATURES); });
  addButton("活动有礼", [this](EventObject&) { ask(TeamEvent::OPEN_FEATURES, FeatureRequest::ACTIVITIES); });
  addButton("意见反馈", [this](EventObject&) { ask(TeamEvent::OPEN_FEEDBACK); });
}

void VelmoraTeamView::onCurrent(EventObject&) {
  // The notices wait for this answer because requesting them also updates their table.
  ask(TeamEvent::CHECK_GUIDE_STATE, {}, Cover::NONE, [this](bool isDue) {
    if (isDue)
      add<GuidePicture>(Resource::FEATURE_FEATUREHELP, [this] { showNotices(); });
    else
      showNotices();
  });
}

void VelmoraTeamView::showNotices() {
  ask(TeamEvent::CHECK_TEAM_MSGS, {}, Cover::NONE, [this](const QStringList& notices) {
    empty_->setVisible(notices.empty());
    page_->setVisible(!notices.empty());
    // An empty answer loads nothing: the frame is hidden and keeps its former content.
    if (!notices.empty()) page_->loadText(documentOf(notices));
  });
}

}  // namespace velmora

/*
 * Lays out a desk row and redraws its ground according to its pressed state and its position among
 * its siblings. The base class does all the layout; the derived rows choose icon and name, and
 * some add a source for the remark or a reaction to taps. A remark can change at any time through
 * setRemark(), which also decides whether its label is shown.
 */
#include "desk/OperateGroup.h"

#include "desk/BrokerRegistrationManager.h"
#include "events/Reports.h"
#include "events/ViewEvents.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "ui/styles/LabelStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr Style REMARK{.color = 0x99928D, .size = 26, .fontName = fonts::LIGHT, .wordWrap = true, .maxLines = 2};
constexpr double SIGN_LEFT = 30, TEXT_LEFT = 126, TEXT_RIGHT = 66, TEXT_AIR = 14, ARROW_RIGHT = 30;

}  // namespace

OperateGroup::OperateGroup(const QString& sign, const QString& title) {
  setPercentWidth(100);
  setMinSize(0, HEIGHT);
  // Makes the whole row the target of a tap, whichever child lies under the finger.
  mouseChildren = false;
  const auto picture = add<BitmapImage>(sign);
  picture->setMiddleLeft(SIGN_LEFT);
  const auto text = add<VGroup>();
  text->setLeft(TEXT_LEFT);
  text->setRight(TEXT_RIGHT);
  text->setVerticalCenter(0);
  text->setGap(8);
  text->setPadding(0, TEXT_AIR);
  text->add<Label>(styles::BlackLabel_34, title)->setPercentWidth(100);
  remarkLabel_ = text->add<Label>(REMARK);
  remarkLabel_->hasHtmlText = true;
  remarkLabel_->setPercentWidth(100);
  // Starts with the remark hidden, since many rows never set one.
  setRemark({});
  const auto arrow = add<BitmapImage>("resource3_0/icon/rightArrow.png");
  arrow->setMiddleRight(ARROW_RIGHT);
}

void OperateGroup::setRemark(const QString& html) {
  remarkLabel_->setHtmlText(html);
  remarkLabel_->setShown(!html.isEmpty());
}

void OperateGroup::drawBackground(double width, double height) {
  graphics().drawGround(width, height, pressed() ? PRESSED : PLAIN);
  if (parent()->childIndex(this) == parent()->numChildren() - 1) return;
  graphics().beginFill(PRESSED);
  graphics().drawRect(TEXT_LEFT, height - 1, width - TEXT_LEFT, 1);
}

HouseOperateGroupBroker::HouseOperateGroupBroker() : OperateGroup("resource3_0/desk/checkin.png", "小区签到") {
  QProperty<QString>& text = BrokerRegistrationManager::getInstance().brokerStateDeskText;
  setRemark(text);
  // Keeping the notifier in the row ends the calls when the row is destroyed, while the property
  // lives on in the manager.
  follow_ = text.addNotifier([this, &text] { setRemark(text); });
}

OperateGroupTZ::OperateGroupTZ() : OperateGroup("resource3_0/desk/post.png", "我的信息") {
  addEventListener(TouchEvent::CLICK, listener(this, &OperateGroupTZ::onTap));
}

void OperateGroupTZ::onTap(EventObject&) {
  ReportLog::report(ReportLogData::BASE_DESKVIEW_XINXI_CLICK);
  // `data` is read at the time of the tap, so it may be set or replaced after construction; if it
  // was never set, the event carries null.
  dispatchEvent(ClassifyBtnEvent(ClassifyBtnEvent::ITEM_CLICK_ROW, true, false, data));
}

JJOperateGroup::JJOperateGroup()
    : OperateGroup("resource3_0/desk/urgent.png", "急求急售"),
      newIconImage(add<RichBitmapImage>("resource3_0/icon/icon_new.png")) {
  newIconImage->setRight(0);
  newIconImage->setTop(0);
  // Any stored text counts as opened, because only emptiness is tested.
  newIconImage->setVisible(CustomKeyValueProxy::getInstance().select(OPENED_KEY).isEmpty());
  addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    CustomKeyValueProxy::getInstance().insert(OPENED_KEY, "true");
    newIconImage->setVisible(false);
  });
}

}  // namespace velmora

/*
 * Fills rows about visits and passes a tap on as an event that carries the visit. The list is
 * first filled with no visits, so that its hint for the empty state is in place until
 * setFootprintData() brings some.
 */
#include "crm/leads/CRMFootPrintView.h"

#include "events/ViewEvents.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double NEW_MARK_SIZE = 52;
constexpr int UNREAD = -1;

}  // namespace

CRMFootprintListRenderer::CRMFootprintListRenderer() {
  title_ = firstLine->addRest(styles::BlackLabel_34);
  time_ = firstLine->add<Label>(styles::GrayLabel_26);
  state_ = secondLine->add<BitmapImage>();
  name_ = secondLine->addRest(styles::GrayLabel_30);
  newMark_ = add<BitmapImage>("resource3_0/icon/icon_new.png");
  newMark_->setRight(0);
  newMark_->setSize(NEW_MARK_SIZE, NEW_MARK_SIZE);
}

void CRMFootprintListRenderer::show(const FootprintData& footprint) {
  title_->setText(footprint.title);
  // "NaN" in the text comes from a number that could not be computed, so a neutral "0-0" is shown
  // instead.
  time_->setText(footprint.time.contains("NaN") ? "0-0" : footprint.time);
  state_->setSource(footprint.isOnline ? "resource3_0/icon/userOnLine.png" : "resource3_0/icon/userOffline.png");
  name_->setText(footprint.showName);
  // The mark is set in both cases, so that it also disappears when the row is given a visit that
  // was read.
  newMark_->setVisible(footprint.markread == UNREAD);
}

CRMFootPrintView::CRMFootPrintView() {
  onTap = [this](const Pointer& footprint) {
    MyClientEvent event(MyClientEvent::CLICK_FOOTPRINT_LIST);
    event.clickItme = footprint;
    dispatchEvent(event);
  };
  setFootprintData({});
}

void CRMFootPrintView::setFootprintData(const std::vector<Pointer>& footprints) {
  show(footprints, "还没有访客足迹\n有人看了您的帖子，就会出现在这里");
}

}  // namespace velmora

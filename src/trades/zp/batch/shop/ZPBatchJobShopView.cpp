/*
 * Shows the kinds of shop as a grid of buttons and passes the code of the tapped one on to the
 * shop form by broadcasting an event. The screen does not close itself on such a tap; only the
 * skip action closes it here. A further button hands the publishing of other jobs to a
 * PublishGate.
 */
#include "zp/batch/shop/ZPBatchJobShopView.h"

#include "events/CompanyEvents.h"
#include "screens/Pressable.h"
#include "ui/styles/ButtonStyles.h"
#include "zp/Reports.h"
#include "zp/ZPEvents.h"
#include "zp/batch/Batch.h"
#include "zp/jobs/permission/PublishGate.h"

namespace velmora {
namespace {

constexpr int SHOP_COLUMNS = 3;

class ZPBatchJobShopButton : public Pressable<Group> {
 public:
  ZPBatchJobShopButton(const ZPShopType& type, bool hasLine) : hasLine_(hasLine) {
    // Keeps the icon and the label from becoming touch targets, so a tap on either counts as a tap
    // on the button.
    mouseChildren = false;
    setHeight(HEIGHT);
    const auto icon = add<BitmapImage>(type.icon);
    icon->setHorizontalCenter(0);
    icon->setVerticalCenter(-ICON_LIFT);
    const auto label = add<Label>(styles::BlackLabel_30, type.label);
    label->setHorizontalCenter(0);
    label->setVerticalCenter(LABEL_DROP);
  }

 protected:
  void drawBackground(double width, double) override { drawGround(PLAIN, hasLine_ ? 0 : width); }

 private:
  static constexpr double HEIGHT = 267, ICON_LIFT = 26, LABEL_DROP = 66;

  const bool hasLine_;
};

}  // namespace

ZPBatchJobShopView::ZPBatchJobShopView() : ColumnScreen("快速招人") {
  headerBar->returnBtn->setVisible(false);
  addAction("跳过", [this] {
    ZPReport::withKind(ZPReportLogData::SKIP_CLICK_COUNT);
    close();
  });
  addInset<Label>(styles::BlackLabel_34_center, "您想为哪类店铺招人？");
  addKinds();
  // The button's callback gives the event to the gate instead of broadcasting it directly.
  const auto gate = body->add<PublishGate>();
  addButton(styles::WhiteButton_30, "都不是？发布其他职位", [gate] {
    gate->check(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_WORKBENCH_SKIP);
    ZPReport::withKind(ZPReportLogData::PUBLISH_OTHER_MESSAGE_COUNT);
  });
}

void ZPBatchJobShopView::addKinds() {
  auto cells = std::make_unique<TileLayout>();
  cells->columnCount = SHOP_COLUMNS;
  cells->horizontalGap = cells->verticalGap = 0;
  cells->justify = true;
  const auto batchGroup = column->add<Group>();
  batchGroup->setLayout(std::move(cells));
  batchGroup->setPercentWidth(100);
  for (const ZPShopType& type : SHOP_TYPES) {
    // The child count is read before the button is added, so it equals the new button's index.
    // With 9 kinds the indexes 6, 7 and 8 satisfy 9 - 3 = 6. The test marks the last three
    // buttons, which are exactly the last row when the number of kinds is a multiple of three.
    const bool isInLastRow = batchGroup->numChildren() >= std::ssize(SHOP_TYPES) - SHOP_COLUMNS;
    batchGroup->add<ZPBatchJobShopButton>(type, isInLastRow)
        ->addEventListener(TouchEvent::CLICK, [code = type.code](EventObject&) {
          ZPReport::withKind(ZPReportLogData::SELECT_JOB_SHOP_CLICK + ('_' + QString::number(code)));
          // Sends no origin, so the form treats the recruiter as coming from this guide and not
          // from the settings.
          Framework::getInstance().broadcast(ZPEvent::BATCH_SHOPINFO_VIEW_EVENT, code);
        });
  }
}

void ZPBatchJobShopView::creationComplete() {
  // The base class finishes its own setup before other parts hear that this screen is shown.
  ColumnScreen::creationComplete();
  Framework::getInstance().broadcast(ZPBatchEvent::SHOW_BATCH_PUBLISH_VIEW);
  ZPReport::withKind(ZPReportLogData::SELECT_JOB_SHOP_VIEW);
}

}  // namespace velmora

/*
 * Fits the button and the text above a list to the kind of list that is shown. The values passed
 * to show() are not kept, so the caller must call it again after each change of the kind, the
 * batch mode or an amount.
 */
#include "house/listings/ListingTools.h"

#include "ui/styles/LabelStyles.h"
#include "ui/styles/views/ButtonStyles.h"
#include "utils/Figure.h"

namespace velmora {
namespace {

constexpr double BATCH_BUTTON_WIDTH = 160;

QString remainLine(const char* what, const QString& amount, const char* unit = "") {
  // One call fills all three places, so a percent sign in a value is not mistaken for a place to
  // fill.
  return QString("<font color='#807873'>%1</font><font color='#E08A00'><b>%2</b>%3</font>").arg(what, amount, unit);
}

// The order of the checks matters: a promotion shows the balance even if it has a batch. A batch
// that makes neither of the two changes below leaves the line empty.
QString remainLine(const ListingKind& kind, const VipHouseListRemainData& remain) {
  if (!kind.batch || kind.isPromotion()) return remainLine("推广余额：", figure(remain.promotionBalance), "元");
  if (kind.batch->makes(MemberPostChange::PUSH)) return remainLine("剩余推送：", figure(remain.pushRemainNum));
  if (kind.batch->makes(MemberPostChange::REFRESH)) return remainLine("剩余刷新：", figure(remain.refreshRemainNum));
  return {};
}

}  // namespace

ListingTools::ListingTools() : batchBtn(toolGroup->add<Button>(views::SearchBtnStyle)) {
  batchBtn->setWidth(BATCH_BUTTON_WIDTH);
  remain_ = toolGroup->add<Group>()->add<Label>(styles::GrayLabel_26);
  remain_->setVerticalCenter(0);
  remain_->hasHtmlText = true;
  searchInput->setPrompt("搜索房源标题");
}

void ListingTools::show(const ListingKind& kind, bool isBatchStatus, const VipHouseListRemainData& remain) {
  batchBtn->setShown(kind.batch.has_value());
  if (kind.batch) batchBtn->setText(isBatchStatus ? kind.batch->leave : kind.batch->enter);
  remain_->setHtmlText(remainLine(kind, remain));
}

}  // namespace velmora

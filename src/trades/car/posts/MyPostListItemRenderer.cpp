/*
 * Lays out and fills one row of the dealer's lists. The constructor creates the labels once, and
 * fill() sets their texts from the record. The badge kind is fixed for the life of the row and
 * decides what showBadge() makes of the same record.
 */
#include "car/posts/MyPostListItemRenderer.h"

#include "model/CarWorkbenchData.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr double CAR_DATE_ROOM = 104;

QString carInfoOf(const MyPostListDataVo& car) {
  // Adds the slash only after a part that is there: "red", no registration and "3" give "red/3".
  const auto withSlash = [](const QString& part) { return part.isEmpty() ? part : part + '/'; };
  return withSlash(car.color) + withSlash(car.registerTime) + car.runDistance;
}

}  // namespace

MyPostListItemRenderer::MyPostListItemRenderer(CarListKind::Badge badge,
                                               std::shared_ptr<const BatchSelection> selection)
    : TickableRow(std::move(selection)), badge_(badge) {
  price_ = addBesideTitle(styles::YellowLabel_34);
  carInfo_ = addText(styles::GrayLabel_30, SECOND_LINE_TOP);
  carInfo_->setLeft(0);
  // The date is on the same line, and this margin keeps the text clear of it.
  carInfo_->setRight(CAR_DATE_ROOM);
  time_ = addText(styles::GrayLabel_30_number, SECOND_LINE_TOP);
  const auto lastLine = addLastLine();
  tag_ = lastLine->add<RowTag>();
  visits_ = lastLine->add<Label>(styles::GrayLabel_30);
}

void MyPostListItemRenderer::fill() {
  const auto& car = record<MyPostListDataVo>();
  showPost(car.postID, car.title, !car.pushStatus);
  price_->setText(car.price);
  carInfo_->setText(carInfoOf(car));
  time_->setText(car.creatTime);
  visits_->setText("浏览量" + QString::number(car.visitCount));
  showBadge(car);
}

void MyPostListItemRenderer::showBadge(const MyPostListDataVo& car) {
  // The promotion badge comes first because it does not depend on whether the membership includes
  // pushing. For an unpushed post, PUSH_STATE says so, and WHILE_PUSHED passes an empty text.
  if (badge_ == CarListKind::PROMOTION_STATE)
    tag_->show(car.jingzhunStatus == ClickPromotionStatus::IN_USE   ? "使用中"
               : car.jingzhunStatus == ClickPromotionStatus::PAUSED ? "暂停中"
                                                                    : "");  // NOT_USED, which means "unknown" here
  else if (!CarWorkbenchData::getInstance().offersPush())
    tag_->show({});
  else
    tag_->show(car.pushStatus ? "推送中" : badge_ == CarListKind::PUSH_STATE ? "未推送" : "");
}

}  // namespace velmora

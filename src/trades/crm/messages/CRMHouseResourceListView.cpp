#include "crm/messages/CRMHouseResourceListView.h"

#include "crm/messages/CRMHouseResourceListModel.h"
#include "crm/parts/CRMParts.h"
#include "crm/parts/CRMRow.h"
#include "model/VipInfo.h"
#include "model/VipUserInfo.h"
#include "mvc/Framework.h"
#include "screens/PagedList.h"
#include "ui/styles/ButtonStyles.h"

namespace velmora {
namespace {

constexpr double POST_ROW_HEIGHT = 98, BEFORE_POST_ARROW = 70, ADVICE_HEIGHT = 72;
constexpr QRgb ADVICE_GROUND = 0xF5F2F0;

class CRMHouseResourceListRenderer : public CRMRow<CRMHouseListVO> {
 public:
  CRMHouseResourceListRenderer() : CRMRow(POST_ROW_HEIGHT) {
    addBetween<BitmapImage>({}, MARGIN, QString("resource3_0/icon/rightArrow.png"));
  }
  static QString idOf(const CRMHouseListVO& post) { return post.id; }

 private:
  void show(const CRMHouseListVO& post) override { title_->setText(post.title); }

  const std::shared_ptr<Label> title_ = addBetween<Label>(MARGIN, BEFORE_POST_ARROW, styles::BlackLabel_30);
};

// Returns the word for a post in the merchant's trade.
QString wordForPost() {
  switch (Framework::getInstance().bean<VipUserInfo>("vipUserInfo")->vipType) {
    case QrnFatherType::QRN_FATHER_TYPE_FANGCHAN:
      return "房源";
    case QrnFatherType::QRN_FATHER_TYPE_QICHE:
      return "车源";
    case QrnFatherType::QRN_FATHER_TYPE_ZHAOPIN:
      return "职位";
    default:
      return "信息";
  }
}

}  // namespace

CRMHouseResourceListView::CRMHouseResourceListView(const QStringList& users) : CRMScreen("选择" + wordForPost()) {
  const auto advice = body->add<CRMLine>();
  advice->setHeight(ADVICE_HEIGHT);
  advice->setBackgroundColor(ADVICE_GROUND);
  advice->setPaddingLeft(PlainRow::MARGIN);
  advice->addRest(styles::GrayLabel_26)->setText("选一条" + wordForPost() + "，用短信发给客户");

  const auto houseList = body->add<PagedList<CRMHouseResourceListRenderer>>(
      CRMCustomerEvents::GET_MORE_HOURSE, Paging{.pageSize = CRMHouseResourceListModel::POSTS_TO_A_PAGE,
                                                 .empty = "暂时没有找到您的房源信息",
                                                 .refresh = Paging::SHOWN_ROWS});
  houseList->setTop(ADVICE_HEIGHT);
  houseList->setBottom(CRMBottomBar::HEIGHT);
  houseList->onTap = [this, users](const std::shared_ptr<CRMHouseListVO>& post) {
    const auto write = [=, this] {
      compose({users, QString("您好，新出了【%1】%2 欢迎来电").arg(post->title, post->url)});
    };
    // Without a short link, the message contains the long one.
    ask(CRMCustomerEvents::GET_SMSCONTENT_SHORTURL, post, Cover::BUSY, write).orElse([write](const Failure&) {
      write();
    });
  };
  body->add<CRMBottomBar>()->addButton(styles::WhiteButton_34_icon, "不选" + wordForPost() + "，直接发短信",
                                       [this, users] { compose({users}); });
}

}  // namespace velmora

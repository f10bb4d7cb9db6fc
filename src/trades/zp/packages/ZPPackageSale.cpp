/*
 * Builds one row for each package and keeps the buttons in step with the choice. A tap on a row
 * calls select(), which works out what the balance lacks, binds that amount and the package to the
 * buy button, and updates the radio marks and the balance line.
 */
#include "zp/packages/ZPPackageSale.h"

#include "screens/Columns.h"
#include "ui/styles/CentredText.h"
#include "ui/styles/LabelStyles.h"

namespace velmora {
namespace {

constexpr int MOST_PACKAGES = 3;
constexpr double PACKAGE_HEIGHT = 76, RADIO_WIDTH = 96, TIP_HEIGHT = 76, SALE_MARGIN = 24;
constexpr Style BALANCE_TIP = centredText({.color = 0x99928D, .size = 26, .maxLines = 2});

// The money is in fen, hence the 100: 5000 fen for 20 résumés give "2.5", and 6000 fen give "3"
// without a decimal. PackageOffer::parse() keeps only packages with num above 0, so the division
// holds.
QString pricePerResume(const ResumePackage& package) {
  const double yuan = double(package.money.fen()) / (100.0 * package.num);
  return QString::number(yuan, 'f', yuan == std::trunc(yuan) ? 0 : 1);
}

}  // namespace

ZPPackageSale::ZPPackageSale(const PackageOffer& offer, Buy buy, std::function<void()> cancel)
    : paylist(offer.paylist.mid(0, MOST_PACKAGES)),
      balance(offer.balance),
      buy_(std::move(buy)),
      cancel_(std::move(cancel)) {
  setAlertText("亲，查看简历联系方式需要付费哦，抓住好人才，多买多优惠!");
}

void ZPPackageSale::createChildren() {
  AlertView::createChildren();
  const auto column = prompt->add<VGroup>();
  column->setGap(0);
  column->setSides(SALE_MARGIN);
  column->setBottom(SALE_MARGIN);
  for (int index = 0; index < paylist.size(); ++index) addPackage(*column, index);
  if (balance != Money()) {
    const auto bottonTipGroup = column->add<Group>();
    bottonTipGroup->fillWidth(TIP_HEIGHT);
    bottonTip = bottonTipGroup->add<Label>(BALANCE_TIP);
    bottonTip->hasHtmlText = true;
    bottonTip->setPercentWidth(100);
    bottonTip->setVerticalCenter(0);
  }
  // Keeps the text above the rows, which sit at the bottom: three packages with a balance line
  // need 3 * 76 + 76 + 2 * 24 = 352.
  prompLabel->setBottom(double(paylist.size()) * PACKAGE_HEIGHT + (bottonTip ? TIP_HEIGHT : 0) + 2 * SALE_MARGIN);
  // Must come last, because it uses the radio marks and the balance line. It needs at least one
  // package, which parse() ensures.
  select(0);
}

void ZPPackageSale::addPackage(VGroup& column, int index) {
  const auto row = addLine(column, 0);
  row->setHeight(PACKAGE_HEIGHT);
  row->setBackgroundAlpha(0);  // transparent, but it receives taps
  row->addEventListener(TouchEvent::CLICK, [this, index](EventObject&) { select(index); });

  const auto selector = row->add<Group>();
  selector->setSize(RADIO_WIDTH, PACKAGE_HEIGHT);
  const auto radio = radios_.emplace_back(selector->add<BitmapImage>());
  radio->centerInParent();

  const ResumePackage& package = paylist[index];
  row->add<Label>(styles::BlackLabel_30, QString("%1元/%2份简历      ").arg(package.money.text()).arg(package.num))
      ->setPercentWidth(100);
  row->add<Label>(styles::GrayLabel_26, '(' + pricePerResume(package) + "元/份)");
  row->setPaddingRight(SALE_MARGIN);
}

void ZPPackageSale::select(int index) {
  // Never negative: for a price of 50, a balance of 20 leaves 30 to pay, and a balance of 80
  // leaves 0.
  const Money lacking = std::max(paylist[index].money - balance, Money());
  setButtonsData({{"取消", {cancel_}}, {"立即购买", {std::bind_front(buy_, lacking, paylist[index])}}});
  for (int at = 0; at < std::ssize(radios_); ++at)
    radios_[at]->setSource(at == index ? "resource3_0/icon/radioSelectd.png" : "resource3_0/icon/radioNormal.png");
  if (!bottonTip) return;
  bottonTip->setHtmlText(
      QString("您的推广余额剩余<font color='#7bc7eb'>%1</font>元,只需再支付<font color='#7bc7eb'>%2</font>元")
          .arg(balance.text(), lacking.text()));
}

}  // namespace velmora

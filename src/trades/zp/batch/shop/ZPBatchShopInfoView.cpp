/*
 * Collects a shop's name, phone and place, checks them, saves them and then moves on according to
 * where the form was opened from. Name and phone stay in their inputs until submit() reads them,
 * while the place lives in place_. Two sources write place_ through setPlace: the device finder
 * and the map screen. A real pick on the map discards the finder, so that a later location does
 * not replace the recruiter's choice.
 */
#include "zp/batch/shop/ZPBatchShopInfoView.h"

#include <QtCore/QRandomGenerator>

#include "events/CompanyEvents.h"
#include "model/ZPUserInfo.h"
#include "ui/alerts/Hints.h"
#include "ui/styles/ButtonStyles.h"
#include "zp/Reports.h"
#include "zp/batch/Batch.h"
#include "zp/batch/shop/ShopChecks.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {
namespace {

constexpr Style SHOP_BANNER{
    .color = 0xD6931E, .size = 30, .fontName = fonts::LIGHT, .wordWrap = true, .textfieldautosize = "center"};
constexpr Style SHOP_INPUT{.fontFamily = fonts::LIGHT, .fontSize = 30, .fontColor = 0x40352D};

// Returns a made-up number for the banner: a random one from 60 to 200.
int seekersNearby() {
  constexpr int FEWEST = 60, MOST = 200;
  // Starts below the minimum so that at least one draw is made. A draw of 0.5 gives 100; 0.25
  // gives 50 and is drawn again. Rounding lets 200 occur although generateDouble stays below 1.
  int number = 0;
  while (number < FEWEST) number = qRound(QRandomGenerator::global()->generateDouble() * MOST);
  return number;
}

// Whether the recruiter has picked another place on the map screen. That screen was opened with `shown`, and has
// returned `place`. Even without a pick, the two can differ: the map screen rounds the position, and fills in a missing
// address or business area.
bool isOther(const ZPWorkAreaVo& place, const ZPWorkAreaVo& shown) {
  constexpr double ROUNDED_DEGREES = 0.00001;  // about one metre
  const auto isMoved = [](double to, double from) { return std::abs(to - from) > ROUNDED_DEGREES; };
  // These are the values to expect back when nothing was picked: a missing business area comes
  // back as the district's id, and a missing address as city name plus district name. City "A"
  // with district "B" gives "AB".
  const int area = shown.hasBusinessArea() ? shown.commerialGroupId : shown.dispLocalId;
  const QString address = shown.address.isEmpty() ? shown.cityName + shown.dispLocalName : shown.address;
  // Positions count only if the map screen was opened with one; otherwise a returned position
  // alone is no sign of a pick.
  return place.cityId != shown.cityId || place.dispLocalId != shown.dispLocalId || place.commerialGroupId != area ||
         place.address != address ||
         (shown.hasPosition() &&
          (isMoved(place.longitude, shown.longitude) || isMoved(place.latitude, shown.latitude)));
}

// Takes its height and the left edge of the input from ZPRecruitClientOPtionItem, so the typed
// values line up with the address row below them.
std::shared_ptr<TextInput> addShopField(VGroup& section, const QString& title, const QString& prompt) {
  const auto row = section.add<Group>();
  row->fillWidth(ZPRecruitClientOPtionItem::HEIGHT);
  row->setBackgroundColor(0xFFFFFF);
  const auto caption = row->add<Label>(styles::BlackLabel_34, title);
  caption->setMiddleLeft(PressableStripe::MARGIN);
  const auto input = row->add<TextInput>(SHOP_INPUT, prompt);
  input->setLeft(ZPRecruitClientOPtionItem::VALUE_LEFT);
  input->setRight(PressableStripe::MARGIN);
  input->setPercentHeight(100);
  return input;
}

}  // namespace

// A missing origin and 0 both mean that the form was not opened from the settings; other numbers
// mean that it was. This decides the banner, the button's text and the next screen.
ZPBatchShopInfoView::ZPBatchShopInfoView(int type, std::optional<int> from)
    : ColumnScreen("店铺信息"), type_(type), isFromSettings_(from.value_or(0) != 0) {
  if (!isFromSettings_)
    addInset<Label>(SHOP_BANNER, "附近" + QString::number(seekersNearby()) + "人在找工作，让他们通通来找您！");
  const auto section = addSection();
  name_ = addShopField(*section, "店铺名称", "2-50个汉字、字母或数字");
  phone_ = addShopField(*section, "联系电话", "手机或固定电话");
  phone_->setSoftKeyboardType("punctuation");
  phone_->setText(Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->phone);
  address_ = section->add<ZPRecruitClientOPtionItem>("店面地址", [this] { pickPlace(); });
  // Created after address_, because its callback writes to that row through setPlace. A location
  // without a street address keeps the address already in the form.
  finder_.emplace([this](ZPWorkAreaVo here) {
    if (here.address.isEmpty()) here.address = place_.address;
    setPlace(here);
  });
  addButton(styles::YellowButton_34, isFromSettings_ ? "确定" : "我要招人", [this] { submit(); });
  ZPReport::withKind(ZPReportLogData::COMPANY_INFO_VIEW);
}

// Keeps the stored place and the displayed address in step; change place_ only through here.
void ZPBatchShopInfoView::setPlace(const ZPWorkAreaVo& place) {
  place_ = place;
  address_->setOptionText(place.address);
}

void ZPBatchShopInfoView::pickPlace() {
  // Holds a copy of the place as it is now, since the finder may change place_ while the map
  // screen is open.
  const OnWorkArea picked = bound([this, shown = place_](const ZPWorkAreaVo& place) {
    const bool isPick = isOther(place, shown);
    // If the recruiter has picked nothing, `place` is only the place that the map screen was opened with. If the device
    // was located since, place_ is newer: keep it.
    if (!isPick && place_ != shown) return;
    // Without a pick and without a newer location, the returned place is still taken over for the
    // details that the map screen filled in, and the finder keeps running.
    if (isPick) finder_.reset();
    setPlace(place);
  });
  Framework::getInstance().broadcast(ZPJobEvent::SHOW_WORK_AREA_VIEW, place_, picked);
}

void ZPBatchShopInfoView::submit() {
  using namespace ZPReportLogData;
  // All three checks run first, but the loop reports only the first complaint, so their order
  // decides which warning appears. With a bad name and a bad phone, only the name is mentioned.
  const struct {
    QString complaint, field, total;
  } checks[] = {{ShopChecks::ofName(name_->text()), "companyname", COMPANYINFO_REGULAR_TOTAL},
                {ShopChecks::ofPhone(phone_->text()), "phone", COMPANYINFO_REGULAR_TOTAL_COUNT},
                {ShopChecks::ofPlace(place_), "station", COMPANYINFO_REGULAR_TOTAL_COUNT}};
  for (const auto& check : checks) {
    if (check.complaint.isEmpty()) continue;
    showWarning(check.complaint);
    ZPReport::withKind(COMPANYINFO_REGULAR_SHOW + ('_' + check.field));
    return ZPReport::withKind(check.total);
  }
  // Reached only when the checks passed, so the place has a business area and an address of 8 to
  // 50 characters.
  const ShopRecord shop{.type = type_,
                        .companyname = name_->text(),
                        .phone = phone_->text(),
                        .address = place_.address,
                        .longitude = place_.longitudeText(),
                        .latitude = place_.latitudeText(),
                        .localid = QString::number(place_.dispLocalId),
                        .sqid = QString::number(place_.commerialGroupId)};
  // The next screen waits for a successful save, whereas the click is reported at once.
  ask(ZPBatchEvent::SET_COMPANY_INFO, shop, Cover::NONE, [this] { goOn(); }).withoutSuccessHint();
  ZPReport::withKind(COMPANY_BATCHPUBLISH_CLICK_COUNT);
}

void ZPBatchShopInfoView::goOn() {
  Framework& bus = Framework::getInstance();
  // This path leaves the form open beneath the job list, so closing that list brings it back. The
  // path from the settings closes the form after opening the profile.
  if (!isFromSettings_) return void(bus.broadcast(ZPEvent::BATCH_PUBLISH_VIEW_EVENT, type_));
  ZPReport::withVip(ZPReportLogData::CLICK_COMPANY_SETTING_ITEM);
  bus.broadcast(IMEvent::SHOW_RECRUIT_CLIENT_OPTION_VIEW, bus.bean<ZPUserInfo>("zpUserInfo")->shownCompanyName());
  close();
}

}  // namespace velmora

/*
 * Builds the page in stages: the main switch is read from the server first, and only its answer
 * starts the read of the conditions, from which the area line and one row per category are made.
 * After each stage written() collects what the controls show into setting_, the starting point
 * that save() hands on together with the new values. Price rows and the area picker set changed_,
 * which decides whether leaving raises a question.
 */
#include "chat/leads/conditions/RecommendSettingView.h"

#include "chat/Reports.h"
#include "chat/leads/conditions/RecommendSettingLine.h"
#include "screens/Columns.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/DualSpinnerComponent.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

using namespace RecommendEvent;

constexpr char LOADING_SETTING[] = "加载设置中...";
constexpr QRgb SETTING_GROUND = 0xF5F2F0;
constexpr double NOTE_ABOVE = 28, NOTE_BELOW = 14, HAIR_LINE = 1, AREA_MOST_WIDTH = 340;
constexpr double COMPLAINT_SECONDS = 5;
constexpr quint32 USUAL_FILTER_TIME = 150;

}  // namespace

RecommendSettingView::RecommendSettingView() : Screen("推荐设置"), page_(addScrollingColumn(*body, HAIR_LINE)) {
  setBackgroundColor(SETTING_GROUND);
  page_->setPaddingTop(NOTE_ABOVE);
  recommendSwitch_ = page_->add<RecommendSettingLine>("接收智能推荐")->add<ToggleSwitch>();
  addAction("保存", [this] { save(); });

  ReportLog::report(ReportLogData::CLICK_RECOMMEND_VIEW);
  ask(GET_SWITCH_STATE, {}, Cover::LOADING, [this](bool isOn) { showSwitch(isOn); })
      .withCaption(LOADING_SETTING)
      .orSay("设置加载失败");
}

void RecommendSettingView::showSwitch(bool isOn) {
  recommendSwitch_->setSelected(isOn);
  // No rows exist yet, so this starting point holds only the switch. It stays in use if the server
  // returns no conditions, and the switch can still be saved.
  setting_ = written();
  ask(GET_SETTING, {}, Cover::LOADING, [this](const auto& conditions) { showConditions(conditions); })
      .withCaption(LOADING_SETTING)
      .orSay("加载设置失败");
}

void RecommendSettingView::addNote(const QString& text) {
  const auto note = addColumn(*page_);
  note->setPadding(RecommendSettingLine::EDGE, NOTE_ABOVE);
  note->setPaddingBottom(NOTE_BELOW);
  note->add<Label>(styles::GrayLabel_28_wrap, text)->setPercentWidth(100);
}

void RecommendSettingView::showConditions(const QList<BrokerParam>& conditions) {
  if (conditions.empty()) return addNote("您还没有可以设置的推荐条件");
  // The last condition speaks for the whole page: its city, area name and filter time are used,
  // although each category has its own record.
  const BrokerParam& last = conditions.back();
  cityId_ = last.cityid;

  addNote("为我推荐这个商圈的客户");
  const auto areaLine = page_->add<RecommendSettingLine>("商圈");
  businessArea_ = areaLine->add<Label>(styles::GrayLabel_34, last.businessname);
  businessArea_->setMaxSize(AREA_MOST_WIDTH, RecommendSettingLine::HEIGHT);
  areaLine->add<BitmapImage>("resource3_0/icon/rightArrow.png");
  areaLine->addEventListener(TouchEvent::CLICK, [this](EventObject&) { pickArea(); });

  addNote("客户关注的房源和价格，不填即不限");
  for (const BrokerParam& condition : conditions)
    rows_.push_back(page_->add<SetConditionsComponent>(condition, [this] { changed_ = true; }));
  addNote(QString("只推荐浏览房源超过%1秒的客户").arg(last.filtertime > 0 ? last.filtertime : USUAL_FILTER_TIME));
  // Taken again now that the rows exist. No area has been picked yet and the prices pass through
  // the same conversion as at saving, so an untouched page yields an equal setting.
  setting_ = written();
}

void RecommendSettingView::pickArea() {
  stage()->setFocus(nullptr);
  const auto picker = std::make_shared<DualSpinnerComponent>();
  picker->parentElement = &ViewNavigator::instance();
  picker->historyVO = std::make_shared<DualSpinnerVO>();
  picker->historyVO->cityID = cityId_;
  // An area picked earlier on this screen goes before the stored one. rows_ has an element here,
  // because the area line that leads to this method is added only when there are conditions.
  picker->historyVO->preDefinedDistrictId = districtId_.value_or(rows_.back()->info.areaid);
  picker->historyVO->preDefinedZoneId = zoneId_.value_or(rows_.back()->info.bizid);
  // The listener holds only a reference to the picker's historyVO. An owning pointer to the picker
  // would let the picker keep itself alive through its own listener.
  picker->addEventListener(EventObject::COMPLETE,
                           bound([this, &picked = picker->historyVO](EventObject&) { takeArea(*picked); }));
  picker->show();
}

void RecommendSettingView::takeArea(const DualSpinnerVO& picked) {
  const auto &district = picked.selectedDistrict, &zone = picked.selectedCommerialGroup;
  if (!district || !zone) return showPassingHint("请选择商圈", false);
  businessArea_->setText(district->displocal_name + " " + zone->displocal_name);
  districtId_ = district->displocal_id;
  zoneId_ = zone->displocal_id;
  changed_ = true;
}

void RecommendSettingView::save() {
  stage()->setFocus(nullptr);
  for (const auto& row : rows_)
    if (const QString complaint = row->complaint(); !complaint.isEmpty())
      return TinyAlertView::instance().showHint(complaint, TinyAlertMode::STATE_WARN, COMPLAINT_SECONDS);
  ask(SAVE_SETTING, setting_.saving(written()), Cover::BUSY, [this] { close(); })
      .withCaption("保存设置中...")
      .orElse([](const Failure&) {});
}

RecommendSetting RecommendSettingView::written() const {
  RecommendSetting setting{.isOn = recommendSwitch_->selected()};
  for (const auto& row : rows_) {
    SetBrokerParamReq condition = unchanged(row->info);
    // One picked area goes into the conditions of all categories. Without a pick they keep the
    // area that unchanged() gave them.
    if (districtId_ && zoneId_) {
      condition.newcityid = cityId_;
      condition.newareaid = *districtId_;
      condition.newbizid = *zoneId_;
      condition.newbusinessname = businessArea_->text();
    }
    condition.pricemin = row->minPrice();
    condition.pricemax = row->maxPrice();
    setting.conditions += condition;
  }
  return setting;
}

QString RecommendSettingView::leaveQuestion() const {
  return changed_ && !busy() ? "推荐设置数据已发生变化，请确认是否保存？" : "";
}

void RecommendSettingView::askToLeave(const QString& question) {
  // The second button runs the usual save, so a complaint about a price keeps the screen open.
  askBeforeLeaving(question, {{"取消", {bound([this] { close(); })}}, {"保存", {bound([this] { save(); })}}});
}

}  // namespace velmora

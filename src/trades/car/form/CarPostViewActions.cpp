#include "car/Reports.h"
#include "car/form/CarPostView.h"
#include "car/form/ParmUploadImageComponent.h"
#include "forms/fields/PickChoice.h"
#include "forms/photos/ChoosePhoto.h"
#include "screens/pickers/PopListComponent.h"
#include "screens/pickers/WheelPickers.h"
#include "ui/alerts/Hints.h"
#include "ui/component/ViewNavigator.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr char CASCADE_FAILED[] = "数据拉取失败，请重试";
constexpr int REGISTRATION_YEARS = 20, INSPECTION_YEARS = 3, INSURANCE_YEARS = 2;

int thisYear() {
  return TimeShift::today().year();
}

// Opens a picker for a year and a month. It offers `years` years: this one and those after it (`step` 1) or before it
// (`step` -1). The last entry is the text `last`, which has no months.
void pickMonth(IParm& field, int years, int step, const QString& last) {
  QStringList entries;
  for (int i = 0; i < years; ++i) entries += QString::number(thisYear() + i * step);
  const auto chosen = field.element().bound([&field](const QString& text) { field.setDefaultValue(text); });
  std::make_shared<DoubleSpinnerListComponent>(field.param.describe, entries << last, chosen, field.defaultValue())
      ->show();
}

}  // namespace

void CarPostView::eventsHandler(FormPart& part, const QString& action) {
  if (action == "optionalContentClick") {
    ReportLog::report(CarReportLogData::CAR_POST_XIANGQING_CLICK);
    showPage(false);
  }
  if (auto* const photo = dynamic_cast<ParmUploadImageComponent*>(&part); photo && action == "uploadXingShiClick")
    pickLicence(*photo);

  auto* const field = dynamic_cast<IParm*>(&part);
  if (!field) return;
  if (action == "carBrandClick") pickFromList(*field, "品牌选择", field->param.paraControlValuess);
  if (action == "cheXiClick") pickDependent(*field, CarParameter::BRAND, "车系选择");
  if (action == "cheKuanClick") pickDependent(*field, CarParameter::SERIES, "车型");
  if (action == "carColorClick") pickFromList(*field, "颜色", field->param.paraControlValuess);
  if (action == "seletcIsBiz") pickChoice(*field);
  if (action == "shouCiShangPaiClick")
    pickMonth(*field, REGISTRATION_YEARS, -1, QString::number(thisYear() - REGISTRATION_YEARS) + "前");
  if (action == "nianJianClick") pickMonth(*field, INSPECTION_YEARS, 1, "未检");
  if (action == "jiaoQiangXianClick") pickMonth(*field, INSURANCE_YEARS, 1, "过保");
  if (action == "shangYeXianClick") pickMonth(*field, INSURANCE_YEARS, 1, "无商业险");
}

void CarPostView::pickFromList(IParm& field, const QString& title, const QList<UnitParaControlValues>& choices) {
  Choices rows;
  for (const UnitParaControlValues& choice : choices)
    rows.push_back(std::make_shared<Choice>(choice.text, choice.value));
  const auto chosen = [this, &field, choices](const std::shared_ptr<Choice>& row) {
    form_->choose(field, choices, row->value);
    // Load the model's properties unless they are known. After a failure, the dealer can retry by selecting the same
    // model again.
    if (field.param.parameterID == CarParameter::MODEL && !form_->knowsItsModel())
      loadModel(row->text, std::ranges::find(choices, row->value, &UnitParaControlValues::value)->paraInstanceID);
  };
  std::make_shared<PopListComponent>(title, rows, bound(chosen))->show();
}

// Lets the dealer choose a series of the selected brand, or a model of the selected series. While the list is loading,
// a busy cover keeps the dealer from selecting another brand or series.
void CarPostView::pickDependent(IParm& field, int parentId, const QString& title) {
  const QString parent = form_->getValueByID(parentId);
  if (parent.isEmpty()) return showWarning(parentId == CarParameter::BRAND ? "请选择车辆品牌" : "请选择车辆品牌和车系");
  const auto listed = [=, this, &field](const UnitParams& dependents) {
    form_->takeDependents(parentId, dependents);
    const auto choices = dependents[parentId + 1].paraControlValuess;
    if (choices.isEmpty()) return showWarning("此选项无数据！");
    // Do not open the list above a pop-up or another screen that has appeared while the list was loading, such as the
    // question about a draft.
    if (PopUpManager::getInstance().numWindows() == 0 && ViewNavigator::instance().isInFront(*this))
      pickFromList(field, title, choices);
  };
  ask(CarPostEvents::CHE_XI_CLICK, CarCascadeQuery{record_.cityId, parentId, parent}, Cover::BUSY, listed)
      .orSay(CASCADE_FAILED);
}

void CarPostView::loadModel(const QString& text, int instanceId) {
  const CarCascadeQuery query{record_.cityId, CarParameter::MODEL, text, QString::number(instanceId)};
  ask(CarPostEvents::CHE_XING_CHANGE, query, Cover::BUSY, [this](const UnitParams& dependents) {
    form_->takeDependents(CarParameter::MODEL, dependents);
  }).orSay(CASCADE_FAILED);
}

void CarPostView::pickLicence(ParmUploadImageComponent& field) {
  ReportLog::report(CarReportLogData::CAR_POST_XINGSHIZHENG_CLICK);
  const auto chosen = [&field](const QString& file) {
    if (!field.choose(file)) showWarning("该照片已选择");
  };
  choosePhoto(field.bound(chosen), showWarning);
}

}  // namespace velmora

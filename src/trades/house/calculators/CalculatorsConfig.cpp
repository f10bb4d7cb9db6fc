#include "events/IMEvent.h"
#include "events/Reports.h"
#include "house/HouseStartConfig.h"
#include "house/calculators/CalculatorEvent.h"
#include "house/calculators/MortgageCalculatorView.h"
#include "house/calculators/TaxCalculatorView.h"
#include "model/UserInfo.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// Both calculators work on the device, and so offline too.
class TaxCalculatorModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;

  TaxCalculatorModel() {
    serve(CalculatorEvent::TAX_CALCULATE, [this](const HomeForSale& home, auto answer) {
      ReportLog::startReport(userInfo->selfUid, ReportLogData::TAX_RESULT_VIEW_SHOW);
      answer(taxesOf(home));
    });
  }
};

class MortgageCalculatorModel : public AbstractLogicModel {
 public:
  std::shared_ptr<UserInfo> userInfo;

  MortgageCalculatorModel() {
    serve(CalculatorEvent::MORTGAGE_CALCULATE, [this](const MortgageTerms& terms, auto answer) {
      ReportLog::startReport(userInfo->selfUid, ReportLogData::MORTGAGE_RESULT_VIEW_SHOW);
      answer(mortgageOf(terms));
    });
  }
};

}  // namespace

void HouseStartConfig::declareCalculators() {
  bean<TaxCalculatorModel>("taxCalculatorModel").with(&TaxCalculatorModel::userInfo, "userInfo");
  bean<MortgageCalculatorModel>("mortgageCalculatorModel").with(&MortgageCalculatorModel::userInfo, "userInfo");
  bean<ScreenController>("taxCalculatorViewController")
      .with(&ScreenController::model, "taxCalculatorModel")
      .on(IMEvent::ENTER_TAXCALCULATOR_VIEW, &ScreenController::open<TaxCalculatorView>);
  bean<ScreenController>("mortgageCalculatorController")
      .with(&ScreenController::model, "mortgageCalculatorModel")
      .on(IMEvent::ENTER_MORTGAGECALCULATOR_VIEW, &ScreenController::open<MortgageCalculatorView>);
}

}  // namespace velmora

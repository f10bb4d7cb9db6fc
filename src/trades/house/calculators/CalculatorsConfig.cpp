/*
 * Connects each calculator's entry event with its form, and the form's request with a calculation.
 * The event makes a screen controller open the form; the request that the form sends is served by
 * the controller's model, which reports the result view and answers with the computed figures.
 */
#include "desk/DeskEvents.h"
#include "events/Reports.h"
#include "house/HouseStartConfig.h"
#include "house/calculators/CalculatorEvent.h"
#include "house/calculators/MortgageCalculatorView.h"
#include "house/calculators/TaxCalculatorView.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// Both calculators work on the device, and so offline too.
class TaxCalculatorModel : public AbstractLogicModel {
 public:
  TaxCalculatorModel() {
    serve(CalculatorEvent::TAX_CALCULATE, [](const HomeForSale& home, auto answer) {
      ReportLog::report(ReportLogData::TAX_RESULT_VIEW_SHOW);
      answer(taxesOf(home));
    });
  }
};

class MortgageCalculatorModel : public AbstractLogicModel {
 public:
  MortgageCalculatorModel() {
    serve(CalculatorEvent::MORTGAGE_CALCULATE, [](const MortgageTerms& terms, auto answer) {
      ReportLog::report(ReportLogData::MORTGAGE_RESULT_VIEW_SHOW);
      answer(mortgageOf(terms));
    });
  }
};

}  // namespace

// Each controller finds its model by the bean name, so the text in with() must equal the name
// under which the model is declared.
void HouseStartConfig::declareCalculators() {
  bean<TaxCalculatorModel>("taxCalculatorModel");
  bean<MortgageCalculatorModel>("mortgageCalculatorModel");
  bean<ScreenController>("taxCalculatorViewController")
      .with(&ScreenController::model, "taxCalculatorModel")
      .on(IMEvent::ENTER_TAXCALCULATOR_VIEW, &ScreenController::open<TaxCalculatorView>);
  bean<ScreenController>("mortgageCalculatorController")
      .with(&ScreenController::model, "mortgageCalculatorModel")
      .on(IMEvent::ENTER_MORTGAGECALCULATOR_VIEW, &ScreenController::open<MortgageCalculatorView>);
}

}  // namespace velmora

/*
 * Takes a home's unit price and area, asks for the taxes and shows them on a new screen. The
 * answer carries the inputs along with the taxes, so the result screen needs nothing from the
 * form.
 */
#include "house/calculators/TaxCalculatorView.h"

#include "house/calculators/CalculatorEvent.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {

TaxCalculatorView::TaxCalculatorView() : CalculatorScreen("税费计算器") {
  const auto inputs = addBlock();
  const auto priceInput = inputs->add<CalculatorInputRow>("房屋单价", "请输入单价", "元/m²");
  const auto areaInput = inputs->add<CalculatorInputRow>("房屋面积", "请输入面积", "m²");
  // The rows are captured by copy because the local variables end with the constructor. Their
  // texts are read at each tap, so the request carries what is typed at that moment.
  addCalculateButton([=, this] {
    ask(CalculatorEvent::TAX_CALCULATE,
        {priceInput->textinputTextTransformToNumber(), areaInput->textinputTextTransformToNumber()}, Cover::NONE,
        [](const TaxFigures& taxes) { ViewNavigator::instance().pushView(std::make_shared<TaxResultView>(taxes)); });
  });
}

TaxResultView::TaxResultView(const TaxFigures& taxes) : CalculatorScreen("税费计算结果") {
  addFigures({{"房屋单价", shortestDecimal(taxes.price) + "元/m²"},
              {"房屋面积", shortestDecimal(taxes.area) + "m²"},
              {"房款总价（元）", twoDecimals(taxes.totalPrice())}});
  addFigures({{"契税（元）", twoDecimals(taxes.deedTax)},
              {"评估费（元）", twoDecimals(taxes.assessmentTax)},
              {"公证费（元）", twoDecimals(taxes.notariaFee)},
              {"其他费用（元）", twoDecimals(taxes.otherFee)}});
  // This sum covers the four charges above, without the price of the home.
  addFigures({{"税费合计（元）", twoDecimals(taxes.total())}});
  addNote("以上结果仅供参考，请以实际缴纳的金额为准");
}

}  // namespace velmora

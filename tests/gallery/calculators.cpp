// Saves pictures of the tax and the mortgage calculator.
#include "Gallery.h"

namespace velmora {
namespace {

const GalleryTour calculatorsTour("calculators", [](Tour& app) {
  // Needs the screen that holds 常用工具, so the tour must have returned there before each call.
  const auto open = [&](const char* tool) {
    app.scrollTo("常用工具");
    app.tap("常用工具");
    app.tap(tool);
  };
  app.logIn(demo::BROKER);
  open("税费");
  app.type("请输入单价", "68000");
  app.keep("tax");
  app.type("请输入面积", "92.5");
  app.tap("开始计算");
  app.keep("tax-result");
  // Two steps back, from the result and from the calculator, so that open() finds 常用工具 again.
  app.back();
  app.back();

  open("房贷");
  app.keep("mortgage");
  app.tap("组合贷款");
  app.type("商贷金额", "260");
  app.type("公积金金额", "120");
  app.tap("贷款年限");
  app.keep("mortgage-years");
  // Closes the list of years without a choice, so the loan keeps its preset term.
  app.back();
  app.tap("还款方式");
  app.tap("等额本金");
  app.tap("商贷利率");
  app.tap("上浮利率");
  app.keep("mortgage-combination");
  app.tap("开始计算");
  app.keep("mortgage-result");
});

}  // namespace
}  // namespace velmora

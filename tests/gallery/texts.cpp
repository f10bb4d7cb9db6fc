/*
 * Builds one page that puts labels and buttons into a single column, to show how text is cut off,
 * wrapped, marked up and centred in its styles. The styles are constants above the page, and a
 * small helper adds the plain labels at full width. The label with markup and the button with an
 * icon are made on their own first and join the column when they are complete.
 */
#include "Gallery.h"
#include "ui/component/Button.h"

using namespace velmora;

namespace {

constexpr Style TITLE{.color = 0x40352D, .size = 40, .fontName = "STHeiti-Medium"};
constexpr Style BODY{.color = 0x665A52, .size = 28, .fontName = "STHeiti-Light", .wordWrap = true, .lineHeight = 42};
constexpr Style SMALL{.color = 0x99928D, .size = 24, .fontName = "STHeiti-Light"};
constexpr Style CAPTION{.color = 0xFFFFFF, .size = 36, .fontName = "STHeiti-Light"};
// This style keeps a pointer to CAPTION, so CAPTION has to be declared first and to live as long
// as the program, as it does at this level.
constexpr Style ORANGE{.normalBackgroundColor = 0xFFAF24,
                       .downBackgroundColor = 0xD6931E,
                       .ellipseSize = 20,
                       .topLeftRound = true,
                       .topRightRound = true,
                       .bottomRightRound = true,
                       .bottomLeftRound = true,
                       .textStyle = &CAPTION};

const GalleryPage texts("texts", [](Stage& stage) {
  const auto column = stage.add<VGroup>();
  column->setLeft(32);
  column->setRight(32);
  column->setTop(32);
  column->setGap(20);
  const auto add = [&](const Style& style, const QString& text) {
    const auto label = column->add<Label>(style, text);
    label->setPercentWidth(100);
    return label;
  };
  add(TITLE, "望京西园三区 3室2厅 南北通透");
  add(SMALL, "一行放不下的文字以省略号结尾：业主急售，价格可谈，随时看房，钥匙在门店");
  // The two literals are joined without a space between them, so the Chinese full stop is directly
  // followed by the English sentence.
  add(BODY,
      "长文字在给定的宽度内换行。客户您好，您关注的房源今天降价了10万元，现价368万，近地铁15号线，欢迎预约看房。"
      "English words and numbers such as 2026-12-26 13:45 keep together.");
  const auto html = std::make_shared<Label>(BODY);
  html->hasHtmlText = true;
  html->setHtmlText(
      "带<b>重点</b>和<font color=\"#FF5A00\">颜色</font>的文字，<a href=\"https://example.com\">链接</a>可以点开。");
  html->setPercentWidth(100);
  column->addElement(html);
  column->add<Button>(ORANGE, "发送验证码")->setPercentWidth(100);
  // Within this function the name hides the icon() helper with which the tours find pictures.
  const auto icon = std::make_shared<Button>(ORANGE, "添加客户");
  icon->showIcon = true;
  icon->setIcon("resource3_0/icon/addIcon.png");
  column->addElement(icon);
  const auto off = column->add<Button>(ORANGE, "不可用");
  off->setDisable(true);
});

}  // namespace

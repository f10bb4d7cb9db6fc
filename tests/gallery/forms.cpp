/*
 * Saves pictures of the widgets that forms are made of: text inputs, switches and check boxes, and
 * styled buttons. The pages need no login and no server. Each one takes a column from page(), adds
 * widgets to it and sets their text and state directly, so that filled, empty, selected and
 * pressed looks stand next to each other. The helper row() gives a widget the caption and white
 * line it has in a form.
 */
#include "Gallery.h"
#include "ui/component/CheckBox.h"
#include "ui/component/RadioButtonGroup.h"
#include "ui/component/TextInput.h"
#include "ui/component/ToggleSwitch.h"
#include "ui/imcomponents/IMCheckBox.h"
#include "ui/imcomponents/IMIconButton.h"
#include "ui/imcomponents/IMTextArea.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/styles/InputStyles.h"
#include "ui/styles/views/ButtonStyles.h"
#include "ui/styles/views/CheckBoxStyles.h"
#include "ui/styles/views/InputStyles.h"
#include "ui/widgets/NewSearchTextInput.h"

using namespace velmora;

namespace {

// These live at namespace level because segment() stores their addresses in the style it returns,
// and that style outlives the call.
constexpr Style LEFT_CAPTION{.color = 0x40352D, .size = 32}, LEFT_DOWN{.color = 0xFFFFFF, .size = 32};
// Rounds the outer corners of a joined strip. With three segments the first gets (true, false) and
// rounds its left side, the middle gets (false, false) and stays square, and the last gets (false,
// true) and rounds its right side.
constexpr Style segment(bool left, bool right) {
  return {.normalBackgroundColor = 0xFFFFFF,
          .downBackgroundColor = 0x66452E,
          .ellipseSize = 40,
          .topLeftRound = left,
          .topRightRound = right,
          .bottomRightRound = right,
          .bottomLeftRound = left,
          .textStyle = &LEFT_CAPTION,
          .textDownStyle = &LEFT_DOWN};
}

// The column fills the stage. Callers may still override its look afterwards, as the page of
// buttons does with the background and the gap.
std::shared_ptr<VGroup> page(Stage& stage) {
  const auto column = stage.add<VGroup>();
  column->setBackgroundColor(0xF5F2F0);
  column->setPercentWidth(100);
  column->setPercentHeight(100);
  column->setPaddingLeft(32);
  column->setPaddingRight(32);
  column->setPaddingTop(32);
  column->setGap(24);
  return column;
}

// Adds a white row with a caption and an input widget, as forms have it.
template <class Widget>
std::shared_ptr<Widget> row(VGroup& column, const QString& caption, const std::shared_ptr<Widget>& widget) {
  const auto line = column.add<HGroup>();
  line->setBackgroundColor(0xFFFFFF);
  line->setPercentWidth(100);
  line->setHeight(88);
  line->setPaddingLeft(24);
  line->setPaddingRight(24);
  line->setVerticalAlign(BoxLayout::MIDDLE);
  // The fixed width makes the widgets of successive rows start at the same x, however long their
  // captions are.
  line->add<Label>(styles::BlackLabel_34, caption)->setWidth(180);
  line->addElement(widget);
  // The widget comes back with its own type, so a caller can go on to set what is special to it,
  // such as setSelected() on a switch.
  return widget;
}

const GalleryPage inputs("text-inputs", [](Stage& stage) {
  const auto column = page(stage);
  const auto search = column->add<NewSearchTextInput>();
  search->setPercentWidth(100);
  search->setHeight(72);
  // The first search field stays empty, while this one has a text and a border, so both looks can
  // be compared.
  const auto found = column->add<NewSearchTextInput>();
  found->setPercentWidth(100);
  found->setHeight(72);
  found->setBorderColor(0xCCCAC8);
  found->setText("望京西园三区");
  const auto input = [&](const QString& caption, const Style& style, const QString& prompt, const QString& text) {
    const auto made = row(*column, caption, std::make_shared<TextInput>(style, prompt));
    // The input takes the full height of its 88 high row, so the whole row belongs to it. An empty
    // text, as for the account, leaves the input with its prompt.
    made->setPercentWidth(100);
    made->setPercentHeight(100);
    made->setText(text);
    return made;
  };
  input("账号", styles::TextInputStyle_35, "用户名/邮箱/手机号", {});
  input("密码", styles::TextInputStyle_35, "请输入密码", "geheim88")->setDisplayPassword(true);
  // This title has 28 characters, the upper end of the range that its prompt names.
  input("标题", views::CustomerDoneTextInputStyle, "8到28个字",
        "业主急售望京西园三区南北通透三居室近地铁随时看房价格可谈");
  input("价格", views::PostTextInputStyle, "万元", "368");
  const auto area = column->add<IMTextArea>();
  area->im_FontSize(30);
  area->im_FontColor(0x40352D);
  area->setPercentWidth(100);
  area->im_ScaleHeight(200);
  // The adjacent literals join into one text with a single line break, after the first two
  // sentences. The rest is one long paragraph that has to wrap by itself.
  area->setText(
      "房子位于小区中间，楼前没有遮挡，客厅和主卧朝南。\n钥匙在门店，看房请提前一小时联系。业主置换，签约后两个月内交房"
      "。"
      "满五唯一，随时可以过户，欢迎带客户来看。");
  const auto empty = column->add<IMTextArea>();
  empty->im_FontSize(30);
  empty->setPercentWidth(100);
  empty->im_ScaleHeight(100);
  empty->setPrompt("补充说明，选填");
  // Created without a style, to show what the input looks like by its own defaults.
  column->add<TextInput>()->setText("没有样式的输入框");
});

const GalleryPage toggles("toggles", [](Stage& stage) {
  const auto column = page(stage);
  row(*column, "声音提醒", std::make_shared<ToggleSwitch>())->setSelected(true);
  row(*column, "震动提醒", std::make_shared<ToggleSwitch>());

  const auto remember = column->add<CheckBox>(views::CheckBoxStyle, "记住密码");
  remember->setSelected(true);
  column->add<CheckBox>(views::CheckBoxStyle, "隐身登录");
  column->add<CheckBox>(views::CheckBoxStyle);

  const auto tabs = column->add<RadioButtonGroup>();
  auto layout = std::make_unique<BoxLayout>(BoxLayout::HORIZONTAL);
  // The gap must be set here, because the next line moves the layout into the group and leaves
  // this pointer empty. A gap of 1 shows as a thin line between the segments.
  layout->gap = 1;
  tabs->setLayout(std::move(layout));
  const QString captions[] = {"推广中", "未推广", "已过期"};
  for (int i = 0; i < 3; ++i) tabs->add<ToggleButton>(segment(i == 0, i == 2), captions[i])->setWidth(180);
  // Index 1 is the middle segment, the one with no round corners.
  tabs->setSelectedIndex(1);

  const auto dark = column->add<HGroup>();
  dark->setBackgroundColor(0x5AA9D0);
  dark->setPercentWidth(100);
  dark->setPaddingLeft(24);
  dark->setPaddingTop(24);
  dark->setPaddingBottom(24);
  dark->setGap(40);
  for (const bool selected : {true, false}) {
    const auto box = dark->add<IMCheckBox>();
    box->setLabel(selected ? "洗衣机" : "空调");
    box->setSelected(selected);
  }
  const auto icons = column->add<HGroup>();
  icons->setGap(24);
  icons->setVerticalAlign(BoxLayout::MIDDLE);
  // Every icon appears twice: plain, then with a background in its pressed state. The state is set
  // directly, so no touch has to be held while the picture is taken.
  for (const char* icon : {"resource/crm/sendMsgIcon.png", "resource/crm/callIcon.png"}) {
    const auto plain = icons->add<IMIconButton>();
    plain->setNormalSource(icon);
    const auto faced = icons->add<IMIconButton>();
    faced->setNormalSource(icon);
    faced->setShowBackground(true);
    faced->setDownBackgroundColor(0xFFFFFF);
    faced->setState(IMButtonBase::BUTTON_STATE_DOWN);
  }
});

const GalleryPage buttons("button-styles", [](Stage& stage) {
  const auto column = page(stage);
  column->setBackgroundColor(0xDAD5D1);
  column->setGap(12);
  // The table holds pointers, so the buttons below are built from the shared styles themselves and
  // not from copies.
  const std::pair<const Style*, const char*> all[] = {
      {&views::LoginButtonStyle, "登录"},
      {&views::LogoutButtonStyle, "退出登录"},
      {&views::PostButtonStyle, "发布"},
      {&views::SaveDraftBtnStyle, "存为草稿"},
      {&styles::WhiteButton_30, "刷新"},
      {&styles::WhiteButtonDis_34, "取消推广"},
      {&views::SpeechSoundButtonStyle, "按住说话"},
      {&views::SearchBtnStyle, "搜索"},
      {&views::EstateButtonStyle, "选择小区"},
  };
  for (const auto& [style, text] : all) {
    const auto button = column->add<Button>(*style, text);
    button->setPercentWidth(100);
    button->setHeight(72);
  }
  const auto sheet = column->add<VGroup>();
  sheet->setPercentWidth(100);
  // With a gap of 1 the title, middle and bottom buttons read as one sheet.
  sheet->setGap(1);
  const std::pair<const Style*, const char*> rows[] = {{&views::OptionButtonTitleStyle, "分享到"},
                                                       {&views::OptionMiddleButtonStyle, "短信"},
                                                       {&views::OptionBottomButtonStyle, "复制链接"}};
  for (const auto& [style, text] : rows) {
    const auto button = sheet->add<Button>(*style, text);
    button->setPercentWidth(100);
    button->setHeight(88);
  }
});

}  // namespace

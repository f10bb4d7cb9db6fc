/*
 * Builds two pages of ready-made widgets, without a server or a login. The first page stacks bars,
 * badges and toasts, and repeats some of them with short, long or borderline content so that the
 * variants stand side by side. The second does the same for the older components, whose sizes are
 * mostly set by methods starting with im_. Its column is put on the stage last, when its content
 * is complete.
 */
#include "Gallery.h"
#include "ui/imcomponents/IMButton.h"
#include "ui/imcomponents/IMGroup.h"
#include "ui/imcomponents/IMLabel.h"
#include "ui/imcomponents/IMTextArea.h"
#include "ui/widgets/AlreadySendHint.h"
#include "ui/widgets/BackAbleHeaderBar.h"
#include "ui/widgets/BatchOperateGroup.h"
#include "ui/widgets/IMMessageDigital_Big.h"
#include "ui/widgets/MessageDigital.h"
#include "ui/widgets/NetStateTip.h"

using namespace velmora;

namespace {

const GalleryPage bars("bars", [](Stage& stage) {
  const auto column = stage.add<VGroup>();
  column->setPercentWidth(100);
  column->setGap(24);
  column->add<BackAbleHeaderBar>("抢房源");
  column->add<BackAbleHeaderBar>("望京西园三区 3室2厅 南北通透 业主急售")->setReturnInfo("取消");
  column->add<NetStateTip>();
  // One group for either state; the field and the call get the same value, so that the group's
  // data and its look agree.
  for (const bool selected : {false, true}) {
    const auto batch = column->add<BatchOperateGroup>();
    batch->operateBtn->setText("确认推送");
    batch->operateDisabledBtn->setText("确认推送");
    batch->isSelectAllStatus = selected;
    batch->isSelected(selected);
  }
  const auto badges = column->add<HGroup>();
  badges->setPaddingLeft(24);
  badges->setGap(24);
  // The numbers 99 and 100 lie on both sides of the step from two digits to three.
  for (const int number : {1, 42, 99, 100}) badges->add<IMMessageDigital_Big>()->setMessageNumber(number);
  // This badge has a number too, but hides it.
  const auto dot = badges->add<IMMessageDigital_Big>();
  dot->setMessageNumber(5);
  dot->hideTheInfo();
  for (const int number : {3, 28, 1280}) badges->add<widgets::MessageDigital>()->setCount(number);
  // Both toasts are 400 wide, which shows what the long message does in the room that suits the
  // short one.
  for (const char* text : {"删除成功", "操作失败：该房源正在审核，审核通过以后才能推送，请稍后再试"}) {
    const auto toast = column->add<AlreadySendHint>();
    toast->setWidth(400);
    toast->show(text);
  }
});

const GalleryPage kit("older-kit", [](Stage& stage) {
  const auto column = std::make_shared<IMVGroup>();
  column->im_scalePaddingLeft(24);
  column->im_scalePaddingTop(24);
  column->im_Gap(24);
  column->setPercentWidth(100);
  column->setPercentHeight(100);
  column->setBackgroundColor(0xF5F2F0);
  const auto label = column->add<IMLabel>("推送时长");
  label->im_FontSize(30);
  column->add<IMButton>();
  const auto pressed = column->add<IMButton>("发送邀请");
  // The pressed look is set by hand, since no finger touches the page.
  pressed->setState(IMButtonBase::BUTTON_STATE_DOWN);
  const auto bordered = column->add<IMButton>("重新检测新版本");
  bordered->setLabelSize(30);
  bordered->setShowBorder(true);
  bordered->setBackgroundRadius(20);
  const auto text = column->add<IMTextArea>();
  text->im_ScaleWidth(600);
  text->im_ScaleHeight(160);
  text->im_FontSize(28);
  text->setText("本店专营望京板块二手房，熟悉每个小区的楼层与朝向。\n欢迎随时预约看房。");
  stage.addElement(column);
});

}  // namespace

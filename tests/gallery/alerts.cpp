/*
 * Registers pictures of the app's hints, alerts, bottom sheets and pickers. Each GalleryPage
 * constant adds its own address to a static list when the program starts, so it must live at
 * namespace scope; its function runs later, when the picture is taken. Small helpers build one
 * kind of popup from sample texts, and leave the passed stage unused because popups are shown
 * through TinyAlertView, PopUpManager or their own show().
 */
#include "Gallery.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/InputAlertView.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/imcomponents/TwoBtnOptionView.h"
#include "ui/styles/views/ButtonStyles.h"
#include "ui/widgets/ConfirmPushTime.h"
#include "ui/widgets/DateSpinnerComponent.h"
#include "ui/widgets/DualSpinnerComponent.h"
#include "ui/widgets/LoadingWindow.h"
#include "ui/widgets/OptionalButtonsComponent.h"

using namespace velmora;

namespace {

// Long enough to show how a hint and an alert cope with a text of several sentences.
const char LONG_TEXT[] =
    "您的账号已在另一台手机上登录，当前设备已下线。如果不是您本人操作，密码可能已经泄露，请尽快修改密码，或联系客服。";

void hint(const char* text, const char* mode) {
  TinyAlertView::instance().showHint(text, mode, 100);
}

const GalleryPage busy("hint-busy", [](Stage&) { hint("正在更新房源信息...", TinyAlertMode::STATE_NORMAL); });
const GalleryPage success("hint-success", [](Stage&) { hint("发送成功", TinyAlertMode::STATE_SUCCESS); });
// Calls showMarkedUpHint directly instead of hint(), because the text carries a line break and a
// font colour as markup.
const GalleryPage timeOut("hint-timeout", [](Stage&) {
  TinyAlertView::instance().showMarkedUpHint("请求超时，请重试<br><font color='#99928D'>已重试 3 次</font>",
                                             TinyAlertMode::STATE_TIMEOUT, 100);
});
const GalleryPage warn("hint-warn", [](Stage&) { hint(LONG_TEXT, TinyAlertMode::STATE_WARN); });

// With no buttons given, setButtonsData isn't called at all, so the alert keeps whatever buttons
// AlertView has by itself.
void alert(const QString& text, std::vector<AlertButtonVO> buttons = {}) {
  const auto alert = std::make_shared<AlertView>();
  alert->setAlertText(text);
  if (!buttons.empty()) alert->setButtonsData(std::move(buttons));
  alert->show();
}

const GalleryPage one("alert-one", [](Stage&) { alert("密码错误"); });
const GalleryPage two("alert-two", [](Stage&) {
  alert("确定要删除“望京西园三区 3室2厅 南北通透”吗？删除后不能恢复。", {{"取消"}, {"确定"}});
});
const GalleryPage three("alert-three", [](Stage&) { alert(LONG_TEXT, {{"不保存"}, {"存草稿"}, {"继续编辑内容"}}); });

// Works for any alert class that has initElement and a public content field with setText. An empty
// title is passed on as it is, which gives the untitled picture.
template <class Alert>
void ask(const QString& title, const QString& text) {
  const auto alert = std::make_shared<Alert>();
  alert->initElement(title, {});
  alert->content->setText(text);
  PopUpManager::getInstance().showWindow(alert);
}

const GalleryPage input("alert-input", [](Stage&) { ask<InputAlertView>("客户需求", "预算400万以内，两居室"); });
const GalleryPage untitled("alert-input-untitled", [](Stage&) { ask<InputAlertView>("", ""); });
const GalleryPage diy("alert-text", [](Stage&) {
  ask<DIYAlertView>("添加好友", "您好，我是望京门店的王建国，想和您交流合作房源，方便的话请通过一下，谢谢！");
});

const GalleryPage loading("dialog-loading", [](Stage&) {
  PopUpManager::getInstance().showWindow(std::make_shared<LoadingWindow>("正在检测新版本..."));
});
const GalleryPage pushTime("dialog-push-time",
                           [](Stage&) { PopUpManager::getInstance().showWindow(std::make_shared<ConfirmPushTime>()); });
const GalleryPage options("dialog-two-buttons", [](Stage&) {
  PopUpManager::getInstance().showWindow(std::make_shared<TwoBtnOptionView>(
      "发现新版本", "新版本修复了图片发送失败的问题，建议在无线网络下更新。", "以后再说", "立即更新"));
});

// Adds the cancel button first, then the optional title, then the choices from top to bottom. The
// styles make one rounded block of them, so the order of the calls matters.
void sheet(const QStringList& choices, const char* title = nullptr) {
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->addOptional("取消", views::OptionButtonStyle, {}, 0, OptionButtonData::TASK);
  if (title) sheet->addOptional(title, views::OptionButtonTitleStyle, {}, 0, OptionButtonData::SYSTEM);
  for (const QString& choice : choices) {
    // A title takes the top place, so the first choice then gets the middle style: under 上传房源照片,
    // 拍照 is a middle button and 1天 the bottom one. Choices are compared by text, so a repeat of
    // the first or last one would get its style too. A single choice without a title counts as
    // first.
    const bool first = !title && choice == choices.first(), last = choice == choices.last();
    sheet->addOptional(choice,
                       first  ? views::OptionTopButtonStyle
                       : last ? views::OptionBottomButtonStyle
                              : views::OptionMiddleButtonStyle,
                       {}, 0, OptionButtonData::SYSTEM);
  }
  sheet->show();
}

const GalleryPage photo("sheet", [](Stage&) {
  sheet({"拍照", "从手机相册选择一张或者多张照片上传", "1天"}, "上传房源照片");
});
// Twelve choices without a title: 朝阳 gets the top style, 门头沟 the bottom style and the ten between
// them the middle style.
const GalleryPage areas("sheet-long", [](Stage&) {
  sheet({"朝阳", "海淀", "东城", "西城", "丰台", "通州", "石景山", "昌平", "大兴", "顺义", "房山", "门头沟"});
});

const GalleryPage date("picker-date", [](Stage&) {
  PopUpManager::getInstance().showWindow(std::make_shared<DateSpinnerComponent>(), PopUpManager::POPUP_ALIGN_BOTTOM,
                                         PopUpManager::MOTION_SLIDE_FROM_DOWN);
});
const GalleryPage zones("picker-zones", [](Stage&) {
  const auto picker = std::make_shared<DualSpinnerComponent>();
  const auto fill = [](const QStringList& names) {
    const auto list = std::make_shared<Localities>();
    for (const QString& name : names) {
      const auto row = std::make_shared<DispLocal2>();
      // The count is read before the row is appended, so ids run from 1 in the order of the names.
      row->displocal_id = list->count() + 1;
      row->displocal_name = name;
      list->append(row);
    }
    return list;
  };
  picker->historyVO = std::make_shared<DualSpinnerVO>();
  picker->historyVO->districts = fill({"东城", "西城", "朝阳", "海淀", "北京经济技术开发区（亦庄）"});
  picker->historyVO->commerialGroups = fill({"不限", "望京", "酒仙桥", "三里屯", "国贸"});
  // Selection goes by these ids, not by list index: 4 is 海淀 and 2 is 望京. Both are set before the
  // window is shown.
  picker->historyVO->selectedDistrict->displocal_id = 4;
  picker->historyVO->selectedCommerialGroup->displocal_id = 2;
  PopUpManager::getInstance().showWindow(picker, PopUpManager::POPUP_ALIGN_BOTTOM,
                                         PopUpManager::MOTION_SLIDE_FROM_DOWN);
});

}  // namespace

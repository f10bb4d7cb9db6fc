/*
 * Builds the campaign's screens apart from the forms and the wallet. Buttons mostly broadcast
 * events, which open the next screen, while the share buttons send requests that the model carries
 * out. Reward texts come from the AppBuildConfig values, which may still be empty when the first
 * screen opens, so that screen writes its promise again once the campaign has loaded. The other
 * screens read such values just once, when they are built.
 */
#include "settings/invite/InviteViews.h"

#include "model/Config.h"
#include "screens/share/ShareButton.h"
#include "settings/invite/InviteFriendEvent.h"
#include "settings/invite/InviteFriendNewModel.h"
#include "settings/invite/InviteStyles.h"
#include "settings/invite/MoneyButton.h"
#include "settings/tab/SystemSettingModel.h"
#include "ui/alerts/TinyAlertView.h"
#include "utils/Figure.h"

namespace velmora {
namespace {

using namespace InviteFriendEvent;

constexpr double CAMPAIGN_PICTURE_HEIGHT = 408, COPY_HINT_SECONDS = 5;
constexpr Style RULES{.color = 0x40352D, .size = 32, .fontName = fonts::LIGHT, .wordWrap = true, .lineHeight = 50};

// Each inner array becomes one row of buttons. The requests are held by pointer, so that a tap can
// send the very object and share() can recognise it by its address.
constexpr struct {
  const Request<>* request;
  const char *picture, *caption;
} WAY_ROWS[2][3] = {
    {{&SHARE_BY_WEIXIN, "weixin", "微信好友"},
     {&SHARE_BY_PENGYOUQUAN, "pengyouquan", "朋友圈"},
     {&SHARE_BY_WEIBO, "weibo", "新浪微博"}},
    {{&SHARE_BY_DUANXIN, "duanxin", "短信"},
     {&SHARE_BY_DANGMIAN, "dangmian", "当面邀请"},
     {&SHARE_BY_FUZHI, "fuzhi", "复制内容"}},
};

QString campaignReward() {
  return AppBuildConfig::active_gift + AppBuildConfig::activeTitle;
}

// Each "%1" becomes the reward and "%2" the number of days. Both are escaped, since the label
// treats the whole text as HTML and a "<" in a value would otherwise start a tag.
QString rulesHtml() {
  return QString(
             "每邀请一位小伙伴安装并登录OrvaneVelmora，双方都能获得奖励，邀请越多，奖励越多！<br><br>"
             "<font color=\"#F0A422\"><b>活动细则</b></font><br>"
             "1. 被邀请人首次安装并登录后，在“设置-好友邀请-我是被邀请来的”中输入邀请人的手机号，"
             "审核通过后双方各得%1；<br>"
             "2. 每有一位被邀请人通过审核，双方各得%1，上不封顶。<br><br>"
             "<font color=\"#F0A422\"><b>温馨提示</b></font><br>"
             "1. 被邀请人须是首次安装并登录；<br>"
             "2. 每位被邀请人只能被邀请一次；<br>"
             "3. 不能填写自己的手机号；<br>"
             "4. 奖励%2个工作日内打入您的Orvane账户；<br>"
             "5. 如有违规，将取消参与资格，不另行通知；<br>"
             "6. 最终解释权归OrvaneVelmora所有。")
      .arg(campaignReward().toHtmlEscaped(), AppBuildConfig::active_day.toHtmlEscaped());
}

}  // namespace

CampaignScreen::CampaignScreen(const QString& title, const QString& picture) : SettingsScreen(title) {
  const auto bitmapImage = addInset<BitmapImage>(Config::UPDATE_LINK() + picture);
  bitmapImage->setHeight(CAMPAIGN_PICTURE_HEIGHT);
  bitmapImage->setScaleMode(Picture::LETTERBOX);
  // If the picture can't be loaded, takes its parent out of the layout, so that the content below
  // moves up instead of leaving a gap 408 high. The parent exists here because addInset() has
  // already placed the picture.
  bitmapImage->addEventListener(Picture::FAILED,
                                [&holder = *bitmapImage->parent()](EventObject&) { holder.setIncludeInLayout(false); });
}

// The listener keeps its own copy of the event, since it runs long after this call has ended.
void CampaignScreen::addLink(const Style& style, const QString& caption, const Event<>& event) {
  addButton(style, caption, [event] { Framework::getInstance().broadcast(event); });
}

InviteFriendNewView::InviteFriendNewView() : CampaignScreen("好友邀请", "/mobile/static/invite/invite01.png") {
  const auto promise = addInset<Label>(views::InviteLabelStyle);
  // Reads the reward afresh at each call. While it is empty, a general sentence is shown in place
  // of one that would break off after "各得".
  const auto show = [promise] {
    promise->setText(campaignReward().isEmpty() ? "邀请小伙伴，双方都有奖励"
                                                : "邀请小伙伴，双方各得" + campaignReward());
  };
  show();
  // Covers the case in which the campaign's values arrive after the screen has opened.
  hear(SystemSettingEvent::CAMPAIGN_LOADED, [show](bool) { show(); });
  const auto moneyButton = column->add<MoneyButton>();
  // Serves both the state before the answer, with no sum, and the answer itself. It is passed to
  // ask() directly, which works because an amount converts to the optional.
  const auto showMoney = [moneyButton](std::optional<quint32> sum) { moneyButton->setText(figure(sum) + "元"); };
  showMoney({});
  moneyButton->addEventListener(TouchEvent::CLICK,
                                [](EventObject&) { Framework::getInstance().broadcast(SHOW_MONEY_LIST_VIEW); });
  addLink(views::InviteButtonStyle, "立即邀请", SHOW_INVITE_PHONE_VIEW);
  addLink(views::IsInvitedButtonStyle, "我是被邀请来的", SHOW_IS_INVITED_PHONE_VIEW);
  addLink(views::ruleButtonStyle, "活动规则", SHOW_INVITE_RULE_VIEW);
  // A failure is ignored on purpose of the display: the button keeps the text for a missing sum,
  // and the screen stays usable.
  ask(GET_MY_MONEY_DATA, {}, Cover::NONE, showMoney).orElse([](const Failure&) {});
}

ShareWaysView::ShareWaysView() : SettingsScreen("邀请小伙伴") {
  addInset<Label>(views::InviteLabelStyle, "选择一种方式，把邀请发给小伙伴");
  const auto ways = addSection();
  ways->setBackgroundColor(0xFFFFFF);
  ways->setPadding(0, SettingRow::MARGIN);
  for (const auto& inRow : WAY_ROWS) {
    const auto row = ways->add<HGroup>();
    row->setPercentWidth(100);
    // The listener keeps a reference to `way`. That stays valid after the constructor because it
    // refers to an element of WAY_ROWS, which lives as long as the program.
    for (const auto& way : inRow)
      row->add<ShareButton>(way.picture, way.caption)->addEventListener(TouchEvent::CLICK, [this, &way](EventObject&) {
        share(*way.request);
      });
  }
}

void ShareWaysView::share(const Request<>& way) {
  // Compares addresses, not contents, so callers must pass the SHARE_BY_FUZHI object itself and
  // not a copy. The result is worked out before the request is sent, and the callback then needs
  // no reference to `way`. Only copying shows a hint here, as the merchant must still paste the
  // text somewhere.
  ask(way, {}, Cover::NONE, [copies = &way == &SHARE_BY_FUZHI] {
    if (copies)
      TinyAlertView::instance().showHint(
          "邀请内容已复制！您可以登录任意聊天软件，点击粘贴，将邀请信息发送给您的小伙伴。",
          TinyAlertMode::STATE_SUCCESS, COPY_HINT_SECONDS);
  });
}

InviteByCodeView::InviteByCodeView() : CampaignScreen("当面邀请", "/mobile/static/invite/invite03.png") {
  // The number is put in when the screen is built, so one submitted later appears only on a newly
  // built screen.
  addInset<Label>(RULES,
                  "1. 请小伙伴下载并登录OrvaneVelmora；\n"
                  "2. 打开“设置-好友邀请-我是被邀请来的”；\n"
                  "3. 填写您的手机号" +
                      InviteFriendNewModel::myNumber() + "并提交。");
}

InviteRuleView::InviteRuleView() : SettingsScreen("活动规则") {
  setBackgroundColor(0xFFFFFF);
  const auto rules = addInset<Label>(RULES);
  rules->hasHtmlText = true;
  rules->setHtmlText(rulesHtml());
}

}  // namespace velmora

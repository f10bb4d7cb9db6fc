/*
 * Builds the two phone number forms and the screen that follows the second one. On a tap, a form
 * checks its numbers locally and sends a request only if they pass; success then broadcasts the
 * event that opens the next screen. Fields and button share one error label, which a failed check
 * fills and an edit clears.
 */
#include "settings/invite/PhoneViews.h"

#include "model/AppBuildConfig.h"
#include "settings/invite/InviteFriendEvent.h"
#include "settings/invite/InviteStyles.h"
#include "ui/alerts/Hints.h"

namespace velmora {
namespace {

using namespace InviteFriendEvent;

constexpr int SHORTEST_MOBILE = 11, LONGEST_MOBILE = 20;
constexpr double COMPLAINT_HEIGHT = 44;

// Looks for empty fields first, so that a missing number gets its own message, even if two fields
// are empty and thus equal. Then "138" fails with 3 of at least 11 characters, and two identical
// entries fail because each is counted twice. An empty result means no complaint.
QString complaintOf(const QStringList& numbers) {
  if (numbers.contains("")) return "请输入手机号";
  const auto isWrong = [&](const QString& one) { return one.size() < SHORTEST_MOBILE || numbers.count(one) > 1; };
  return std::ranges::any_of(numbers, isWrong) ? "您输入的手机号码有误" : "";
}

}  // namespace

std::shared_ptr<TextInput> PhoneFormScreen::addMobileField(VGroup& section, const QString& caption,
                                                           const QString& prompt) {
  const auto field = addNumberField(section, caption, prompt);
  // The hyphen is escaped because a bare one would denote a range of characters, as in "0-9".
  field->setRestrict("0-9+ \\-");
  field->setMaxChars(LONGEST_MOBILE);
  // Uses `msg`, which addSubmit() creates. A form must therefore call addSubmit() in its
  // constructor, before anybody can edit a field.
  field->addEventListener(EventObject::CHANGE, [this](EventObject&) { msg->setText({}); });
  return field;
}

void PhoneFormScreen::addSubmit(std::function<void()> submit) {
  msg = addInset<Label>(views::PhoneInputUndlerLabelStyle);
  msg->setHeight(COMPLAINT_HEIGHT);
  addButton(views::InviteButtonStyle, "提交", std::move(submit));
}

// The label's text doubles as the result, so an accepted form also loses its old error text.
bool PhoneFormScreen::accepts(const QStringList& numbers) {
  msg->setText(complaintOf(numbers));
  return msg->text().isEmpty();
}

InvitePhoneVew::InvitePhoneVew() : PhoneFormScreen("填写手机号", "/mobile/static/invite/invite02.png") {
  addInset<Label>(views::InviteLabelStyle, "小伙伴填写这个号码后，你们就能领到奖励");
  const auto phoneInput = addMobileField(*addSection(), "我的手机号", "请输入您的手机号");
  // Captures the field's pointer, so the text is read at the tap and not when the form is built.
  addSubmit([=, this] {
    if (!accepts({phoneInput->text()})) return;
    ask(SUBMIT_MY_NUMBER, phoneInput->text(), Cover::BUSY, [] {
      showSuccess("提交成功");
      Framework::getInstance().broadcast(SHOW_SHAREWAY_VIEW);
    }).orSay("手机网络不稳定哦，请稍后再试。");
  });
}

IsInvitedPhoneView::IsInvitedPhoneView() : PhoneFormScreen("我是被邀请来的", "/mobile/static/invite/invite03.png") {
  const auto section = addSection();
  const auto hisPhoneInput = addMobileField(*section, "邀请人手机号", "请输入邀请人的手机号");
  const auto myPhoneInput = addMobileField(*section, "我的手机号", "请输入您的手机号");
  addSubmit([=, this] {
    // Takes both texts once, so that the numbers checked are the ones sent.
    const InvitationNumbers numbers{hisPhoneInput->text(), myPhoneInput->text()};
    if (accepts({numbers.his, numbers.my}))
      ask(SUBMIT_ALL_NUMBER, numbers, Cover::BUSY,
          [] { Framework::getInstance().broadcast(SHOW_IS_INVITED_SUCCESS_VIEW); });
  });
}

IsINvitedSuccessView::IsINvitedSuccessView() : CampaignScreen("等待审核", "/mobile/static/invite/invite02.png") {
  addInset<Label>(views::IsInviteSuccessLabelStyle, "恭喜您，手机号码提交成功！\n" + AppBuildConfig::activeTitle +
                                                        "将会在审核通过后" + AppBuildConfig::active_day +
                                                        "个工作日内打入您的Orvane账户，请注意查收");
  addLink(views::InviteButtonStyle, "我也要邀请小伙伴", SHOW_INVITE_PHONE_VIEW);
}

}  // namespace velmora

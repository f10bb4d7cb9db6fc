/*
 * Takes a simulated phone to a merchant's screens along roads, which are lists of steps to tap or
 * type. The constructor of Traveller logs the merchant in, plants data that roads rely on, and
 * closes what lies over the first screen. walk() goes home and passes the steps to tapOn(), which
 * has action() turn a step into a function, calls it and lets the app come to rest. The last step
 * is left to the caller, who can take it when ready. Targets are looked up on the stage as it is
 * at that step, because a Sight is valid only until the app continues.
 */
#include "driver/Roads.h"

#include "driver/Sight.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/chat/SiteNotices.h"
#include "localserver/leads/Leads.h"
#include "model/Settings.h"
#include "platform/PlatformConstant.h"
#include "runtime/Clock.h"
#include "runtime/TextField.h"
#include "screens/GuidePicture.h"
#include "shell/main/MainInterface.h"
#include "sql/proxy/KeyValueProxy.h"
#include "sql/proxy/PublishProxy.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"
#include "zp/ZPEvents.h"

namespace velmora {
namespace {

// The title of the screen where a new recruiter chooses a kind of shop. No tap leads there: the app opens it
// automatically, and the driver opens it for a road that begins with this title.
constexpr char SHOPS[] = "快速招人";

// A step that ends in ".png" is compared with the end of a picture's path. Other steps match an
// exact text first, and otherwise a text that contains them, so a road may name just a part, such
// as "账号:".
Target targetOf(const QString& text) {
  return text.endsWith(".png") ? icon(text) : Target(text);
}

}  // namespace

// Steps must agree with what the app shows this merchant, including the data from Traveller's
// constructor: "两居室急租" is the title of the draft stored there. In " / 男 / ", the outer spaces
// belong to the step and not to the separator. The last entry takes a merchant from above again,
// with another phone type.
const std::vector<Journey> JOURNEYS = {
    {demo::BROKER,
     {
         "消息",
         "客户",
         "设置",
         "租房管理",
         "租房管理 > 双井富力城 两居室",
         "租房管理 > 双井富力城 两居室 > 智能推广",
         "租房管理 > 双井富力城 两居室 > 未置顶",
         "租房管理 > 双井富力城 两居室 > 未置顶 > 使用优惠劵",
         "租房管理 > 双井富力城 两居室 > 未置顶 > 置顶时长 > 30天 > 确认置顶",
         "租房管理 > 双井富力城 两居室 > 第3名",
         "二手房管理",
         "发布 > 合租",
         "发布 > 合租 > 新城国际",
         "发布 > 草稿箱",
         "发布 > 草稿箱 > 两居室急租",
         "常用工具 > 税费",
         "常用工具 > 税费 > 开始计算",
         "常用工具 > 房贷",
         "常用工具 > 房贷 > 贷款年限",
         "常用工具 > 房贷 > 请输入金额=100 > 开始计算",
         "抢房源",
         "抢房源 > 苹果社区",
         "抢房源 > 已抢房源",
         "小区签到",
         "小区签到 > 富力城",
         "小区签到 > 富力城 > 签到记录",
         "消息 > 小林找房(在线)",
         "消息 > 小林找房(在线) > more.png > 帖子",
         "消息 > 添加",
         "消息 > 系统消息",
         "消息 > 系统消息 > 苏婷",
         "消息 > 系统消息 > 访客足迹全新上线",
         "消息 > Velmora团队",
         "消息 > Velmora团队 > 功能介绍",
         "消息 > Velmora团队 > 功能介绍 > feature/footprint.png",
         "消息 > 访客足迹",
         "消息 > 智能推荐",
         "消息 > 智能推荐 > 小林找房",
         "消息 > 智能推荐 > 设置",
         "消息 > 智能推荐 > 设置 > 朝阳 国贸",
         "客户 > 客户名片 > 添加客户",
         "客户 > 客户名片 > 添加客户 > 添加跟进",
         "客户 > 客户名片 > 导入",
         "客户 > 通讯录 > 群发短信",
         "设置 > 好友邀请",
         "设置 > 好友邀请 > 活动规则",
         "设置 > 好友邀请 > 我的钱包",
         "设置 > 好友邀请 > 立即邀请",
         "设置 > 好友邀请 > 我是被邀请来的",
     }},
    {demo::RECRUITER,
     {
         "管理",
         "设置",
         "推荐求职者",
         "推荐求职者 >  / 男 / ",
         "管理 > 发布 > 厨师长",
         "管理 > 发布 > 发布其他职位",
         "管理 > 发布 > 发布其他职位 > 薪资水平：",
         "管理 > 发布 > 发布其他职位 > 职位类别：",
         "管理 > 发布 > 发布其他职位 > 福利保障：",
         "管理 > 职位管理",
         "管理 > 职位管理 > 厨师长 > 查看",
         "管理 > 职位管理 > 厨师长 > modify.png",
         "管理 > 职位管理 > 厨师长 > 应聘简历",
         "管理 > 发布 > 发布其他职位 > 工作地点：",
         "管理 > 发布 > 发布其他职位 > 工作地点： > 城市",
         "管理 > 发布 > 发布其他职位 > 工作地点： > 区域",
         "管理 > 简历管理",
         "管理 > 简历管理 > 陈小梅",
         "管理 > 简历搜索",
         "管理 > 简历搜索 > 北京",
         "管理 > 简历搜索 > 搜索",
         "管理 > 简历搜索 > 搜索 > 最近职位",
         "管理 > 定制优化",
         "管理 > 定制优化 > 陆家嘴店 服务员",
         "设置 > 账号:",
         "设置 > 账号: > 公司类型",
         "设置 > 账号: > 所属行业",
         "设置 > 账号: > 公司性质",
         "设置 > 账号: > 公司福利",
         "设置 > 账号: > 公司简介",
         "设置 > 身份选择",
         "设置 > 消息提醒",
         "设置 > 意见反馈",
         "设置 > 关于我们",
         "设置 > 快捷回复",
     }},
    {demo::DEALER,
     {
         "collectCarTabIconNorm.png",
         "车源管理",
         "车源管理 > 万元",
         "车源管理 > 万元 > 修改",
         "车源管理 > 精准推广 > 暂停中",
         "车源管理 > 精准推广 > 暂停中 > 暂停中",
         "车源管理 > 精准推广 > 暂停中 > 暂停中 > 修改",
         "车源管理 > 发布 > 二手车",
         "车源管理 > 发布 > 二手车 > 请选择车辆品牌",
         "急求急售",
         "急求急售 > 管理急求",
         "急求急售 > 管理急求 > 我的急售 > 发布急售信息",
         "collectCarTabIconNorm.png > 调过价",
         "collectCarTabIconNorm.png > 调过价 > 条更新记录",
         "collectCarTabIconNorm.png > 品牌",
     }},
    {demo::SHOP,
     {
         "管理",
         "设置",
         "我的预约",
         "我的预约 > 预约订单",
         "我的评价",
         "我的评价 > 阿姨提前十分钟",
         "我的评价 > 边角的地方",
         "管理 > [搬家]景田 > 查看",
     }},
    {demo::OTHER,
     {
         "消息",
         "客户",
         "desk/post.png",
         "desk/post.png > 发布 > 房产",
         "desk/post.png > 发布 > 房产 > 整租",
         "常用工具 > 发图助手",
     }},
    {demo::NEW_RECRUITER,
     {
         SHOPS,
         // The benchmark bench/screens.cpp reports that this screen needs more memory at each opening. That is no leak:
         // the screen draws a different number each time, and drawn texts are cached for a while.
         "快速招人 > 餐馆",
         "快速招人 > 餐馆 > 店铺名称=阿娘面馆 > 联系电话=021-58881234 > 我要招人",
     }},
    {demo::BROKER, {"客户"}, PlatformConstant::TYPE_IOS},
};

Traveller::Traveller(const Journey& journey, bool keepsCalls) : Driver({.keepsCalls = keepsCalls}) {
  const Merchant& merchant = journey.merchant;
  Settings::instance().deviceFolder = DEMO_DEVICE;
  Settings::instance().phone = journey.phone;
  // The base class has already started the app, so it must start again to run from the beginning
  // with the device folder and phone type set above.
  restart();
  startLogin(merchant);
  wait(3);
  PublishData draft;
  draft.msgId = "draft";
  draft.uid = QString::number(merchant.uid);
  draft.type = 8;
  draft.cateName = "整租";
  draft.cityId = 1;
  draft.title = "两居室急租";
  std::ignore = PublishProxy::getInstance().insertPublishData(draft);
  KeyValueProxy::getInstance().insertData("settingTalentselectionLayer", "1");
  server.get<localserver::SiteNotices>().send(merchant.uid);
  server.get<localserver::Leads>().welcome(merchant.uid);
  for (const quint64 customer : {demo::ZHANG_QING, demo::LIN})
    server.get<localserver::ChatServer>().customers.say(customer, merchant.uid, "在吗？");
  // Gives the notices and messages time to arrive, so that pop-ups and guides which they bring are
  // closed here and not in the middle of a road.
  wait(3);
  if (shows("收下了")) Driver::tap("收下了");
  clear();
}

ViewNavigator& Traveller::screens() {
  return ViewNavigator::instance();
}

// The result is the index after the last tap that changed the number of open views. Take five
// steps: if taps 0 and 1 each open a view, and 2 and 3 leave the number as it is, the result is 2,
// and steps 2 to 4 belong to the current screen. A road of one step taps nothing and gives 0.
qsizetype Traveller::walk(const QStringList& taps) {
  goHome();
  qsizetype door = 0;
  for (qsizetype i = 0; i + 1 < taps.size(); ++i) {
    const int depth = screens().numViews();
    tapOn(taps[i]);
    if (screens().numViews() != depth) door = i + 1;
  }
  return door;
}

void Traveller::goHome() {
  while (screens().numViews() > 1) {  // also closes forms, without their question
    screens().popView(MotionType::NONE);
    rest();
  }
  clear();
  showTab(0);
}

// Sets the tab directly, without a touch that something could block. MainInterface must already be
// among the open views, so this works only after the login.
void Traveller::showTab(int index) {
  screens().getViewByClass<MainInterface>()->tabs->setIndex(index);
  rest();
}

void Traveller::clear() {
  while (shows(a<GuidePicture>())) tap(a<GuidePicture>());
  if (PopUpManager::getInstance().numWindows() > 0) PopUpManager::getInstance().cleanPool();
}

// Tries words, a long number and a short one, since a field whose rules refuse one may accept
// another. Each text replaces the previous one, and the result is compared with the text that the
// field had at first. A field that gets no focus from the touch is skipped.
bool Traveller::typeInto(View& screen) {
  bool isTyped = false;
  for (const Sight::Thing& field : Sight(stage()).reached(a<TextField>())) {
    auto& input = static_cast<TextField&>(*field.element);
    if (!input.rules().editable) continue;
    const QString before = input.text();
    for (const char* text : {"好的", "13912345678", "12"}) {
      touch(field.middle());
      if (stage().focus() != &input) break;
      input.selectAll();
      input.insertText(text);
      rest();
      isTyped |= input.text() != before;
      if (!screen.leaveQuestion().isEmpty()) return true;
    }
  }
  return isTyped;
}

// Starts without focus and moves on until a field comes up again: with three fields, the fourth
// move returns to the first and ends the loop. Searching the whole list also ends a cycle that
// never returns to the first field. The shared pointers keep the fields alive for the caller.
std::vector<std::shared_ptr<TextField>> Traveller::fields() {
  std::vector<std::shared_ptr<TextField>> all;
  stage().setFocus(nullptr);
  while (TextField::moveFocus(stage(), true)) {
    const auto field = std::static_pointer_cast<TextField>(stage().focus()->shared_from_this());
    if (std::ranges::find(all, field) != all.end()) break;
    all.push_back(field);
  }
  stage().setFocus(nullptr);
  return all;
}

bool Traveller::isReached(const QString& text) {
  return !Sight(stage()).reached(targetOf(text)).empty();
}

// Tries the cheapest remedy first: waiting, then loading again, then scrolling. The final search
// is a new one because the target may have moved meanwhile, and front() needs it to be within
// reach by then.
QPointF Traveller::placeOf(const QString& text) {
  const Target target = targetOf(text);
  const auto find = [&] { return Sight(stage()).reached(target); };
  if (find().empty()) rest();
  if (find().empty() && shows("重试")) tap("重试");  // the list has failed to load
  if (find().empty()) scrollTo(target);
  rest();  // touching a scrolling list only stops the scrolling
  return find().front().middle();
}

std::function<void()> Traveller::action(const QString& text) {
  if (text == SHOPS) return [] { Framework::getInstance().broadcast(ZPEvent::SHOW_BATCH_SHOP_VIEW_EVENT); };
  // Splits at the first "=", so the value itself may contain more of them. The function holds a
  // copy of the text, as it may run after the caller's string is gone.
  if (text.contains('=')) return [=, this] { type(text.section('=', 0, 0), text.section('=', 1)); };
  // The place is found now, not when the function runs, so the function itself does nothing but
  // touch. The screen must not scroll in between.
  return [this, at = placeOf(text)] { touch(at); };
}

void Traveller::tapOn(const QString& text) {
  action(text)();
  rest();
  while (shows(a<GuidePicture>())) tap(a<GuidePicture>());
}

}  // namespace velmora

// What it takes to open a screen, for each merchant on his own phone:
//
//   bench_screens                    every merchant
//   bench_screens fangchan 20        one of them, with 20 openings in place of 100
//   bench_screens fangchan 20 客户   only the roads that hold this
//   bench_screens day                what stays in memory of a day's chats, tabs, messages and users
//
// The time is the processor's, from the touch to the first frame that shows the screen; what the server says later does
// not count. The heap is what is in use when the merchant is back where he came from.
//
// A new screen is one more road in the table: the texts (or pictures) that are tapped, from the first tab on. What is
// typed on the way reads "field=words".
#include <malloc.h>

#include <QtWidgets/QApplication>
#include <ctime>
#include <ranges>

#include "driver/Driver.h"
#include "driver/Sight.h"
#include "events/IMEvent.h"
#include "localserver/World.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/chat/SiteNotices.h"
#include "localserver/leads/Leads.h"
#include "localserver/web/WebServices.h"
#include "model/Friend.h"
#include "model/Settings.h"
#include "platform/PlatformConstant.h"
#include "runtime/Clock.h"
#include "screens/GuidePicture.h"
#include "shell/main/MainInterface.h"
#include "sql/proxy/PublishProxy.h"
#include "test_support/StandInWebEngine.h"
#include "ui/component/ViewNavigator.h"
#include "ui/core/PopUpManager.h"
#include "utils/ReportLog.h"
#include "zp/ZPEvents.h"

namespace velmora {
namespace {

struct Journey {
  Merchant merchant;
  QStringList roads;
  const char* phone = PlatformConstant::TYPE_ANDROID;
};

// The title of the kinds of shop. The app opens them by itself, and so does a road that begins with them.
constexpr char SHOPS[] = "快速招人";

const Journey JOURNEYS[] = {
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
         // It tells another number of job seekers each time, and the pictures of texts are kept for a while.
         "快速招人 > 餐馆",
         "快速招人 > 餐馆 > 店铺名称=阿娘面馆 > 联系电话=021-58881234 > 我要招人",
     }},
    {demo::BROKER, {"客户"}, PlatformConstant::TYPE_IOS},
};

constexpr int WARM_UP = 10, OPENINGS = 100, SLOWEST = 10;
constexpr double GROWING = 500;  // bytes an opening

double processorMs() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

template <class Work>
double processorMs(Work&& work) {
  const double start = processorMs();
  work();
  return processorMs() - start;
}

struct Opening {
  QString road, screen;
  double first = 0, later = 1e9, wholeFrame = 1e9;  // ms: the first time, and the least of the others
  double growth = 0;                                // bytes an opening
};

// Keeps no pages for tests.
struct WebEngineOfTheDay : StandInWebEngine {
  void loadText(const QString& html) override {
    loaded.clear();
    StandInWebEngine::loadText(html);
  }
};

class Visitor : public Driver {
 public:
  explicit Visitor(const Journey& journey) : Driver({.keepsCalls = false}) {
    const Merchant& merchant = journey.merchant;
    Settings::instance().deviceFolder = DEMO_DEVICE;
    Settings::instance().phone = journey.phone;
    restart();
    WebPage::makeEngine = [] { return std::make_unique<WebEngineOfTheDay>(); };
    // At night no job seeker is invited.
    Clock::instance().stepByHand(QDateTime(QDate::currentDate(), QTime(12, 0)).toMSecsSinceEpoch());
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
    server.get<localserver::SiteNotices>().send(merchant.uid);
    server.get<localserver::Leads>().welcome(merchant.uid);
    for (const quint64 customer : {demo::ZHANG_QING, demo::LIN})
      server.get<localserver::ChatServer>().customers.say(customer, merchant.uid, "在吗？");
    wait(3);
    if (shows("收下了")) Driver::tap("收下了");
    clear();
  }

  Opening visit(const QString& road, int openings) {
    Opening opening{road};
    const QStringList taps = road.split(" > ");
    const qsizetype door = walk(taps);
    const int depth = screens().numViews();
    double heap = 0;  // once the screen below is complete, too
    for (int i = 0; i <= openings; ++i) {
      if (i == 1) heap = heapInUse();
      if (screens().numViews() < depth) walk(taps);  // the new screen closed the one below it, too
      // What folds out may still be open.
      for (qsizetype tap = door; i > 0 && tap + 1 < taps.size() && (tap == 0 || !isReached(taps.last())); ++tap)
        tapOn(taps[tap]);
      const double time = open(taps.last());
      rest();
      if (i == 0) opening.first = time;
      if (i > 0) opening.later = std::min(opening.later, time);
      clear();
      opening.wholeFrame = std::min(opening.wholeFrame, processorMs([this] { paint(window_.rect()); }));
      opening.screen = screen();
      if (screens().numViews() > depth) back();
      clear();
      while (screens().numViews() > depth) {  // the form asked whether to keep what it holds
        screens().popView();
        rest();
      }
      if (screens().numViews() == 1 && door == 0) showTab(0);
    }
    opening.growth = (heapInUse() - heap) / openings;
    return opening;
  }

  void lookAtChat(quint64 customer) {
    const auto partner = std::make_shared<Friend>();
    partner->uid = QString::number(customer);
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, partner);
    rest();
    screens().popToFirstView();
    rest();
  }
  void showTab(int index) {
    screens().getViewByClass<MainInterface>()->tabs->setIndex(index);
    rest();
  }

  // Without the usage reports that wait, and what the driver and the server keep for tests.
  double heapInUse() {
    ReportLog::resetForTest();
    log.lines = {};
    opened = {};
    server.get<localserver::WebServices>().reports = {};
    const struct mallinfo2 heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd);
  }

 private:
  static ViewNavigator& screens() { return ViewNavigator::instance(); }
  static Element& newest() {
    const auto views = screens().childAt(0);
    return *views->childAt(views->numChildren() - 1);
  }

  // To where the last tap opens the new screen. Gives the first tap on the screen that is reached.
  qsizetype walk(const QStringList& taps) {
    goHome();
    qsizetype door = 0;
    for (qsizetype i = 0; i + 1 < taps.size(); ++i) {
      const int depth = screens().numViews();
      tapOn(taps[i]);
      if (screens().numViews() != depth) door = i + 1;
    }
    return door;
  }
  void goHome() {
    screens().popToFirstView();
    rest();
    clear();
    showTab(0);
  }
  // Takes away what explains a screen or asks something over it.
  void clear() {
    while (shows(a<GuidePicture>())) Driver::tap(a<GuidePicture>());
    if (PopUpManager::getInstance().numWindows() > 0) PopUpManager::getInstance().cleanPool();
  }
  static Target targetOf(const QString& text) { return text.endsWith(".png") ? icon(text) : Target(text); }
  bool isReached(const QString& text) { return !Sight(stage()).reached(targetOf(text)).empty(); }
  QPointF reach(const QString& text) {
    const Target target = targetOf(text);
    const auto find = [&] { return Sight(stage()).reached(target); };
    if (find().empty()) rest();
    if (find().empty()) scrollTo(target);
    rest();  // a touch on a list that moves only stops it
    return find().front().middle();
  }
  // What there is to do, once its target is in sight.
  std::function<void()> deed(const QString& text) {
    if (text == SHOPS) return [] { Framework::getInstance().broadcast(ZPEvent::SHOW_BATCH_SHOP_VIEW_EVENT); };
    if (text.contains('=')) return [=, this] { type(text.section('=', 0, 0), text.section('=', 1)); };
    return [this, at = reach(text)] { touch(at); };
  }
  void tapOn(const QString& text) {
    deed(text)();
    rest();
    while (shows(a<GuidePicture>())) Driver::tap(a<GuidePicture>());
  }

  double open(const QString& text) {
    constexpr int PATIENCE_IN_FRAMES = 60;
    const std::function<void()> begin = deed(text);
    const Element* const former = &newest();
    bool painted = false;
    std::ignore = stage().takeChanges();
    stage().setOnPaint([&] {
      painted = true;
      paint(stage().takeChanges());
    });
    double time = processorMs(begin), untilPainted = 0;
    for (int frame = 0; frame < PATIENCE_IN_FRAMES; ++frame) {
      time += processorMs([] { Clock::instance().advance(Clock::FRAME_MS); });
      if (painted && untilPainted == 0) untilPainted = time;
      if (&newest() != former) {
        if (QRectF(newest().toStage({0, 0}), QSizeF(newest().width(), newest().height()))
                .intersects({0, 0, stage().width(), stage().height()}))
          break;
      } else if (const double answers = processorMs([this] { settle(); }); &newest() != former) {
        time += answers;  // it comes with the server's word
      }
    }
    stage().setOnPaint({});
    return &newest() == former ? untilPainted : time;  // a tab is there at once
  }

  void paint(const QRegion& parts) {
    QPainter painter(&window_);
    for (const QRect& part : parts) stage().paintPixels(painter, part);
  }

  QImage window_ = picture();
};

// Every screen a few times, which fills the caches and gives the times, and then all of them again and again.
std::vector<Opening> measure(const Journey& journey, int openings, const QString& part) {
  const QStringList roads = journey.roads.filter(part);
  if (roads.isEmpty()) return {};
  Visitor visitor(journey);
  std::vector<Opening> all;
  for (const QString& road : roads) all.push_back(visitor.visit(road, WARM_UP));
  const double before = visitor.heapInUse();
  for (Opening& one : all) one.growth = visitor.visit(one.road, openings).growth;
  const double after = visitor.heapInUse();

  std::printf("\n%s: %d screens, %.1f MB of heap after the warm-up, %.1f MB after %d openings of each\n",
              journey.merchant.account, int(all.size()), before / 1e6, after / 1e6, openings);
  std::ranges::sort(all, std::greater(), &Opening::growth);
  for (const Opening& one : all)
    if (one.growth > GROWING)
      std::printf("  grows by %.0f bytes an opening: %s (%s)\n", one.growth, qUtf8Printable(one.road),
                  qUtf8Printable(one.screen));
  std::fflush(stdout);
  return all;
}

// What grows with the day rather than with the screens.
void measureDay() {
  Visitor visitor({demo::BROKER, {}});
  const auto tell = [&](const char* deed, int times, const std::function<void(int)>& work) {
    constexpr int FIRST = 20;  // they fill the caches
    for (int i = 0; i < FIRST; ++i) work(i);
    const double heap = visitor.heapInUse();
    for (int i = 0; i < times; ++i) work(i);
    std::printf("%6.0f bytes: %s\n", (visitor.heapInUse() - heap) / times, deed);
    std::fflush(stdout);
  };
  std::printf("\nWhat stays in memory of each of these:\n");
  tell("look at ten chats", 100, [&](int) {
    for (quint64 customer = demo::LIN; customer <= demo::ZHOU_YUXIN; ++customer) visitor.lookAtChat(customer);
  });
  tell("change of the tab", 400, [&](int i) { visitor.showTab(i % 4); });
  tell("message that comes in", 500, [&](int i) {
    visitor.server.get<localserver::ChatServer>().customers.flood(demo::BROKER.uid, 1);
    if (i % 100 == 99) visitor.wait(3);
  });
  tell("change of users, there and back", 10, [&](int) {
    for (const Merchant& merchant : {demo::OTHER, demo::BROKER}) visitor.logIn(merchant);
  });
}

}  // namespace
}  // namespace velmora

int main(int argc, char** argv) {
  using namespace velmora;
  qputenv("QT_QPA_PLATFORM", "offscreen");
  // The heap keeps its pages: what the system takes to hand out new ones differs too much from machine to machine.
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  mallopt(M_TRIM_THRESHOLD, 1 << 30);
  QApplication app(argc, argv);
  const QString merchant = app.arguments().value(1), part = app.arguments().value(3);
  const int openings = app.arguments().value(2, QString::number(OPENINGS)).toInt();
  if (merchant == "day") return measureDay(), 0;
  std::vector<Opening> all;
  for (const Journey& journey : JOURNEYS)
    if (merchant.isEmpty() || merchant == journey.merchant.account)
      for (const Opening& one : measure(journey, openings, part)) all.push_back(one);

  std::ranges::sort(all, std::greater(), &Opening::later);
  std::printf("\nThe slowest:\n    ms  whole frames  the first time\n");
  for (const Opening& one : all | std::views::take(SLOWEST))
    std::printf("%6.1f  %12.1f  %11.1f ms  %s (%s)\n", one.later, one.later / one.wholeFrame, one.first,
                qUtf8Printable(one.road), qUtf8Printable(one.screen));
}

// Measures frames in the whole app, in a real window of 720 x 1280 pixels and with the usual logging. Needs a display,
// such as `xvfb-run -s "-screen 0 1440x2560x24"`. Read the column "CPU": it has the processor time of the app's thread.
//
// To measure another screen's list, add a line like that of messageTab at the end.
#include <benchmark/benchmark.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <QtCore/QTemporaryDir>
#include <ctime>

#include "TurnUntil.h"
#include "app/velmora_for_android.h"
#include "businesspay/coupons/Coupons.h"
#include "car/posts/CarListEvent.h"
#include "car/sourcing/list/CollectCarView.h"
#include "chat/ChatEvents.h"
#include "contacts/ContactEvents.h"
#include "crm/store/CustomersProxy.h"
#include "crm/tab/CRMCustomerListView.h"
#include "crm/tab/CRMPhonePages.h"
#include "crm/tab/MyClientView.h"
#include "events/CarWorkbenchEvent.h"
#include "events/ChatListEvent.h"
#include "events/MainScreenEvents.h"
#include "events/NotificationEvents.h"
#include "events/PostingEvents.h"
#include "house/ListingEvents.h"
#include "house/checkin/CheckIn.h"
#include "house/owners/Owners.h"
#include "localserver/Demo.h"
#include "localserver/World.h"
#include "localserver/car/CarStock.h"
#include "localserver/chat/ChatServer.h"
#include "localserver/leads/Leads.h"
#include "localserver/pay/Till.h"
#include "localserver/shop/Appointments.h"
#include "localserver/shop/ShopComments.h"
#include "localserver/zp/Jobs.h"
#include "model/Chat.h"
#include "model/RepliesAndGuides.h"
#include "model/Settings.h"
#include "model/UnReadNews.h"
#include "model/VipUserInfo.h"
#include "mvc/Framework.h"
#include "platform/desktop/DeviceFiles.h"
#include "runtime/Assets.h"
#include "runtime/BusyIndicator.h"
#include "runtime/Frames.h"
#include "runtime/ListBase.h"
#include "runtime/Window.h"
#include "settings/invite/InviteFriendEvent.h"
#include "shell/session/LoginManager.h"
#include "shenghuo/posts/ManagermentView.h"
#include "sql/proxy/KeyValueProxy.h"
#include "sql/proxy/MarkProxy.h"
#include "sql/proxy/ZPMessagesProxy.h"
#include "zp/ZPEvents.h"
#include "zp/company/Company.h"
#include "zp/search/ZPResumeSearchResultView.h"
#include "zp/stream/ZPMessageView.h"
#include "zp/talent/Talents.h"

namespace velmora {
namespace {

namespace demo = localserver::demo;

constexpr quint64 BROKER = demo::BROKER, CUSTOMER = demo::LIN, OTHER_CUSTOMER = demo::WANG;
constexpr int FLOOD = 10'000, CONTACTS = 5000;

thread_local int flushes = 0;

void letRun(int milliseconds) {
  QEventLoop loop;
  QTimer::singleShot(milliseconds, &loop, &QEventLoop::quit);
  loop.exec();
}

double processorMs() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

// The local server, in a thread of its own, so that its work is not measured as the app's.
class Server {
 public:
  Server() {
    door_.moveToThread(&thread_);
    thread_.start();
    QMetaObject::invokeMethod(
        &door_,
        [this] {
          world_ = new localserver::World({.keepsCalls = false});
          if (!world_->listen()) std::abort();
          address = world_->webAddress();
        },
        Qt::BlockingQueuedConnection);
  }
  void let(const std::function<void(localserver::Customers&)>& action) {
    QMetaObject::invokeMethod(&door_, [=, this] { action(world_->get<localserver::ChatServer>().customers); });
  }
  void giveCoupons() {
    QMetaObject::invokeMethod(&door_, [this] {
      const localserver::Person& broker = *world_->get<localserver::People>().find(BROKER);
      for (int i = 0; i < 100; ++i) world_->get<localserver::Till>().give(broker, localserver::Till::SMART, 500);
    });
  }
  // Makes the broker a recruiter, who gets applications. Copies the jobs of the demo's recruiter.
  void makeRecruiter() {
    QMetaObject::invokeMethod(&door_, [this] {
      auto& people = world_->get<localserver::People>();
      auto& jobs = world_->get<localserver::Jobs>();
      people.find(BROKER)->recruiter["isvip"] = 1;
      jobs.of(*people.find(BROKER)) = jobs.of(*people.findAccount("zhaopin"));
    });
  }
  void giveCars() {
    QMetaObject::invokeMethod(&door_, [this] {
      auto& stock = world_->get<localserver::CarStock>();
      auto& people = world_->get<localserver::People>();
      for (const localserver::Post& post : people.findAccount("ershouche")->posts)
        stock.add(*people.find(BROKER), stock.carOf(post));
    });
  }
  void stockShop() {
    QMetaObject::invokeMethod(
        &door_,
        [this] {
          world_->get<localserver::Appointments>().stock(BROKER);
          world_->get<localserver::ShopComments>().stock(BROKER);
        },
        Qt::BlockingQueuedConnection);
  }
  void giveShopPosts() {
    QMetaObject::invokeMethod(
        &door_,
        [this] {
          auto& people = world_->get<localserver::People>();
          people.find(BROKER)->posts += people.findAccount("shenghuo")->posts;
          // Remove the merchant's jobs: if there are open ones, the server returns them in place of the posts.
          world_->get<localserver::Jobs>().of(*people.find(BROKER)).clear();
        },
        Qt::BlockingQueuedConnection);
  }
  void bringVisitors() {
    QMetaObject::invokeMethod(&door_, [this] {
      for (int i = 0; i < 20; ++i) world_->get<localserver::Leads>().visit(CUSTOMER + quint64(i), BROKER, i);
    });
  }

  QString address;

 private:
  QThread thread_;
  QObject door_;
  localserver::World* world_ = nullptr;
};

struct CountingWindow : Window {
  using Window::Window;
  void paintEvent(QPaintEvent* event) override {
    const double start = processorMs();
    Window::paintEvent(event);
    paintingMs += processorMs() - start;
    ++frames;
  }
  int frames = 0;
  double paintingMs = 0;
};

// The running app: the broker is logged in and has received a message from each of 20 customers.
struct App {
  static App& instance() {
    static App& only = *new App;
    return only;
  }
  App() {
    Settings& settings = Settings::instance();
    settings.dataFolder = folder.path();
    settings.appServer = settings.webServer = settings.pictureServer = server.address;
    window.show();
    app.start();
    Framework& beans = Framework::getInstance();
    beans.bean<SQLManager>("sqlManager")->initSQL();
    const auto login = std::make_shared<UserLoginPanelData>();
    login->account = "fangchan";
    login->password = "velmora123";
    login->industryId = BaseIdentityChooseType::HOUSE;
    beans.bean<LoginManager>("loginManager")->startLogin(login);
    letRun(5000);
    server.let([](auto& customers) {
      for (quint64 uid = CUSTOMER; uid < CUSTOMER + 20; ++uid)
        customers.say(uid, BROKER, "您好，这套房子还在吗？周末想看看");
    });
    letRun(2000);
  }
  // Measures whole frames, from a change until the window is painted. The counter painting_us is the time for the
  // painting alone.
  void measure(benchmark::State& state, const std::function<void()>& change) {
    window.paintingMs = 0;
    for (auto _ : state) {
      change();
      turnUntil("A frame", [this, before = window.frames] { return window.frames > before; });
    }
    state.counters["painting_us"] = {window.paintingMs * 1000, benchmark::Counter::kAvgIterations};
  }

  QTemporaryDir folder;
  Server server;
  velmora_for_android app;
  CountingWindow window{app.stage()};
};

// Returns the visible list that was added last; null if there is none.
ListBase* listIn(Element& element) {
  if (!element.visible()) return nullptr;
  if (auto* const list = dynamic_cast<ListBase*>(&element)) return list;
  for (int i = element.numChildren() - 1; i >= 0; --i)
    if (ListBase* const list = listIn(*element.childAt(i))) return list;
  return nullptr;
}

void showMessageTab() {
  Framework::getInstance().broadcast(IMEvent::SET_MAININTERFACE_TAB_INDEX, QString("message"));
}

void showListings() {
  Framework& beans = Framework::getInstance();
  // Store the guide's flag, so that the guide does not cover the list. The value does not matter.
  MarkProxy::getInstance().updataMark(ProductManager::HOUSECAR_LIST, true);
  beans.broadcast(IMEvent::SHOW_POST_ZFVIPHOUSE_LIST_VIEW,
                  beans.bean<VipUserInfo>("vipUserInfo")->userServerPostInfo.at(0), 0);
}

void showVisitors() {
  App::instance().server.bringVisitors();
  letRun(1500);
  Framework::getInstance().broadcast(ChatListEvent::SHOW_FANGKEZUJI_LIST_VIEW);
}

void showOwnersListings() {
  // Store the guide's flag, so that the guide does not cover the list. The value does not matter.
  MarkProxy::getInstance().updataMark("qfy_guide_flag_2", false);
  Framework::getInstance().broadcast(HouseEvent::SHOW_QFY_HOUSE_LIST_VIEW);
}

void showResumeInbox() {
  App::instance().server.makeRecruiter();
  Framework::getInstance().broadcast(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT);
}

void showJobList() {
  App::instance().server.makeRecruiter();
  Framework::getInstance().broadcast(ZPEvent::SHOW_JOB_LIST_VIEW);
}

void showUrgentBoard() {
  Framework::getInstance().broadcast(IMEvent::SHOW_CAR_QUICK_BUSINESS_LIST);
}

void showCarsToBuy() {
  Settings::instance().pictureSite = App::instance().server.address;
  // Store the guide's flag, so that the guide does not cover the list. The value does not matter.
  MarkProxy::getInstance().updataMark("collectcar_view_guide", false);
  ViewNavigator::instance().pushView(std::make_shared<CollectCarView>());
}

void showFoundResumes() {
  const auto screen = std::make_shared<Screen>();
  screen->setControllerId("zpResumeSearchController");
  const auto hits = screen->body->add<ZPResumeSearchResultView>();
  hits->setPercentWidth(100);
  hits->setPercentHeight(100);
  hits->search({});
  ViewNavigator::instance().pushView(screen);
}

void showTalents() {
  // Store the guide's flag, so that the guide does not cover the list. The value does not matter.
  KeyValueProxy::getInstance().insertData("settingTalentselectionLayer", "1");
  Framework::getInstance().broadcast(ZPEvent::SHOW_TALENTSELECTION_LIST_VIEW);
}

void showCompanyTrades() {
  Framework::getInstance().broadcast(ZPEvent::SHOW_CLIENT_OPTION_TRADE_VIEW, QStringList(), OnCompanyTrades());
}

void showOwnPosts() {
  Framework::getInstance().broadcast(IMEvent::SHOW_POST_LIST_VIEW, std::shared_ptr<VipBrokerData>());
}

void showCars() {
  App::instance().server.giveCars();
  Framework::getInstance().broadcast(CarListEvent::SHOW_MY_LIST_VIEW_EVENT);
}

void showCheckIns() {
  Framework::getInstance().broadcast(HouseEvent::SHOW_REGISTRATION_HISTORY_EVENT);
}

// Shows a shop's appointments. The first tab of a shop has rows of the same kind, so it is not measured separately.
void showAppointments() {
  App::instance().server.stockShop();
  Framework::getInstance().broadcast(IMEvent::MIPUSH_CLICK, QString("mipush"), QString("sh_newappointment"));
}

void showComments() {
  App::instance().server.stockShop();
  Framework::getInstance().broadcast(IMEvent::SHOW_COMMOM_TYPE, int(SkipSubType::SH_COMMENT_MSG));
}

// Shows a shop's posts as a screen of their own: only shops have a tab for them, and this merchant is a broker.
void showShopPosts() {
  App::instance().server.giveShopPosts();
  ViewNavigator::instance().pushView(std::make_shared<ManagermentView>());
  letRun(1000);
  Framework::getInstance().broadcast(IMEvent::SHOW_SH_MANAGER_TAB);
}

void showRewards() {
  Framework::getInstance().broadcast(InviteFriendEvent::SHOW_MONEY_LIST_VIEW);
}

void showSystemMessages() {
  App::instance().server.let([](auto& customers) {
    for (quint64 uid = CUSTOMER; uid < CUSTOMER + 30; ++uid)
      customers.say(uid, BROKER, QJsonObject{{"befriend", "您好"}});
  });
  letRun(2000);
  Framework::getInstance().broadcast(IMEvent::SHOW_SYSTEM_MESSAGE_TAB);
}

void showPostPicker() {
  Framework::getInstance().broadcast(ChatEvent::SHOW_CHAT_POST_LIST_VIEW);
}

// Shows a page of the customer tab as a screen of its own, because the tab has some pages only on some kinds of phone.
template <class Page>
Page& showCustomerPage() {
  const auto screen = std::make_shared<Screen>();
  screen->setControllerId(MyClientView::CONTROLLER);
  const auto page = screen->body->add<Page>();
  ViewNavigator::instance().pushView(screen);
  page->dataInitHandler();
  return *page;
}

CRMContactVO madeUpContact(int index) {
  const QString surnames = "王李张刘陈杨黄赵吴周徐孙马朱胡郭何林高罗", given = "伟芳娜敏静丽强磊军洋勇艳杰娟涛明超";
  const auto pick = [](const QString& from, int at) { return from[at % from.size()]; };
  return {QString(pick(surnames, index)) + pick(given, index) + pick(given, index / 20),
          QString::number(13800000000 + index)};
}

void showCustomers() {
  std::vector<CRMCustomerCardVO> cards;
  for (int i = 0; i < 100; ++i)
    cards.emplace_back(CRMCustomerFromType::ManualAdd, madeUpContact(i).name, madeUpContact(i).tel);
  if (!CustomersProxy::getInstance().insterCustomersData(cards)) std::abort();
  showCustomerPage<CRMCustomerListView>();
}

// Shows the recruiter's message tab as a screen of its own, with stored cards.
void showRecruitersStream() {
  for (int i = 0; i < 40; ++i) {
    ZPResumeVo card;
    card.resumeID = card.sortDate = Clock::instance().now() - i;
    card.type = 1 + i % 4;
    card.name = madeUpContact(i).name;
    card.district = "浦东";
    card.applyJob = "服务员";
    ZPMessagesProxy::getInstance().insertData(card);
  }
  const auto screen = std::make_shared<Screen>();
  const auto stream = screen->add<ZPMessageView>();
  stream->setPercentWidth(100);
  stream->setPercentHeight(100);
  ViewNavigator::instance().pushView(screen);
  letRun(1500);
  ViewNavigator::instance().popView();  // closes "快速招人", which the app opens for new recruiters
}

// Counts the flushes to the disk while the message tab is first shown: all, and those made while preparing a frame.
void firstMessageTab(benchmark::State& state) {
  App& app = App::instance();
  const int before = flushes;
  int atBeat = flushes, inFrames = 0;
  const Subscription begin = Frames::each([&] { atBeat = flushes; });
  const Subscription end = app.app.stage()->onFrame([&] { inFrames += flushes - atBeat; });
  for (auto _ : state) {
    showMessageTab();
    letRun(1500);
  }
  state.counters["flushes_in_frames"] = inFrames;
  state.counters["flushes"] = flushes - before;
}

// Measures the frames while a list scrolls down to its end and up again. `open` shows the screen with the list.
void scrolling(benchmark::State& state, void (*open)()) {
  constexpr double STEP = 14;
  App& app = App::instance();
  open();
  letRun(1500);
  ListBase& list = *listIn(*app.app.stage());
  const int steps = int((list.contentHeight() - list.height()) / STEP);
  if (steps < 1) return state.SkipWithError("the list is too short to scroll");
  int frame = 0;
  app.measure(state, [&] {
    const int at = ++frame % (2 * steps);
    list.scrollTo(STEP * std::min(at, 2 * steps - at));
  });
}

void showCoupons() {
  App::instance().server.giveCoupons();
  const ReqCouponInfoVO purpose{demo::TWO_ROOMS_TO_LET, ReqCouponInfoVO::ADSOURCE_ZN, ReqCouponInfoVO::COUPONTYPE_ZN};
  Framework::getInstance().broadcast(BusinessPayEvent::SHOW_COUPON, purpose, CouponChoice());
}

void wholeFrame(benchmark::State& state) {
  App& app = App::instance();
  app.measure(state, [&] { app.window.update(); });
}

// Measures the frames of a spinner. With `whole`, each frame repaints the whole window. Compare the results with and
// without `whole`, but not with other benchmarks: the processor is slower after the pauses between a spinner's frames.
void spinner(benchmark::State& state, bool whole) {
  App& app = App::instance();
  const auto wheel = app.app.stage()->add<BusyIndicator>();
  wheel->move(330, 600);
  letRun(1500);
  const Subscription frames = app.app.stage()->onFrame([&] {
    if (whole) app.window.update();
  });
  app.measure(state, [] {});
  wheel->removeFromParent();
}

// Counts the frames that are painted when another customer writes while a chat is open. Nothing visible changes then.
void unseenMessage(benchmark::State& state) {
  App& app = App::instance();
  Framework& beans = Framework::getInstance();
  beans.broadcast(IMEvent::SHOW_CHAT_VIEW,
                  beans.bean<UserInfoManager>("userInfoManager")->getFriend(QString::number(CUSTOMER)));
  letRun(3000);
  const int before = app.window.frames;
  for (auto _ : state) {
    app.server.let([](auto& customers) { customers.say(OTHER_CUSTOMER, BROKER, "在吗？"); });
    letRun(1500);
  }
  state.counters["frames"] = {double(app.window.frames - before), benchmark::Counter::kAvgIterations};
  ViewNavigator::instance().popView();
  letRun(1500);
}

// Measures the app's frames as long as the object exists. gap_ms is the longest time between two frames, work_ms the
// most processor time between two frames.
class Gaps {
 public:
  explicit Gaps(benchmark::State& state) : state_(state) { clock_.start(); }
  ~Gaps() {
    state_.counters["gap_ms"] = longest_;
    state_.counters["work_ms"] = longestWork_;
  }

 private:
  benchmark::State& state_;
  QElapsedTimer clock_;
  double longest_ = 0, longestWork_ = 0, last_ = processorMs();
  const Subscription beats_ = Frames::each([this] {
    longest_ = std::max(longest_, double(clock_.restart()));
    longestWork_ = std::max(longestWork_, processorMs() - last_);
    last_ = processorMs();
  });
};

// Measures the gaps between frames while many messages arrive.
void flood(benchmark::State& state) {
  App& app = App::instance();
  const auto& unread = UnReadNews::getInstance().msgNewsNum;
  const Gaps gaps(state);
  for (auto _ : state) {
    const int expected = unread + FLOOD;
    app.server.let([](auto& customers) { customers.flood(BROKER, FLOOD); });
    turnUntil("The flood of messages", [&] { return unread >= expected; });
  }
}

// Measures the gaps between frames while a large address book is opened and searched.
void addressBook(benchmark::State& state) {
  App& app = App::instance();
  QJsonArray contacts;
  for (int i = 0; i < CONTACTS; ++i)
    contacts += QJsonObject{{"name", madeUpContact(i).name}, {"number", madeUpContact(i).tel}};
  QDir().mkpath(DeviceFiles::path({}));
  if (QFile file(DeviceFiles::path("contacts.json")); file.open(QIODevice::WriteOnly))
    file.write(QJsonDocument(contacts).toJson());
  const Gaps gaps(state);
  for (auto _ : state) {
    CRMContactView& page = showCustomerPage<CRMContactView>();
    letRun(2000);
    if (listIn(*app.app.stage())->items()->count() != CONTACTS)
      return state.SkipWithError("the contacts have not come");
    for (const char* text : {"王", "王伟", "伟", ""}) {
      page.search(text);
      letRun(200);
    }
  }
}

BENCHMARK(firstMessageTab)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(scrolling, messageTab, showMessageTab)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK(wholeFrame)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(spinner, inParts, false)->Iterations(50)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(spinner, whole, true)->Iterations(50)->Unit(benchmark::kMicrosecond);
BENCHMARK(unseenMessage)->Iterations(3)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(scrolling, listings, showListings)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, cars, showCars)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, ownPosts, showOwnPosts)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, ownersListings, showOwnersListings)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, carsToBuy, showCarsToBuy)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, urgentBoard, showUrgentBoard)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK(flood)->Iterations(1)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(scrolling, checkIns, showCheckIns)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, rewards, showRewards)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, appointments, showAppointments)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, comments, showComments)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, systemMessages, showSystemMessages)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, postPicker, showPostPicker)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, coupons, showCoupons)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, visitors, showVisitors)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, resumeInbox, showResumeInbox)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, jobList, showJobList)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, companyTrades, showCompanyTrades)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, foundResumes, showFoundResumes)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, talents, showTalents)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, customers, showCustomers)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, recruitersStream, showRecruitersStream)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(scrolling, shopPosts, showShopPosts)->Iterations(300)->Unit(benchmark::kMicrosecond);
BENCHMARK(addressBook)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace velmora

// Replaces the functions of the C library, in order to count how often the databases flush to the disk.
extern "C" int fdatasync(int file) {
  ++velmora::flushes;
  return int(syscall(SYS_fdatasync, file));
}

extern "C" int fsync(int file) {
  ++velmora::flushes;
  return int(syscall(SYS_fsync, file));
}

int main(int argc, char** argv) {
  QApplication app(argc, argv);
  velmora::Assets::setRoot(QDir(app.applicationDirPath()).filePath("../assets"));
  benchmark::Initialize(&argc, argv);
  benchmark::RunSpecifiedBenchmarks();
  std::fflush(stdout);
  std::_Exit(0);  // skips the destructors, since the app is still running
}

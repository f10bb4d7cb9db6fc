/*
 * Drives the widgets on a stage as a user would: a test adds an element, lets it settle, taps or
 * presses a key, and compares sizes, texts and recorded callbacks. Layout needs a few frames()
 * before positions can be used, while animations and time limits move on with seconds() or the
 * Clock, so each check depends on the step before it. Pop-ups, the alert view, the device, the
 * native bridge and the bean framework are shared instances that outlive a test, which is why
 * tests reset or replace them.
 */
#include "UiTest.h"
#include "platform/DeviceHint.h"
#include "platform/NativeBridge.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"
#include "ui/alerts/TinyAlertView.h"
#include "ui/imcomponents/HandleView.h"
#include "ui/styles/LabelStyles.h"
#include "ui/styles/views/ButtonStyles.h"
#include "ui/widgets/AlreadySendHint.h"
#include "ui/widgets/BackAbleHeaderBar.h"
#include "ui/widgets/BatchOperateGroup.h"
#include "ui/widgets/IMMessageDigital_Big.h"
#include "ui/widgets/MenuExitSheet.h"
#include "ui/widgets/NetStateTip.h"
#include "ui/widgets/OptionalButtonsComponent.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

class Widgets : public UiTest {
 protected:
  // The pop-up pool is a singleton, so windows that one test leaves there would still be counted
  // by numWindows() in the next.
  ~Widgets() override { PopUpManager::getInstance().cleanPool(); }
  // Hits the centre of the element, converted to stage coordinates. The element must already be on
  // a stage and laid out, or its size and position mean nothing yet.
  static void tap(const Element& element) {
    element.stage()->tap(element.toStage({element.width() / 2, element.height() / 2}));
  }
};

}  // namespace

TEST_F(Widgets, TheHeaderBarGoesBackOnlyWhenItMay) {
  int backs = 0;
  const auto bar = stage->add<BackAbleHeaderBar>("抢房源");
  bar->addEventListener(BackAbleHeaderBar::BACK, Listener([&](EventObject&) { ++backs; }));
  frames(2);
  tap(*bar->returnBtn);
  // The second tap lands on the same button but must not be reported, so the count stays at 1.
  bar->backable = false;
  tap(*bar->returnBtn);
  EXPECT_EQ(backs, 1);
  EXPECT_EQ(bar->height(), 88);

  Device::instance().osDescription = "iPhone OS 8.1";
  useScreen(480, 1080, 1920);
  const auto below = stage->add<BackAbleHeaderBar>("抢房源");
  frames(2);
  // On this device the bar begins 40 lower, and its height grows by the same amount: 88 + 40 =
  // 128.
  EXPECT_EQ(below->headBarHeight, 128);
  EXPECT_EQ(below->headBarTop, 40);
  EXPECT_EQ(below->height(), 128);
  EXPECT_EQ(below->returnBtn->y(), 40);
  // The Device instance is shared, so the iPhone description must not remain for whatever runs
  // next.
  Device::instance().osDescription = "Linux 6";
}

TEST_F(Widgets, EachOptionOfASheetRunsItsOwn) {
  std::vector<int> ids;
  const auto chosen = [&](const OptionButtonData& option) { ids.push_back(option.id); };
  const auto sheet = std::make_shared<OptionalButtonsComponent>();
  sheet->addOptional("取消", views::OptionButtonStyle, {}, 0, OptionButtonData::TASK);
  sheet->addOptional("王先生", views::OptionTopButtonStyle, chosen, 1, OptionButtonData::SYSTEM);
  sheet->addOptional("王先生", views::OptionBottomButtonStyle, chosen, 2, OptionButtonData::SYSTEM);
  sheet->addOptional("从手机相册选择一张或者多张照片上传", views::OptionButtonStyle, {}, 0, OptionButtonData::SYSTEM);
  // A type that is neither TASK nor SYSTEM is recorded among the five option datas but gets no
  // button, hence three system children below.
  sheet->addOptional("没有按钮", views::OptionButtonStyle, chosen, 3, "other");
  EXPECT_EQ(sheet->optionDatas.size(), 5u);
  sheet->show();
  seconds(1);
  EXPECT_EQ(sheet->y() + sheet->height(), 1280);
  ASSERT_EQ(sheet->systemOptional->numChildren(), 3);
  const Element& caption = *sheet->systemOptional->childAt(2)->childAt(0);
  EXPECT_NEAR(caption.x() + caption.width() / 2, 340, 1);  // centred, although it is too long for the button
  // One unit above the second button lies in the gap between it and the first, where the sheet has
  // to paint its own separator.
  const QPoint between = sheet->systemOptional->childAt(1)->toStage({100, -1}).toPoint();
  EXPECT_EQ(stage->picture().pixelColor(between), QColor(0xE0DBD7));  // a line, not the screen behind
  // Tapped in reverse order, so the ids must come back as 2, 1. The task option has an empty
  // callback, which must be tolerated and adds nothing.
  tap(*sheet->systemOptional->childAt(1));
  tap(*sheet->systemOptional->childAt(0));
  tap(*sheet->taskOptional->childAt(0));
  EXPECT_THAT(ids, ElementsAre(2, 1));
  for (int i = 0; i < 30; ++i)
    sheet->addOptional(QString("第%1项").arg(i), views::OptionMiddleButtonStyle, chosen, 10 + i,
                       OptionButtonData::SYSTEM);
  frames(3);
  // Thirty more buttons would outgrow the stage, yet the sheet stays below 1280 * 0.9 = 1152.
  EXPECT_LT(sheet->height(), 1280 * 0.9);  // the choices scroll within the sheet
  sheet->reSet();
  EXPECT_EQ(sheet->systemOptional->numChildren() + sheet->taskOptional->numChildren(), 0);
  EXPECT_TRUE(sheet->optionDatas.empty());
}

TEST_F(Widgets, TheMenuKeyOffersToCloseTheApp) {
  struct Shell : BroadcastBean {
    void broadcastHandle(const QString& type, const Args&) override { heard.push_back(type); }
    std::vector<QString> heard;
  };
  // Both singletons may still hold the beans of an earlier test, so they are cleared before this
  // document registers its own.
  Configuration::resetForTest();
  Framework::getInstance().resetForTest();
  Configuration document;
  document.bean<Shell>("shell").on(IMEvent::CLOSE_APP_ACTION);
  document.init();

  PopUpManager& popUps = PopUpManager::getInstance();
  const MenuExitSheet exit(*stage);
  stage->pressKey(KeyEvent::OTHER);
  EXPECT_EQ(popUps.numWindows(), 0);
  // A hint is left open on purpose: opening the sheet has to close it.
  TinyAlertView::instance().showHint("正在加载...", "normal", 100, false);
  stage->pressKey(KeyEvent::MENU);
  // Pressing the key again while the sheet is open must not stack a second window.
  stage->pressKey(KeyEvent::MENU);
  seconds(1);
  EXPECT_EQ(popUps.numWindows(), 1);
  EXPECT_FALSE(TinyAlertView::instance().showing());
  // This point is far above the sheet, so the tap dismisses it without choosing anything; the
  // exact match on heard at the end would show a stray broadcast.
  stage->tap({360, 100});
  EXPECT_EQ(popUps.numWindows(), 0);
  stage->pressKey(KeyEvent::MENU);
  seconds(1);
  // The sheet sits at the bottom of the stage; y = 1216 falls on the button that broadcasts the
  // close action.
  stage->tap({360, 1280 - 20 - 44});
  EXPECT_THAT(Framework::getInstance().bean<Shell>("shell")->heard, ElementsAre("CLOSE_APP_ACTION"));
}

TEST_F(Widgets, TheBatchBarOperatesOnlyOnWhatIsSelected) {
  const auto bar = stage->add<BatchOperateGroup>();
  frames(2);
  EXPECT_EQ(bar->allSelectBtn->text(), "全选");
  // Selecting first and then deselecting checks both directions; the enabled and the disabled
  // button swap, so exactly one is visible each time.
  for (const bool any : {true, false}) {
    bar->isSelected(any);
    EXPECT_EQ(bar->operateBtn->visible(), any);
    EXPECT_EQ(bar->operateDisabledBtn->visible(), !any);
  }
}

TEST_F(Widgets, TheNetworkTipOpensTheSettingsOnAndroid) {
  // A phone whose settings cannot be opened, so that a hint appears instead.
  struct PlainPhone : NativeBridge {
    std::shared_ptr<NativeContext> createContext(const QString&, const QString&) override { return nullptr; }
  };
  // The bridge takes ownership of the phone, and installing nullptr at the end removes it again
  // for later tests.
  NativeBridge::install(std::make_unique<PlainPhone>());
  std::vector<QString> hints;
  const auto listening = DeviceHint::onHint([&](const QString& text, auto) { hints.push_back(text); });
  for (const char* type : {PlatformConstant::TYPE_ANDROID, PlatformConstant::TYPE_IOS}) {
    PlatformManager::instance().regMainApp(nullptr, type);
    const auto tip = stage->add<NetStateTip>();
    frames(2);
    EXPECT_EQ(tip->height(), 95);
    EXPECT_TRUE(tip->text().startsWith(type == PlatformConstant::TYPE_IOS ? "网络目前不可用" : "网络连接失败"));
    tap(*tip);
  }
  // Both tips were tapped but there is one hint, so only the Android tip tried to open the
  // settings.
  EXPECT_THAT(hints, ElementsAre("请在系统设置中检查网络连接"));
  NativeBridge::install(nullptr);
}

TEST_F(Widgets, TheBadgeCountsUpToNinetyNine) {
  const auto badge = stage->add<IMMessageDigital_Big>();
  // The cases run on one badge in this order, so 7 after -3 proves that a hidden badge comes back.
  // Only three digits widen it to 60. A negative number is kept as 0, while 100 is kept as 100,
  // whatever the badge draws.
  struct {
    int number;
    bool visible;
    double width;
  } cases[] = {{5, true, 40}, {99, true, 40}, {100, true, 60}, {-3, false, 40}, {7, true, 40}};
  for (const auto& one : cases) {
    badge->setMessageNumber(one.number);
    frames(2);
    EXPECT_EQ(badge->visible(), one.visible) << one.number;
    EXPECT_EQ(badge->width(), one.width) << one.number;
    EXPECT_EQ(badge->height(), 40) << one.number;
    EXPECT_EQ(badge->messageNumber(), std::max(0, one.number));
  }
}

TEST_F(Widgets, TheToastFadesOnceAndThenCallsBack) {
  const auto toast = stage->add<AlreadySendHint>();
  toast->setWidth(300);
  int ended = 0;
  // Counts steps of 50 ms until the toast disappears. The limit of 100 steps keeps a toast that
  // never fades from hanging the test.
  const auto ticks = [&] {
    int count = 0;
    while (toast->visible() && count < 100) {
      Clock::instance().advance(50);
      ++count;
    }
    return count;
  };
  toast->endShow("删除成功", [&] { ++ended; });
  // A call while the first is still running is ignored together with its callback, which would
  // have made ended 101.
  toast->endShow("不算", [&] { ended += 100; });
  // 41 steps are about 2050 ms; endShowEx takes 31, about 1550 ms, and must not run the earlier
  // callback again.
  EXPECT_EQ(ticks(), 41);
  EXPECT_EQ(ended, 1);
  toast->endShowEx("删除成功");
  EXPECT_EQ(ticks(), 31);
  EXPECT_EQ(ended, 1);

  toast->endShow("删除成功");
  seconds(1);
  EXPECT_LT(toast->alpha(), 0.6);
  // show() arrives in the middle of a fade and has to cancel it: the opacity returns to 1 and the
  // toast is still there five seconds later.
  toast->show("正在删除");
  seconds(5);
  EXPECT_EQ(toast->alpha(), 1);
  EXPECT_TRUE(toast->visible());
}

TEST_F(Widgets, AnOlderScreenTellsOfFailedRequestsAndDropsThemWhenItLeaves) {
  static constexpr Request<> LOAD{"load"};
  // Keeps the tokens instead of answering, so the test decides when and how each request ends.
  struct Model : AbstractLogicModel {
    void req(const HandleTokenPtr& token) override { held.push_back(token); }
    std::vector<HandleTokenPtr> held;
  };
  struct Controller : AbstractHandleController {
    std::shared_ptr<AbstractLogicModel> model;
    void req(const HandleTokenPtr& token) override { token->req(model); }
  };
  struct Screen : HandleView {
    // The id has to match the name under which the Controller bean is registered below, as that is
    // how the two find each other.
    Screen() { setControllerId("controller"); }
    void result(const HandleTokenPtr& token) override { codes.push_back(token->resultCode()); }
    void push(const QString& type, const Args&) override { pushed = type; }
    using HandleView::req;
    std::vector<int> codes;
    QString pushed;
  };
  Configuration::resetForTest();
  Framework::getInstance().resetForTest();
  Configuration document;
  document.bean<Controller>("controller").with(&Controller::model, "model");
  document.bean<Model>("model");
  document.init();
  const auto model = Framework::getInstance().bean<Model>("model");
  TinyAlertView& hint = TinyAlertView::instance();

  const auto screen = stage->add<Screen>();
  // Runs one request to its end and returns the hint it caused, or an empty text if there was
  // none. Closing the hint keeps it from being taken for the result of the next call.
  const auto answer = [&](const Outcome<Nothing>& outcome) {
    screen->req(LOAD);
    frames(3);
    model->held.back()->result(LOAD, outcome);
    frames(2);
    const QString shown = hint.showing() ? hint.prompLabel->text() : QString();
    hint.closeHint();
    return shown;
  };
  EXPECT_EQ(answer(Nothing{}), "");
  // A message from the server is shown as it is; without one, a general text stands in, and a
  // network failure has its own.
  EXPECT_EQ(answer(Failure{ResultCode::FAIL_OTHER_SERVER, "余额不足"}), "余额不足");
  EXPECT_EQ(answer(Failure{ResultCode::FAIL_OTHER_SERVER}), "服务暂时不可用，请稍后再试");
  EXPECT_EQ(answer(Failure{ResultCode::FAIL_NETWORK}), "网络不给力，请重试");
  EXPECT_EQ(std::dynamic_pointer_cast<Screen>(Framework::getInstance().bean<Controller>("controller")->view.lock()),
            screen);

  screen->req(LOAD);
  // The request must have reached the model before the screen leaves, otherwise there would be no
  // pending token to answer.
  frames(2);
  stage->removeElement(screen.get());
  model->held.back()->result(Failure{ResultCode::FAIL_NETWORK});
  EXPECT_FALSE(hint.showing());
  stage->addElement(screen);
  screen->req(LOAD);
  seconds(10.1);
  // Four answered requests give the first four codes. The failure that came while the screen was
  // away is absent, and 9 belongs to the last request, which got no answer within 10.1 seconds.
  EXPECT_THAT(screen->codes, ElementsAre(1, 800002, 800002, 500000, 9));
}

TEST_F(Widgets, ATextThatIsCutLeavesTheRestOfItsRoomToOthers) {
  const auto line = stage->add<HGroup>();
  line->setGap(0);
  const auto name = line->add<Label>(styles::BlackLabel_34, "上海浦东锦绣二手车行");
  name->setMaxSize(160, 50);
  const auto city = line->add<Label>(styles::BlackLabel_34, "上海");
  frames(3);
  const QString shown = "上海浦…";  // each character is 34 wide, so four of them fit
  const auto whole = stage->add<Label>(styles::BlackLabel_34, shown);
  frames(3);
  // The ten characters need 340 but may use 160. Four take 136 and a fifth would need 170, so the
  // label shrinks to 136 and the city follows there directly.
  EXPECT_EQ(name->width(), whole->width());
  EXPECT_EQ(city->x(), whole->width());
}

TEST_F(Widgets, ALinkIsToldOnceAndAShortPressLeavesNoTrace) {
  const auto label = std::make_shared<Label>(styles::BlackLabel_34);
  label->hasHtmlText = true;
  label->setHtmlText("<a href=\"help\">查看帮助</a>");
  std::vector<QString> links;
  // The listener is on the stage, not on the label, so the link event has to travel up from the
  // label to be heard.
  stage->addEventListener(TextLabel::LINK,
                          Listener([&](EventObject& event) { links.push_back(static_cast<LinkEvent&>(event).href); }));
  stage->addElement(label);
  frames(2);
  tap(*label);
  EXPECT_THAT(links, ElementsAre("help"));

  const auto button = stage->add<Button>();
  button->move(0, 300);
  frames(2);
  stage->touchDown({10, 310});
  // Drawing while the button is pressed and again after release gives a pressed look the chance to
  // appear; it must be gone a second later.
  stage->picture();
  stage->touchUp({10, 310});
  stage->picture();
  seconds(1);
  EXPECT_EQ(button->alpha(), 1);
}

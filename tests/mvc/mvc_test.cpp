/*
 * Runs the framework from end to end: documents declare beans, init registers them, broadcasts
 * reach their handlers, and a token travels from a controller to its model and back. The small
 * beans below write what they receive into the global list of calls or keep it for the test to
 * inspect. The framework is a single instance, so each test starts by resetting it. Time comes
 * from a Clock that the tests advance by hand, so time-outs need no waiting.
 */
#include <gmock/gmock.h>

#include "mvc/Configuration.h"
#include "test_support/Support.h"

using namespace velmora;
using testing::ElementsAre;

namespace {

constexpr Event<int, int> PAIR{"pair"};
constexpr Event<QString, std::optional<int>> NAMED{"named"};
constexpr Event<> NOTHING{"nothing"};
// Same text as PAIR but another argument type, to show that events are not matched by text alone.
constexpr Event<QString> PAIR_OF_ANOTHER_MODULE{"pair"};
constexpr Request<QString, int> LOAD{"load"};

std::vector<std::string> calls;

struct Data : AbstractModel {
  int made = ++count;
  static inline int count = 0;
};

// Keeps the token instead of answering it, so a test decides when and whether an answer comes.
struct Model : AbstractLogicModel {
  int filter = ResultCode::SUCCESS;
  HandleTokenPtr held;
  int reqFilter(const HandleTokenPtr&) override { return filter; }
  void req(const HandleTokenPtr& token) override { held = token; }
};

// Passes requests on to the injected model. The using line makes destory callable from the tests.
struct Feature : AbstractHandleController {
  std::shared_ptr<AbstractLogicModel> model;
  void onPair(int a, int b) { calls.push_back("feature " + std::to_string(a + b)); }
  void req(const HandleTokenPtr& token) override { token->req(model); }
  using AbstractHandleController::destory;
};

struct Manager : BroadcastBean {
  std::shared_ptr<Data> data;
  // Receives events registered without a method. It writes the event, the number of arguments and
  // the second one, so PAIR with 1 and 2 becomes "pair 2 2".
  void broadcastHandle(const QString& type, const Args& args) override {
    calls.push_back(type.toStdString() + " " + std::to_string(args.count()) + " " + std::to_string(args.value<int>(1)));
  }
  void onPair(int a, int) { calls.push_back("manager " + std::to_string(a)); }
  void onNamed(const QString& name, std::optional<int> index) {
    calls.push_back(name.toStdString() + " " + std::to_string(index.value_or(-1)));
  }
  void fails() { throw std::runtime_error("no"); }
};

struct Left : AbstractModel {
  std::shared_ptr<BeanBase> other;
};

struct Screen : IView {
  std::vector<int> pushed;
  void push(const QString&, const Args& args) override { pushed.push_back(args.at<int>(0)); }
  void destory() override {}
};

class MVC : public testing::Test {
 protected:
  // Bean ids are checked across documents, and the tests reuse ids such as "data", so the
  // registrations of the previous test have to go first.
  void SetUp() override {
    calls.clear();
    Configuration::resetForTest();
    Framework::getInstance().resetForTest();
  }
  // Returns an empty text if nothing is thrown. Exceptions of other types pass through and fail
  // the test.
  static std::string errorOf(const std::function<void()>& action) {
    try {
      action();
    } catch (const MVCError& error) {
      return error.what();
    }
    return "";
  }
  Framework& framework = Framework::getInstance();
  Configuration document;
};

}  // namespace

TEST_F(MVC, DeliversByPriorityOnceForEachHandlerWithTheArgumentsOneByOne) {
  // onPair is registered twice for one event and must run once. The registration without a method
  // is a handler of its own, and its 100 puts it last, while the 10 of the feature puts it first.
  document.bean<Manager>("manager")
      .with(&Manager::data, "data")
      .on(PAIR, &Manager::onPair)
      .on(PAIR, &Manager::onPair)
      .on(PAIR, 100)
      .on(NAMED, &Manager::onNamed);
  document.bean<Feature>("feature").with(&Feature::model, "model").on(PAIR, &Feature::onPair, 10);
  document.bean<Model>("model");
  document.bean<Data>("data");
  document.init();
  framework.broadcast(PAIR, 1, 2);
  // Leaves out the optional second argument, which arrives empty and is written as -1.
  framework.broadcast(NAMED, "tab");
  framework.broadcast(NAMED, QString("tab"), 3);
  // Nobody listens to this event, which must be neither an error nor a call.
  framework.broadcast(NOTHING);
  EXPECT_THAT(calls, ElementsAre("feature 3", "manager 1", "pair 2 2", "tab -1", "tab 3"));
  // The injected bean and the one looked up by id are the same object.
  EXPECT_EQ(framework.bean<Manager>("manager")->data, framework.bean<Data>("data"));
  // Compares 30 bytes, which is ten of these characters at three bytes each in UTF-8, so the end
  // of the message is left open.
  EXPECT_EQ(errorOf([&] { framework.broadcast(PAIR_OF_ANOTHER_MODULE, "x"); }).substr(0, 30),
            std::string("传入侦听器的接口参数不正确").substr(0, 30));
}

TEST_F(MVC, NamesWhatIsWrongInADocument) {
  document.bean<Data>("data");
  document.init();
  Configuration twice, nameless;
  twice.bean<Data>("data");
  nameless.bean<Data>("");
  // A second document cannot reuse an id that the first has already registered.
  EXPECT_EQ(errorOf([&] { twice.init(); }), "ID配置错误  重复配置id：data");
  EXPECT_THAT(errorOf([&] { nameless.init(); }), testing::StartsWith("ID配置错误 错误配置clazz："));

  Configuration wrong;
  wrong.bean<Manager>("manager").with(&Manager::data, "left").on(NOTHING, &Manager::fails);
  wrong.bean<Left>("left").with(&Left::other, "right");
  wrong.bean<Left>("right").with(&Left::other, "left");
  // The cycle passes init, since the beans are not wired until the broadcast below needs them. The
  // error then lists the path up to the first id that repeats.
  wrong.init();
  EXPECT_EQ(errorOf([&] { framework.broadcast(NOTHING); }), "依赖注入可能出现死循环：manager -> left -> right -> left");
  EXPECT_EQ(errorOf([&] { framework.getControllerById("nobody"); }), "没有找到对应的实例：nobody");
  EXPECT_EQ(errorOf([&] { HandleToken::make(LOAD)->req(std::make_shared<AbstractLogicModel>()); }),
            "nobody serves load");
  // The instance held by the fixture already exists, so making another one is refused.
  EXPECT_EQ(errorOf([] { Framework second; }), "MVC框架被重复初始化");
}

TEST_F(MVC, AControllerServesItsViewAndIsMadeAnewAfterItLeft) {
  document.bean<Feature>("feature").with(&Feature::model, "model").on(PAIR);
  document.bean<Model>("model");
  document.init();
  // With false the lookup does not create the controller. The next line finds a bean that exists
  // but is no controller and gives null, whereas an unknown id is an error.
  EXPECT_EQ(framework.getControllerById("feature", false), nullptr);
  EXPECT_EQ(framework.getControllerById("model"), nullptr);
  const auto first = std::static_pointer_cast<Feature>(framework.getControllerById("feature"));
  const auto screen = std::make_shared<Screen>();
  // The controller holds its view weakly, so the local variable has to keep the screen alive.
  first->view = screen;
  framework.broadcast(PAIR, 7, 8);
  EXPECT_THAT(screen->pushed, ElementsAre(7));
  first->destory();
  // The screen is still alive here, so the link is gone because destory dropped it.
  EXPECT_TRUE(first->view.expired());
  // The old controller is still held by first, so the new one cannot turn up at the same address.
  EXPECT_NE(framework.getControllerById("feature"), first);
}

TEST_F(MVC, ATokenIsAnsweredByTheModelTheFilterOrItsTimeOut) {
  document.bean<Feature>("feature").with(&Feature::model, "model");
  document.bean<Model>("model");
  document.init();
  const auto model = framework.bean<Model>("model");
  std::vector<int> codes;
  int ends = 0;
  // Makes a token, listens for its result and its end, and sends it through the controller, as a
  // view would.
  const auto ask = [&] {
    const auto token = HandleToken::make(LOAD, "data");
    token->addEventListener(MVCEvent::TOKEN_RESULT, Listener([&](EventObject& event) {
                              codes.push_back(static_cast<HandleToken*>(event.target())->resultCode());
                            }));
    token->addEventListener(MVCEvent::TOKEN_DESTORY, Listener([&](EventObject&) { ++ends; }));
    token->req(framework.getControllerById("feature"));
    return token;
  };
  auto token = ask();
  EXPECT_EQ(model->held->carried(LOAD), "data");
  // The time-out is 5000 ms: nothing may happen at 4999, and one more millisecond gives code 9.
  Clock::instance().advance(4999);
  EXPECT_TRUE(codes.empty());
  Clock::instance().advance(1);
  EXPECT_THAT(codes, ElementsAre(ResultCode::TIMEOUT));

  token = ask();
  model->held->result(LOAD, 5);
  EXPECT_EQ(*token->outcome(LOAD), 5);
  token->destory();
  // Ending a token twice must be reported once. The two ends counted below are this token's and
  // that of the timed-out one.
  token->destory();
  // The model still holds the ended token. A late failure, progress or time-out must not reach the
  // listener, so the codes stay 9 and 1.
  model->held->result(Failure{ResultCode::FAIL_SERVER});
  model->held->progress("late", 1);
  Clock::instance().advance(10000);
  EXPECT_THAT(codes, ElementsAre(9, 1));
  EXPECT_EQ(ends, 2);

  // Cleared so that the check below can tell that a filtered request never reached the model's
  // req; the filter's code is the answer.
  model->held = nullptr;
  model->filter = ResultCode::FAIL_OFFLINE;
  ask()->destory();
  EXPECT_THAT(codes, ElementsAre(9, 1, 100001));
  EXPECT_EQ(model->held, nullptr);
  EXPECT_EQ(errorOf([&] { HandleToken::make(LOAD)->req(nullptr); }), "发起请求上行Handle为空，错误的事件为：load");
}

// Tests forms while the merchant also works on another device. A form must save what was changed in it, and must not
// undo what was changed on the other device meanwhile.
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "driver/Story.h"
#include "driver/actions/Road.h"
#include "driver/actions/UserActions.h"
#include "localserver/leads/Leads.h"
#include "runtime/TextField.h"

namespace velmora {
namespace {

// A form that edits stored data, and the roads (lists of taps, see Road.h) that a test follows there:
// - `road` opens the form, and `save` saves it.
// - `here` edits the form on this device, and `there` on the other one. In FORMS, the last word of `here` and of
//   `there` is the value that the form then shows.
struct Form {
  const char* view;
  Merchant merchant;
  const char *road, *here, *there, *save;
};

void PrintTo(const Form& form, std::ostream* out) {
  *out << form.view;
}

const std::vector<Form> FORMS = {
    {"CarPostView", demo::DEALER, "车源管理 > 2019年 两厢轿车 > 修改", "里程: = 5.1", "售价: = 7.9", "保存修改"},
    {"ZPJobPublishEditView", demo::RECRUITER, "管理 > 职位管理 > 陆家嘴店 服务员 > 修改", "联系姓名： = 赵经理",
     "薪资水平： > 8000-12000", "保存修改"},
    {"ZPRecruitClientOptionView", demo::RECRUITER, "设置 > 账号:", "公司规模 > 50-99人", "公司类型 > 酒店", "保存"},
    {"IntelligentView", demo::BROKER, "租房管理 > 双井富力城 一居室 > 智能推广", "单次点击出价 = 0.8", "每日预算 = 30",
     "完成修改"},
    {"JingZhunView", demo::DEALER, "车源管理 > 精准推广 > 使用中 # 0 > 精准推广 > 修改", "点击出价 = 0.9",
     "每日预算 = 30", "我已阅读并同意 > 确定推广"},
    {"JingZhunView", demo::DEALER, "车源管理 > 精准推广 > 使用中 # 0 > 精准推广 > 修改", "点击出价 = 0.9",
     "添加城市 > 成都", "我已阅读并同意 > 确定推广"},
    {"RecommendSettingView", demo::BROKER, "消息 > 智能推荐 > 设置", "起始价格 = 500", "8000 = 9000", "保存"},
};

// Forms that need no entry in FORMS: they create something new, or store their contents on this device only.
const QStringList NO_EDITS{
    "PostView",
    "JJPublishView",
    "ZPJobPublishView",
    "ZPBatchShopInfoView",
    "FeedbackView",
    "CRMAddFollowupView",
    "CRMCustomerDetailInfoView",
    "CommentManagementDetailView",
    "AuctionStageView",
    "ZhiNengTuiJianDetailsView",
    "PostTopCreateView",
    "ZPWorkAreaView",  // this screen and the next only hand their input to the form that has opened them
    "ZPCommonInputVIew",
};

// Fails if the current screen has a filled input field, but is missing in both FORMS and NO_EDITS.
void expectKnown(Driver& app) {
  const QString form = app.screen();
  const auto isFilled = [](const Sight::Thing& field) {
    const auto& input = static_cast<const TextField&>(*field.element);
    return input.rules().editable && !input.text().isEmpty();
  };
  if (std::ranges::none_of(Sight(app.stage()).reached(a<TextField>()), isFilled)) return;
  EXPECT_TRUE(NO_EDITS.contains(form) || std::ranges::count(FORMS, form, &Form::view))
      << form.toStdString() << " is a form: FORMS shall say what can be changed in it here and elsewhere";
}

class TwoDevices : public Story, public testing::WithParamInterface<Form> {
 protected:
  void begin() {
    logIn(GetParam().merchant);
    server.get<localserver::Leads>().welcome(GetParam().merchant.uid);
  }
  // Opens the form, and returns its texts.
  QStringList open() {
    for (int tries = 0; tries < 12 && screen() != "MainInterface"; ++tries) {
      back();
      if (screen() != GetParam().view || popUp().isEmpty()) continue;
      tap(shows("不保存") ? "不保存" : shows("确定") ? "确定" : "取消");
    }
    followRoad(*this, GetParam().road);
    wait(1);
    EXPECT_EQ(screen(), GetParam().view);
    return texts();
  }
  // Saves the form, and returns the calls that the server has received for it.
  std::vector<localserver::Call> save() {
    const size_t before = server.calls.asked().size();
    followRoad(*this, GetParam().save);
    wait(4);
    EXPECT_NE(screen(), GetParam().view) << hint().toStdString() << alert().toStdString();
    const auto& all = server.calls.asked();
    return {all.begin() + qsizetype(before), all.end()};
  }
  // Returns the names of the calls that read the record when the form opens, and again when it is saved.
  QStringList readings() {
    const auto namesSince = [this](size_t before) {
      std::set<QString> names;
      for (size_t i = before; i < server.calls.asked().size(); ++i) names.insert(server.calls.asked()[i].name);
      return names;
    };
    size_t before = server.calls.asked().size();
    open();
    const auto opening = namesSince(before);
    before = server.calls.asked().size();
    save();
    QStringList both;
    for (const QString& name : namesSince(before))
      if (opening.contains(name)) both += name;
    EXPECT_FALSE(both.isEmpty());
    return both;
  }
  static void doElsewhere(const std::vector<localserver::Call>& calls) {
    for (const localserver::Call& call : calls) call.again();
  }
};

TEST_P(TwoDevices, AFormSavesWhatHeHasTouchedOverWhatTheServerHasNow) {
  begin();
  const QStringList original = open();
  const auto asItWas = save();
  open();
  followRoad(*this, GetParam().there);
  const auto changed = save();
  QStringList there = open();
  there.removeIf([&](const QString& text) { return original.contains(text); });
  ASSERT_FALSE(there.isEmpty());

  back();
  doElsewhere(asItWas);
  EXPECT_EQ(open(), original);
  doElsewhere(changed);
  followRoad(*this, GetParam().here);
  save();
  const QStringList both = open();
  EXPECT_THAT(both, testing::IsSupersetOf(there));
  EXPECT_TRUE(both.join(' ').contains(QString(GetParam().here).section(' ', -1))) << both.join(" | ").toStdString();
}

TEST_P(TwoDevices, WhereTheRecordCannotBeReadAgainTheFormIsSavedAsHeSeesIt) {
  begin();
  const QStringList reads = readings();
  for (const auto& [isEmpty, change] : {std::pair(false, GetParam().here), {true, GetParam().there}}) {
    QStringList lost = open();
    followRoad(*this, change);
    for (const QString& name : reads) {
      if (!isEmpty)
        server[name].fail();
      else if (name.startsWith('/') || name.startsWith("hire."))
        server[name].say(R"({"respCode":0,"respData":{},"resultcode":0,"result":{}})");
      else
        // An empty answer to these IM requests would be valid: it would mean that nothing is stored yet. So garble the
        // answer instead.
        server[name].garble();
    }
    followRoad(*this, GetParam().save);
    waitUntil([this] { return screen() != GetParam().view; }, 30);
    for (const QString& name : reads) server[name].mend();
    const QStringList saved = open();
    EXPECT_TRUE(saved.join(' ').contains(QString(change).section(' ', -1))) << saved.join(" | ").toStdString();
    for (const QString& text : saved) lost.removeOne(text);
    // Two texts may be missing now: the value before the change, and the prompt of an empty field beside it. For
    // example, once the lowest price is saved, the form fills in the highest price, too.
    EXPECT_LE(lost.size(), 2) << lost.join(" | ").toStdString();
  }
}

TEST_P(TwoDevices, ASlowAnswerIsWaitedForBeforeItIsSaved) {
  begin();
  const QStringList reads = readings();
  open();
  followRoad(*this, GetParam().here);
  for (const QString& name : reads) server[name].late(8000);
  followRoad(*this, GetParam().save);
  waitUntil([this] { return screen() != GetParam().view; }, 30);
}

INSTANTIATE_TEST_SUITE_P(Each, TwoDevices, testing::ValuesIn(FORMS),
                         [](const auto& one) { return one.param.view + std::to_string(one.index); });

class Together : public TwoDevices {
 protected:
  std::vector<localserver::Call> change(const char* road) {
    open();
    follow(road);
    return save();
  }
  void follow(const char* road) {
    followRoad(*this, road);
    waitUntil([this] { return screen() == GetParam().view; }, 20);  // the map searches for the address first
  }
};

TEST_P(Together, WhatMakesOnePlaceOrOneCarIsNeverMixedFromTwo) {
  logIn(GetParam().merchant);
  open();
  const auto asItWas = save();
  change(GetParam().here);
  const QStringList his = open();
  back();
  doElsewhere(asItWas);
  const auto changed = change(GetParam().there);
  doElsewhere(asItWas);
  open();
  doElsewhere(changed);
  follow(GetParam().here);
  save();
  EXPECT_EQ(open(), his);
}

INSTANTIATE_TEST_SUITE_P(
    Each, Together,
    testing::Values(Form{"ZPJobPublishEditView", demo::RECRUITER, "管理 > 职位管理 > 陆家嘴店 服务员 > 修改",
                         "工作地点： > 地址 = 张杨路628号底商 > 确定",
                         "工作地点： > 城市 > 广州 > 地址 = 天河区天河路208号 > 确定", "保存修改"},
                    Form{"CarPostView", demo::DEALER, "车源管理 > 万元 # 0 > 修改", "车型: > 型 # 1",
                         "品牌: > 碧涛 > 车系: > 潮生 > 车型: > 舒适型", "保存修改"}),
    [](const auto& one) { return one.param.view; });

class Bidding : public TwoDevices {};

TEST_P(Bidding, AClickThatCostsMoreThanTheDayThatHeHasLoweredElsewhereIsNotSaved) {
  logIn(GetParam().merchant);
  const QStringList original = open();
  const auto asItWas = save();
  open();
  followRoad(*this, GetParam().there);
  const auto lowered = save();
  const QStringList low = open();
  doElsewhere(asItWas);
  ASSERT_EQ(open(), original);
  doElsewhere(lowered);
  followRoad(*this, GetParam().here);
  followRoad(*this, GetParam().save);
  EXPECT_THAT(hint(), testing::AnyOf(QString("出价不能高于预算"), QString("单次点击出价不能大于每日预算")));
  EXPECT_EQ(screen(), GetParam().view);
  EXPECT_THAT(texts(), testing::IsSupersetOf({"3", "2"})) << "what he has typed is still there, beside the new budget";
  EXPECT_EQ(open(), low);
}

TEST_P(Bidding, TheVersionThatHeHasSavedLastCounts) {
  logIn(GetParam().merchant);
  const QStringList reads = readings();
  open();
  followRoad(*this, GetParam().here);
  for (const QString& name : reads) server[name].hold();
  followRoad(*this, GetParam().save);
  for (const QString& name : reads) server[name].mend();
  open();
  followRoad(*this, QString(GetParam().here).replace("3", "2"));
  followRoad(*this, GetParam().save);
  if (alert().contains("确定仍要")) tap("确定");
  wait(3);
  for (const QString& name : reads)
    if (server[name].held() > 0) server[name].release();
  wait(1);
  EXPECT_TRUE(open().contains("2"));
}

Form bidding(const char* view, const char* bid) {
  Form form = *std::ranges::find(FORMS, QString(view), &Form::view);
  form.here = bid;
  form.there = "每日预算 = 2";
  return form;
}

INSTANTIATE_TEST_SUITE_P(Each, Bidding,
                         testing::Values(bidding("IntelligentView", "单次点击出价 = 3"),
                                         bidding("JingZhunView", "点击出价 = 3")),
                         [](const auto& one) { return one.param.view; });

// Each form that edits stored data must be in FORMS or in NO_EDITS. This test checks the screens in JOURNEYS, and the
// next test checks those in USER_ACTIONS.
TEST(FormsThatEdit, AreKnown) {
  for (const Journey& journey : JOURNEYS) {
    Traveller merchant(journey);
    for (const QString& road : journey.roads) {
      const QStringList taps = road.split(" > ");
      merchant.walk(taps);
      merchant.tapOn(taps.last());
      merchant.clear();
      expectKnown(merchant);
    }
  }
}

TEST_F(Story, EachFormThatMakesAChangeIsKnown) {
  for (const UserAction& action : USER_ACTIONS) {
    if (action.prepare) continue;
    logIn(action.merchant);
    // Follow the road only to the screen with the first text input; without one, leave out the last tap.
    followRoad(*this, withoutLastStep(QString(action.road).section(" = ", 0, 0)));
    expectKnown(*this);
  }
}

}  // namespace
}  // namespace velmora

// Tests that the app sends what the merchant types. Types the same values into the text fields of the screens to which
// a road leads, that is, a list of taps (driver/Roads.h, driver/actions/UserActions.h). Compares what the app sends
// with what the field shows.
#include "driver/Roads.h"
#include "driver/Sight.h"
#include "driver/Story.h"
#include "driver/actions/Road.h"
#include "driver/actions/UserActions.h"
#include "localserver/people/People.h"
#include "runtime/TextField.h"
#include "ui/component/Label.h"
#include "ui/component/ViewNavigator.h"
#include "user/Profile.pb.h"

namespace velmora {
namespace {

constexpr char REFUSAL[] = "今天不行", MOBILE[] = "13800001009", NUMBER[] = "37";
// Buttons that send a form, for forms without a UserAction.
const QStringList SENDERS{"提交", "保存", "发布", "保存修改", "完成修改", "我要招人", "开始计算", "发送"};
// Each text with other ways to type it, for example with spaces or full-width digits. The field must change all of them
// into the same text.
const std::vector<std::pair<QString, QStringList>> SAME{
    {"", {"   ", "\u3000"}},
    {NUMBER, {"３７", " 37\u00a0", "\u202d37\u202c"}},
    {MOBILE, {" 138 0000 1009", "+86 138 0000 1009", "\u202d138-0000-1009\u202c", "13800001009。"}},
};
const QString LONG = QString("很长的一段话").repeated(400);
const QStringList OTHERS{"89.5", "2930.00", "30-50", "3万", "3万5", "&amp;<b>=#;\"'👨‍👩‍👧", LONG};

class Typist : public Traveller {
 public:
  explicit Typist(const Journey& journey) : Traveller(journey, true) {
    for (const QString& change : server.calls.changes) server[change].refuse(0, REFUSAL);
    album = QStringList(MOST_PHOTOS, photo());
  }

  // Types into each field of the screen to which `go` leads. `sender` is the caption of the button that sends the form.
  // If it is empty, the button in SENDERS that is visible there is used.
  void examine(const std::function<void()>& go, const QString& sender) {
    go_ = go;
    sender_ = sender;
    arrive();
    dropsFractions_ = screen() == "RecommendSettingView";
    for (const QString& one : SENDERS) {
      const auto found = Sight(stage()).reached(one);
      if (sender_.isEmpty() && found.size() == 1 && found[0].text.startsWith(one)) sender_ = one;
    }
    QString look = screen() + sender_;
    for (const auto& field : fields_) look += '|' + field->prompt();
    if (sender_.isEmpty() || !seen_.insert(look).second) return;
    for (at_ = 0; at_ < fields_.size(); ++at_) {
      const QString stood = fields_[at_]->text();
      SCOPED_TRACE((screen() + ": " + (stood.isEmpty() ? fields_[at_]->prompt() : stood)).toStdString());
      judge(fields_[at_]->oneLine());
      reach()->setText(stood);
      ++numFields;
    }
  }

  int numFields = 0, numRuns = 0;

 private:
  static constexpr int MOST_PHOTOS = 500;

  // The text that a field shows when the merchant leaves it, and the values that the app then sends.
  struct End {
    QString shown;
    bool isTold = false;  // a hint says that the text is too long
    bool isSent = false;
    QMap<QString, QString> values = {};  // the sent values; a key is the call's name, a space and the field's name
  };

  void arrive() {
    goHome();
    go_();
    form_ = screens().currentView();
    fields_ = fields();
  }
  std::shared_ptr<TextField> reach() {
    bool isThere = screens().currentView() == form_ && fields_.at(at_)->stage();
    for (const Element* one = fields_[at_].get(); one; one = one->parent()) isThere &= one->visible();
    if (!isThere) arrive();
    return fields_.at(at_);
  }

  End type(const QString& text) {
    ++numRuns;
    const auto field = reach();
    readHints();
    field->setFocus();
    field->selectAll();
    field->pressKey(Qt::Key_Backspace);
    field->insertText(text);
    End end{.isTold = hint().contains("最多")};
    stage().setFocus(nullptr);
    end.shown = field->text();
    const size_t before = server.calls.asked().size();
    takeStep(*this, sender_);
    end.isSent = popUp().join(' ').contains("确定仍要");
    for (size_t i = before; i < server.calls.asked().size(); ++i) {
      const localserver::Call& call = server.calls.asked()[i];
      end.isSent |= server.calls.isChange(call);
      for (auto one = call.values.begin(); one != call.values.end(); ++one)
        end.values[call.name + ' ' + one.key()] = QUrl::fromPercentEncoding(one->toUtf8());
    }
    clear();
    return end;
  }

  // Whether the unit behind the field begins with 万 (ten thousand), such as 万元.
  bool countsInTenThousands() {
    const Element* const row = reach()->parent()->parent();
    for (int i = 0; row && i < row->numChildren(); ++i)
      if (const auto* const label = dynamic_cast<const Label*>(row->childAt(i).get()))
        if (label->text().startsWith("万")) return true;
    return false;
  }
  // Whether the sent value equals the shown one, in yuan or in fen.
  static bool isSame(const QString& sent, const QString& shown) {
    bool isNumber = false;
    const double number = shown.toDouble(&isNumber);
    return sent == shown || (isNumber && (sent.toDouble() == number || sent.toDouble() == std::round(number * 100)));
  }

  void judge(bool oneLine) {
    QStringList keys;  // in which calls, and under which keys, the app sends the field's value
    for (const auto& [usual, others] : SAME) {
      const End wanted = type(usual);
      if (usual == NUMBER && wanted.shown == NUMBER)
        for (auto one = wanted.values.begin(); one != wanted.values.end(); ++one)
          if (isSame(*one, wanted.shown)) keys += one.key();
      if (!oneLine) continue;
      for (const QString& other : others) {
        const End end = type(other);
        EXPECT_EQ(end.shown, wanted.shown) << "of \"" << other.toStdString() << '"';
        EXPECT_EQ(end.isSent, wanted.isSent) << '"' << other.toStdString() << '"';
      }
    }
    for (QString text : OTHERS) {
      const bool isUnit = text == "3万" && countsInTenThousands();
      const End end = type(text);
      if (isUnit) text = "3";
      const std::string what = text.left(20).toStdString() + " -> " + end.shown.left(20).toStdString();
      // The field shows the whole text, or a shortened one with a hint, or nothing if it accepts no such text.
      static const QRegularExpression figures("\\d+");
      if (text.contains(figures) ? end.shown.contains(figures) : !end.shown.isEmpty()) {
        EXPECT_TRUE(end.shown == text || (end.isTold && text.startsWith(end.shown))) << what;
      }
      const QString meant = dropsFractions_ ? end.shown.section('.', 0, 0) : end.shown;
      for (const QString& key : keys)
        if (end.values.contains(key) && !end.shown.isEmpty()) {
          EXPECT_TRUE(isSame(end.values[key], meant)) << what << " -> " << end.values[key].toStdString();
        }
    }
  }

  std::function<void()> go_;
  QString sender_;
  bool dropsFractions_ = false;
  std::shared_ptr<View> form_;
  std::vector<std::shared_ptr<TextField>> fields_;
  size_t at_ = 0;
  std::set<QString> seen_;
};

class Typing : public testing::TestWithParam<Journey> {};

TEST_P(Typing, SendsWhatIsShown) {
  Typist merchant(GetParam());
  const auto examine = [&](const QString& road, const std::function<void()>& go, const QString& sender) {
    SCOPED_TRACE(road.toStdString());
    try {
      merchant.examine(go, sender);
    } catch (const Driver::Stuck& stuck) {
      ADD_FAILURE() << stuck.what();
    }
  };
  for (const UserAction& action : USER_ACTIONS)
    if (action.merchant.uid == GetParam().merchant.uid && action.manner != UserAction::MESSAGE &&
        QString(action.road).contains(" = "))
      examine(
          action.road, [&] { followRoad(merchant, withoutLastStep(action.road)); }, lastOf(action.road));
  for (const QString& road : GetParam().roads)
    examine(road,
            [&] {
              const QStringList taps = road.split(" > ");
              merchant.walk(taps);
              merchant.tapOn(taps.last());
              merchant.clear();
            },
            {});
  std::printf("%d fields, %d runs\n", merchant.numFields, merchant.numRuns);
}

// The account may be copied from an address book, with spaces and invisible characters.
TEST_F(Story, LogsInWithTheAccountThatIsMeant) {
  localserver::Person& merchant = *server.get<localserver::People>().findAccount(demo::OTHER.account);
  merchant.account = merchant.profile[proto::user::USER_FILED_USER_NAME] = "13800001000";
  for (const char* account :
       {" 13800001000", "+86 138 0000 1000", "\u202d138-0000-1000\u202c\n", "１３８００００１０００"})
    logIn({account, demo::OTHER.uid, demo::OTHER.trade});
  for (const char* account : {" shenghuo ", "shenghuo\n", "\u202dshenghuo\u202c"})
    logIn({account, demo::SHOP.uid, demo::SHOP.trade});
}

INSTANTIATE_TEST_SUITE_P(Each, Typing, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora

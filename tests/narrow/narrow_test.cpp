// Tests that a text which is whole in a wide window is not cut off in a narrow one, on the screens in driver/Roads.h.
//
// Also compares the texts, pictures and colours of each screen, and the calls that the app has sent, with an earlier
// run, which is stored in record/. This finds wrong texts, such as another merchant's name. After an intended change,
// renew the record, and look through the differences:
//
//   VELMORA_RECORD=1 build/quick/tests/test_narrow && git diff tests/narrow/record
#include <cxxabi.h>

#include "driver/Roads.h"
#include "driver/Sight.h"
#include "localserver/World.h"
#include "runtime/Clock.h"
#include "runtime/ListBase.h"
#include "runtime/Picture.h"
#include "runtime/TextLabel.h"
#include "ui/component/Group.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr QRgb PAPER = 0xFFFFFF;
constexpr int WIDE = 720, NARROW = 532, ALL_OF_A_LIST = 2600;

// Texts that may be cut off in a narrow window, mostly long ones by merchants, customers and servers. An empty `text`
// stands for all texts in the widget. Even there, the end of a TailedLabel must be visible.
struct Exception {
  const char *widget, *text = "";
};
constexpr Exception MAY_END_EARLY[] = {
    {"AppointmentDetailView"},
    {"AppointmentViewRender"},
    {"CarQuickBusinessListSkin", "汽车服务中心"},
    {"ChatPostListItemRenderer"},
    {"CollectCarDetailView", "(商家)"},
    {"CollectCarListItemRenderer"},
    {"CompanyInfoGroup"},
    {"CRMCustomerListRenderer"},
    {"DetailEntryRow"},
    {"FangKeZuJiListRenderer"},
    {"FoldedJobs"},
    {"ListingRow"},
    {"NewTimeLst"},
    {"NormalHouseRenderer"},
    {"ParmComboBox"},
    {"ParmDateComboBox"},
    {"PComboBox", "五险一金"},
    {"PComboBox", "路"},
    {"QFYDisposeHouseListRenderer"},
    {"RecommendListRenderer"},
    {"SHCommentListRanderer"},
    {"SHManagermentRanderer"},
    {"SystemMessageRenderer", " ..."},
    {"ZFVipHouseListView", "库存房源"},
    {"ESFVipHouseListView", "库存房源"},
    {"ZhiNengTuiJianView", "10分钟内"},
    {"ZPJobListExtItemRenderer"},
    {"ZPRecruitClientOPtionItem", "路"},
    {"ZPRecruitJobsListItemRenderer"},
    {"ZPTalentSelectionItemRenderer"},
};

QString classOf(const Element& element) {
  const std::unique_ptr<char, decltype(&std::free)> name(
      abi::__cxa_demangle(typeid(element).name(), nullptr, nullptr, nullptr), &std::free);
  return QString(name.get()).section("::", -1);
}

// Returns the classes of the widgets that contain the element, beginning with the innermost.
QStringList widgetsAround(const Element& element) {
  QStringList widgets;
  for (const Element* one = element.parent(); one; one = one->parent()) widgets += classOf(*one);
  return widgets;
}

bool mayEndEarly(const TextLabel& label, const QString& text) {
  const Element& line = *label.parent()->parent();
  if (classOf(line) == "TailedLabel" && line.childAt(0).get() != label.parent()) return false;
  const QStringList widgets = widgetsAround(label);
  return std::ranges::any_of(
      MAY_END_EARLY, [&](const Exception& one) { return widgets.contains(one.widget) && text.contains(one.text); });
}

bool endsEarly(const TextLabel& label) {
  TextStyle style = label.style();
  if (!style.wrap) return label.block().preferredSize().width() > label.width() + 1;
  const int most = std::exchange(style.maxLines, 0);
  TextBlock whole = label.block();
  whole.setStyle(style);
  return most > 0 && whole.lineCount(label.width()) > most;
}

// Whether the text extends to the left or right beyond the stage, or beyond a widget that clips its contents.
bool isBeyondTheEdge(const TextLabel& label) {
  const double text = label.block().preferredSize(label.width()).width(), room = label.width() - text;
  const TextStyle::Align align = label.style().align;
  const double from = align == TextStyle::CENTER ? room / 2 : align == TextStyle::RIGHT ? room : 0;
  const double left = label.toStage({from, 0}).x(), right = label.toStage({from + text, 0}).x();
  for (const Element* one = label.parent(); one; one = one->parent())
    if ((one->clipped() || !one->parent()) &&
        (left < one->toStage({0, 0}).x() - 1 || right > one->toStage({one->width(), 0}).x() + 1))
      return true;
  return false;
}

class Reader : public Traveller {
 public:
  explicit Reader(const Journey& journey) : Traveller(journey, true) {}

  // Returns the different calls, except those for pictures, each with the names of its fields. Leaves out fields that
  // are empty or 0. Also leaves out "random", which is 0 in a few runs, and "pc_code", which is empty on a computer
  // without a network card.
  QStringList asked() {
    std::set<QString> asked;
    for (const localserver::Call& call : server.calls.asked()) {
      if (call.name.endsWith(".jpg")) continue;
      QStringList fields = call.values.uniqueKeys();
      fields.removeIf([&](const QString& field) {
        return field == "random" || field == "pc_code" || QStringList{"", "0"}.contains(call.values.value(field));
      });
      asked.insert(call.name + ": " + fields.join(' '));
    }
    return {asked.begin(), asked.end()};
  }
  // Returns the texts of the screen, with an empty text before and after each list row. Then lists the colours and the
  // app's own pictures on the screen, and how often each is there.
  QStringList texts() {
    const Sight sight(stage());
    QStringList texts;
    const Element* last = nullptr;
    std::map<QString, int> colours;
    for (const Sight::Thing& thing : sight.texts()) {
      const Element* row = thing.element;
      while (row && !dynamic_cast<const ItemRenderer*>(row)) row = row->parent();
      if (std::exchange(last, row) != row) texts += "";
      texts += thing.text;
      if (const auto* const label = dynamic_cast<const TextLabel*>(thing.element))
        ++colours[QColor(label->style().color).name()];
      const BackgroundContainer* plate = nullptr;
      for (row = thing.element; row && !plate; row = row->parent())
        plate = dynamic_cast<const BackgroundContainer*>(row);
      if (plate && plate->backgroundColor() != PAPER) ++colours[QColor(plate->backgroundColor()).name()];
    }
    texts += "";
    QString counts = "colours:";
    for (const auto& [colour, count] : colours) counts += QString(" %1 x%2").arg(colour).arg(count);
    texts += counts;
    std::map<QString, int> pictures;
    for (const Sight::Thing& thing : sight.seen(a<Picture>())) {
      const QString source = static_cast<const Picture*>(thing.element)->source().section('#', 0, 0);
      if (source.startsWith("resource")) ++pictures[source.section('/', -1)];
    }
    for (const auto& [name, count] : pictures) texts += name + (count > 1 ? QString(" x%1").arg(count) : "");
    return texts;
  }

  // Returns the texts that are cut off in a window of this width, although they must not be.
  QStringList cutAt(int width) {
    stage().setSize(width, ALL_OF_A_LIST);
    rest();
    QStringList cut;
    for (const Sight::Thing& thing : Sight(stage()).texts()) {
      const auto* const label = dynamic_cast<const TextLabel*>(thing.element);
      if (!label || label->width() <= 0) continue;
      if (isBeyondTheEdge(*label) || (endsEarly(*label) && !mayEndEarly(*label, thing.text)))
        cut += thing.text + "   in " + widgetsAround(*label).mid(0, 6).join(" < ");
    }
    return cut;
  }
};

// Compares the texts of each screen with those of an earlier run, which are stored in a file. Replaces what differs
// from run to run, such as "5分钟前" (5 minutes ago).
class Record {
 public:
  explicit Record(const QString& name) : file_(RECORDS "/" + name + ".txt") {
    if (renews_) return;
    EXPECT_TRUE(file_.open(QIODevice::ReadOnly));
    for (const QString& screen : QString::fromUtf8(file_.readAll()).split("\n\n")) {
      const QStringList lines = screen.trimmed().split('\n');
      before_[lines[0]] = lines.mid(1);
    }
  }
  ~Record() {
    if (!renews_) return;
    QDir().mkpath(RECORDS);
    EXPECT_TRUE(file_.open(QIODevice::WriteOnly));
    file_.write(written_.toUtf8());
  }

  void see(const QString& road, QStringList texts) {
    // This list shows phone calls from a file with fixed dates. Their distance from today differs from day to day, so
    // timeless() must leave it out.
    const bool isFiled = road == "客户";
    for (QString& text : texts) text = timeless(text.simplified(), isFiled);
    const QStringList rows = texts.join('\n').split(QRegularExpression("\n\n+"), Qt::SkipEmptyParts);
    texts.removeAll("");
    written_ += road + '\n' + texts.join('\n') + "\n\n";
    if (renews_ || before_[road] == texts) return;
    QStringList gone = before_[road], added = texts;
    for (const QString& text : before_[road]) added.removeOne(text);
    for (const QString& text : texts) gone.removeOne(text);
    // Rows may change places, since several can have the same time. But the texts of a row must stay together.
    const QString before = '\n' + before_[road].join('\n') + '\n';
    if (gone.isEmpty() && added.isEmpty())
      for (const QString& row : rows)
        if (!before.contains('\n' + row.trimmed() + '\n')) added += row.simplified();
    if (gone.isEmpty() && added.isEmpty()) return;
    ADD_FAILURE() << qPrintable(road) << " no longer reads: " << qPrintable(gone.join(" | "))
                  << "\n  but: " << qPrintable(added.join(" | "))
                  << "\nIf that is wanted, VELMORA_RECORD=1 renews the record.";
  }

 private:
  // Replaces the times and dates in a text that depend on when the test runs. Dates become their distance from today.
  // Of the times of day, only 12:00 to 12:59 are replaced, since the phone's clock starts at noon.
  static QString timeless(const QString& text, bool isFiled) {
    static const QRegularExpression DAY(
        R"((?<![\d.])(?|(20\d\d)[-./年](\d\d?)[-./月]|()(\d\d?)[-/月])(\d\d?)日?(?![\d年]))");
    static const QRegularExpression SINCE(
        R"(12:\d\d(:\d\d)?|\d+分钟前?|(?<=还有 )\d+[分秒]|\d{1,2}月|20[12]\d(?!\d)|刚刚|周[一二三四五六日]|星期.|附近\d+人)");
    constexpr int HALF_A_YEAR = 183;
    QString told;
    qsizetype end = 0;
    for (const auto& found : DAY.globalMatch(text)) {
      const QString year = found.captured(1);
      QDate day(year.isEmpty() ? today().year() : year.toInt(), found.captured(2).toInt(), found.captured(3).toInt());
      if (!day.isValid()) continue;
      if (year.isEmpty() && std::abs(today().daysTo(day)) > HALF_A_YEAR) day = day.addYears(day < today() ? 1 : -1);
      told += text.mid(end, found.capturedStart() - end) + (isFiled ? "#" : QString("#%1").arg(today().daysTo(day)));
      end = found.capturedEnd();
    }
    told += text.mid(end);
    return told.replace(SINCE, "#");
  }

  const bool renews_ = qEnvironmentVariableIsSet("VELMORA_RECORD");
  QFile file_;
  QMap<QString, QStringList> before_;
  QString written_;
};

class Narrow : public testing::TestWithParam<Journey> {};

TEST_P(Narrow, NothingIsCutThatIsWholeInAWideWindow) {
  Reader merchant(GetParam());
  Record record(GetParam().merchant.account);
  for (const QString& road : GetParam().roads) {
    const QStringList taps = road.split(" > ");
    merchant.walk(taps);
    merchant.tapOn(taps.last());
    merchant.clear();
    const QStringList cutAnyway = merchant.cutAt(WIDE);
    record.see(road, merchant.texts());
    for (const QString& text : merchant.cutAt(NARROW))
      EXPECT_TRUE(cutAnyway.contains(text)) << road.toStdString() << ": " << text.toStdString();
    merchant.stage().setSize(WIDE, 1280);
    merchant.rest();
  }
  record.see("calls", merchant.asked());
}

// Leaves each screen open from noon until eight on the next morning. A time like "11:30" must then have a date, since
// it was yesterday. Figures that the server counts by the day must be requested again.
TEST_P(Narrow, WhatIsLeftOpenOverNightTellsNoTimeOfYesterdayAsTodays) {
  constexpr qint64 HOUR_MS = 3'600'000;
  static const QRegularExpression DATED(R"(\d[-./日]\d* ?\d\d:\d\d(:\d\d)?|\d\d:\d\d至\d\d:\d\d)"),
      HOUR(R"(\d\d:\d\d)"), OF_A_DAY("[今昨明][日天]|竞价");
  Reader merchant(GetParam());
  const std::vector<localserver::Call>& calls = merchant.server.calls.asked();
  for (const QString& road : GetParam().roads) {
    // Skip these lists: the app shows their times exactly as the server has written them, so it cannot add a date.
    if (road.startsWith("急求急售") || road == "管理 > 职位管理") continue;
    const QStringList taps = road.split(" > ");
    merchant.walk(taps);
    const size_t opening = calls.size();
    merchant.tapOn(taps.last());
    merchant.clear();
    const size_t night = calls.size();
    const qint64 noon = Clock::instance().now();
    Clock::instance().setManualTime(noon + 20 * HOUR_MS);  // as if the device had slept since noon
    merchant.wait(61);
    const QString now = TimeShift::ShowTime(Clock::instance().now());
    for (QString text : merchant.texts())
      for (const auto& hour : HOUR.globalMatch(text.remove(DATED)))
        EXPECT_LE(hour.captured(), now) << road.toStdString() << ": " << text.toStdString();
    QStringList read, readAnew;
    for (size_t i = opening; i < calls.size(); ++i)
      if (!calls[i].name.startsWith("/logreport")) (i < night ? read : readAnew) += calls[i].name;
    const auto isAnew = [&](const QString& call) { return readAnew.contains(call); };
    if (!read.isEmpty() && !merchant.texts().filter(OF_A_DAY).isEmpty()) {
      EXPECT_TRUE(std::ranges::any_of(read, isAnew)) << road.toStdString();
    }
    Clock::instance().setManualTime(noon + 24 * HOUR_MS);
  }
}

INSTANTIATE_TEST_SUITE_P(Each, Narrow, testing::ValuesIn(JOURNEYS.begin(), JOURNEYS.end() - 1),
                         [](const auto& one) { return one.param.merchant.account; });

}  // namespace
}  // namespace velmora

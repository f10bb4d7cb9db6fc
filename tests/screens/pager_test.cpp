/*
 * Drives a paged list on a simulated stage with replies given by hand, and checks which pages it
 * requests, which cars it holds and where its rows stand. A test opens the list with show(),
 * causes requests by gestures or direct calls, and settles the latest one with answer() or fail().
 * For a reply that comes too late, it keeps the older token and hands that to answer(). Comparing
 * pages(), the history of requests, with listed(), the present rows, tells a dropped page from one
 * that was not requested.
 */
#include "ScreenTest.h"
#include "screens/PagedList.h"
#include "screens/RecordRow.h"

namespace velmora {
namespace {

struct Car : PullDropListDataItem {
  int number = 0;
  bool isChosen = false;
};

// idOf() gives the key by which the tests find, remove, change and choose a record, so car 5 is
// "5". Two Car objects with the same number therefore stand for the same record.
struct CarRow : RecordRow<Car> {
  CarRow() : RecordRow(200) {}
  static QString idOf(const Car& car) { return QString::number(car.number); }
  void show(const Car& car) override { title->setText(QString("车%1").arg(car.number)); }
  // The base class is constructed before this member, so content can already be used here.
  const std::shared_ptr<Label> title = content->add<Label>();
};

// The same constant starts the request, reads the query back in pages() and types the reply in
// answer(), which keeps the three in agreement.
constexpr PageRequest<Car, QString> GET_CARS{"get_cars"};

class Paged : public ScreenTest {
 protected:
  void show(const Paging& paging = {.pageSize = 10, .empty = "没有车"}) {
    cars = open<Screen>("收车")->body->add<PagedList<CarRow, QString>>(GET_CARS, paging);
  }
  static std::shared_ptr<Car> car(int number) {
    const auto made = std::make_shared<Car>();
    made->number = number;
    return made;
  }
  // Answers the last request, or `token`, with the cars `from` to `to`.
  static void answer(int from, int to, HandleTokenPtr token = nullptr) {
    Page<Car> page;
    // With from greater than to the loop does not run, so answer(1, 0) sends an empty page.
    for (int number = from; number <= to; ++number) page.rows.push_back(car(number));
    (token ? token : asked().back())->result(GET_CARS, page);
    frames(2);
  }
  static void fail() { asked().back()->result(Failure{ResultCode::FAIL_NETWORK}); }
  static QStringList pages() {
    QStringList all;
    for (const auto& token : asked()) {
      const PageQuery<QString>& page = token->carried(GET_CARS);
      // The size is written only if it exceeds 10, the page size of most tests. Page 2 of the
      // filter 北京 reads "北京2", and a first page enlarged to 20 rows reads "1 to 20".
      all << page.filter + QString::number(page.number) + (page.size > 10 ? QString(" to %1").arg(page.size) : "");
    }
    return all;
  }
  static QList<int> range(int from, int to) {
    QList<int> all(to - from + 1);
    std::iota(all.begin(), all.end(), from);
    return all;
  }
  QList<int> listed() const {
    QList<int> all;
    for (const auto& one : cars->records()) all << one->number;
    return all;
  }
  // Moves the finger in ten equal steps with two frames after each, so that the list sees a
  // gradual drag. The finger then rests for 0.2 seconds before it lifts, and the last wait lets
  // the movement settle.
  void drag(double from, double to) {
    stage->touchDown({400, from});
    for (int step = 1; step <= 10; ++step) {
      stage->touchMove({400, from + (to - from) * step / 10});
      frames(2);
    }
    seconds(0.2);
    stage->touchUp({400, to});
    seconds(0.5);
  }
  void scrollToEnd() {
    // Starts 100 short of the end, then drags up by 300, so the finger travels further than the
    // list has left to scroll.
    cars->list->list->scrollTo(cars->list->list->maxScrollPosition() - 100);
    drag(1000, 700);
  }
  void pull() {
    cars->list->list->scrollTo(0);
    drag(300, 900);
  }

  std::shared_ptr<PagedList<CarRow, QString>> cars;
};

// The failed page 2 is requested again under the same number. Its reply repeats cars 9 and 10, so
// it adds eight rows: 10 + 8 + 3 = 21. The page of three is shorter than 10 and thus the last,
// which is why the final scroll adds no request.
TEST_F(Paged, CountsOnlyThePagesThatCameAndListsNoRowTwice) {
  show();
  answer(1, 10);
  scrollToEnd();
  fail();
  EXPECT_EQ(takeHint(), "网络不给力，请重试");
  seconds(2);
  scrollToEnd();
  answer(9, 18);  // two new cars have pushed the others down
  scrollToEnd();
  answer(19, 21);
  scrollToEnd();
  EXPECT_EQ(pages(), (QStringList{"1", "2", "2", "3"}));
  EXPECT_EQ(listed(), range(1, 21));
  EXPECT_EQ(cars->list->data()->count(), 21);
}

TEST_F(Paged, AnEmptyPageAndTheHintAboveItHaveWordsOfTheirOwnUnlessTheServerGivesAReason) {
  show({.failed = "车源未能加载", .failedHint = "网络不给力"});
  // Each pass ends with reload(), so a new request is waiting for the next failure, including the
  // one after the loop. An empty reason selects the list's own words, which differ between the
  // notice and the hint.
  for (const char* const reason : {"", "今天休息"}) {
    asked().back()->result(Failure{ResultCode::FAIL_OTHER_SERVER, reason});
    EXPECT_EQ(cars->notice(), *reason ? reason : "车源未能加载");
    EXPECT_EQ(takeHint(), *reason ? reason : "网络不给力");
    cars->reload();
  }
  asked().back()->result(Failure{ResultCode::FAIL_OTHER_SERVER, "今天<br/>休息"});
  const Label* const label = labelOf("今天<br/>休息", *cars);
  ASSERT_TRUE(label);
  EXPECT_TRUE(label->hasHtmlText);
}

TEST_F(Paged, ARefreshDropsThePageThatItOvertookAndAFailedOneChangesNothing) {
  show();
  answer(1, 10);
  scrollToEnd();
  // This is the request for page 2, kept because the refresh below becomes the last one asked.
  const auto overtaken = asked().back();
  pull();
  answer(11, 20, overtaken);
  fail();
  EXPECT_EQ(takeHint(), "网络不给力，请重试");
  EXPECT_FALSE(labelOf("刷新成功", *cars));
  EXPECT_EQ(listed(), range(1, 10));
  seconds(2);
  // The failed refresh has not moved the paging on, so this requests page 2 again. The two cars it
  // brings end the list until the next successful refresh.
  scrollToEnd();
  answer(11, 12);
  pull();
  seconds(12);  // the prompt of a refresh stays until its request has ended
  answer(101, 110);
  EXPECT_TRUE(labelOf("刷新成功", *cars));
  EXPECT_EQ(listed(), range(101, 110));
  seconds(1);
  // The refresh has also reset the paging: page 2 can be requested although a short page had ended
  // the list before.
  scrollToEnd();
  EXPECT_EQ(pages(), (QStringList{"1", "2", "1", "2", "1", "2"}));
}

TEST_F(Paged, OnlyTheRowsOfTheLastFilterShow) {
  // With loadsAtOnce off, the first request waits for setFilter(). Page numbers begin at 0 here,
  // so the page after the first is "广州1".
  show({.pageSize = 10, .firstPage = 0, .loadsAtOnce = false});
  EXPECT_TRUE(pages().empty());
  cars->setFilter("北京");
  answer(1, 3);
  cars->setFilter("上海");
  EXPECT_TRUE(listed().empty());
  const auto overtaken = asked().back();
  cars->setFilter("广州");
  answer(21, 30);
  // The reply to 上海 comes after that of 广州 and must not add its cars 11 to 20.
  answer(11, 20, overtaken);
  scrollToEnd();
  EXPECT_EQ(listed(), range(21, 30));
  EXPECT_EQ(pages(), (QStringList{"北京0", "上海0", "广州0", "广州1"}));
}

TEST_F(Paged, SaysWhyItHasNoRowsAndCanBeLoadedAgain) {
  show();
  seconds(View::TIMEOUT_MS / 1000 + 1);
  EXPECT_EQ(cars->notice(), "请求超时，请重试");
  // An empty list gives the reason in its own area, so no hint appears as well.
  EXPECT_EQ(takeHint(), "");
  tap("重试");
  EXPECT_EQ(cars->notice(), "");
  // Ending the request without a reply must also leave the list with a retry button, which is
  // tapped next.
  asked().back()->destory();
  seconds(0.5);  // otherwise it would be a double tap
  tap("重试");
  answer(1, 0);
  EXPECT_EQ(cars->notice(), "没有车");
  seconds(0.5);
  tap("刷新");
  answer(1, 1);
  int tapped = 0;
  cars->onTap = [&](const auto& one) { tapped += one->number; };
  tap("车1");
  EXPECT_EQ(tapped, 1);
  cars->remove("1");
  EXPECT_EQ(cars->notice(), "没有车");
  cars->prepend(car(5));
  cars->prepend(car(6));
  // Car 5 is already held, so prepending it again moves it to the top instead of listing it twice.
  cars->prepend(car(5));
  EXPECT_EQ(listed(), (QList<int>{5, 6}));
  EXPECT_EQ(cars->notice(), "");
}

TEST_F(Paged, WhatHasFailedIsLoadedWhenTheLineIsBack) {
  UserSession& session = UserSession::instance();
  show();
  fail();
  session.lineChanged(true);
  answer(1, 10);
  EXPECT_EQ(listed(), range(1, 10));
  session.lineChanged(false);
  // Nothing has failed since the last load, so the returning line causes no request. After the
  // failure of page 2 below, it requests just that page.
  session.lineChanged(true);
  EXPECT_EQ(pages(), (QStringList{"1", "1"})) << "it has them";
  scrollToEnd();
  fail();
  session.lineChanged(true);
  answer(11, 13);
  EXPECT_EQ(listed(), range(1, 13));
  EXPECT_EQ(pages(), (QStringList{"1", "1", "2", "2"}));
  session.end();
}

TEST_F(Paged, APageThatComesAfterItsTimeOutFillsTheListUnlessHeHasGoneOn) {
  const auto late = [] { seconds(View::TIMEOUT_MS / 1000 + 1); };
  show();
  late();
  EXPECT_EQ(cars->notice(), "请求超时，请重试");
  // The list has already given up this request, but nothing has replaced it, so its page is still
  // welcome.
  answer(1, 10);
  EXPECT_EQ(cars->notice(), "");
  scrollToEnd();
  late();
  EXPECT_EQ(takeHint(), "请求超时，请重试");
  answer(11, 20);
  EXPECT_EQ(listed(), range(1, 20));
  pull();
  late();
  cars->list->list->scrollTo(500);  // the merchant reads on
  // These ten cars would replace the rows under the reader, so the late refresh is dropped once he
  // has scrolled.
  answer(-9, 0);
  EXPECT_EQ(listed(), range(1, 20));
  cars->setFilter("上海");
  late();
  const auto overtaken = asked().back();
  cars->setFilter("广州");
  answer(31, 33, overtaken);
  EXPECT_TRUE(listed().empty());
  answer(41, 43);
  EXPECT_EQ(listed(), range(41, 43));
}

TEST_F(Paged, SkipsNoRowThatMovedUpWhenAnotherWasRemoved) {
  show();
  answer(1, 10);
  // Now the server's first page is 2 to 11 and its second starts with 12. Nine rows are left, so
  // the list requests page 1 again, takes car 11 from it and ignores the nine it has.
  cars->remove("1");
  scrollToEnd();
  answer(2, 11);
  scrollToEnd();
  answer(12, 15);
  EXPECT_EQ(pages(), (QStringList{"1", "1", "2"}));
  EXPECT_EQ(listed(), range(2, 15));
}

// The second page comes too late: row 1 was removed meanwhile, so this page begins with row 12 and not with row 11. The
// list must not accept the page, or row 11 would be missing.
TEST_F(Paged, SkipsNoRowWhereAPageThatWasGivenUpComesAfterARemoval) {
  show();
  answer(1, 10);
  scrollToEnd();
  seconds(View::TIMEOUT_MS / 1000 + 1);
  cars->remove("1");
  answer(12, 21);
  // Car 11 is still missing, and the next scroll has to fetch it.
  EXPECT_EQ(listed(), range(2, 10));
  seconds(1);
  scrollToEnd();
  answer(2, 11);
  EXPECT_EQ(listed(), range(2, 11));
}

TEST_F(Paged, ARefreshBringsAsManyRowsAsAreShown) {
  show({.pageSize = 10, .refresh = Paging::SHOWN_ROWS});
  answer(1, 10);
  scrollToEnd();
  answer(11, 20);
  // This leaves 19 rows. The refresh rounds up to whole pages and requests 20.
  cars->remove("3");
  cars->list->list->scrollTo(1000);
  cars->refresh();
  answer(101, 120);
  EXPECT_EQ(listed(), range(101, 120));
  EXPECT_EQ(cars->list->list->scrollPosition(), 1000);
  scrollToEnd();
  answer(121, 130);
  pull();
  answer(201, 215);  // fewer than requested: the server has a limit
  // Only 15 rows came, which is one whole page of 10 and a half, so the next request is page 2.
  // Its cars 211 to 215 are known already and just 216 to 220 are added.
  scrollToEnd();
  answer(211, 220);
  EXPECT_EQ(listed(), range(201, 220));
  EXPECT_EQ(pages(), (QStringList{"1", "2", "1 to 20", "3", "1 to 30", "2"}));
}

TEST_F(Paged, WhatComesAndGoesElsewhereMovesNoRowThatHeReads) {
  show({.pageSize = 10, .refresh = Paging::SHOWN_ROWS});
  const ListBase& list = *cars->list->list;
  const auto placeOf = [&](int number) {
    const auto row = list.rowAt(int(listed().indexOf(number)));
    // NAN equals nothing, itself included, so a row that is not there cannot pass the comparisons
    // below.
    return row ? row->y() : NAN;
  };
  QList<int> there = range(1, 20);
  const auto readAnew = [&] {
    Page<Car> page;
    for (const int number : there) page.rows.push_back(car(number));
    cars->refresh();
    asked().back()->result(GET_CARS, page);
    frames(2);
  };
  readAnew();
  cars->list->list->scrollTo(1050);  // the sixth car is the first visible one
  frames(2);
  const double place = placeOf(8);
  there = range(-1, 20);
  readAnew();
  EXPECT_EQ(placeOf(8), place) << "two are new";
  for (const int gone : {1, 2, 4}) there.removeOne(gone);
  readAnew();
  EXPECT_EQ(placeOf(8), place) << "three have gone";
  for (const int gone : {6, 7}) there.removeOne(gone);
  there.prepend(-2);
  readAnew();
  EXPECT_EQ(placeOf(8), place) << "so have two that he saw";
  // The cars are now -2, -1, 0, 3, 5, 8, and so on, with car 3 the first visible one. Were the
  // list to hold on to car 3, it would jump to the top with it. Car 8 keeps its index of 5, and
  // its place.
  there.move(there.indexOf(3), 0);
  readAnew();
  EXPECT_EQ(placeOf(8), place) << "the first that he saw was refreshed, and stands at the top";
}

TEST_F(Paged, WhatIsNewAtTheTopWaitsForWhoReadsFurtherDown) {
  show();
  answer(1, 10);
  cars->refreshAtTop();
  answer(0, 9);
  cars->list->list->scrollTo(500);
  cars->refreshAtTop();
  // The refresh is put off while the list is scrolled down, and scrolling back to 0 sends it. Once
  // answered it is spent, so the next trip down and up requests nothing.
  EXPECT_EQ(pages(), (QStringList{"1", "1"}));
  cars->list->list->scrollTo(0);
  answer(-1, 8);
  EXPECT_EQ(listed(), range(-1, 8));
  cars->list->list->scrollTo(500);
  cars->list->list->scrollTo(0);
  EXPECT_EQ(pages(), (QStringList{"1", "1", "1"}));

  cars->refreshAtTop();
  cars->list->list->scrollTo(500);  // the merchant scrolls before the answer comes
  answer(-2, 7);
  EXPECT_EQ(cars->list->list->scrollPosition(), 500);
  // The reply is held back because the rows are no longer at the top. The wish for a refresh
  // remains, and the return to 0 further down requests page 1 anew.
  EXPECT_EQ(listed(), range(-1, 8));
  scrollToEnd();
  EXPECT_EQ(pages().last(), "2") << "he reads on";
  answer(9, 18);
  EXPECT_EQ(listed(), range(-1, 18));
  cars->list->list->scrollTo(0);
  answer(-2, 7);
  EXPECT_EQ(listed(), range(-2, 7));

  pull();
  cars->refreshAtTop();
  // Unlike before, the merchant pulled for this refresh himself, so its page is taken even though
  // he has scrolled away.
  cars->list->list->scrollTo(500);
  answer(-3, 6);
  EXPECT_EQ(listed(), range(-3, 6)) << "he has asked for it";
}

TEST_F(Paged, ATapIsForTheRowThatItWasBegunOn) {
  show();
  int tapped = 0;
  cars->onTap = [&](const std::shared_ptr<Car>& car) { tapped = car->number; };
  answer(1, 10);
  // Puts a finger on the middle of the first row, changes the list, and lifts it half a second
  // later. Until then the rows must stay in place, and the tap must report the car that was first
  // when the finger came down.
  const auto tapDuring = [&](const std::function<void()>& change) {
    const double top = cars->list->list->rowAt(0)->toStage({0, 0}).y();
    const int first = cars->records().front()->number;
    stage->touchDown({400, top + 100});
    change();
    seconds(0.5);
    EXPECT_EQ(cars->list->list->rowAt(0)->toStage({0, 0}).y(), top);
    stage->touchUp({400, top + 100});
    EXPECT_EQ(std::exchange(tapped, 0), first);
    // Wait: right after rows have moved by themselves, a tap counts for the row that was in its place before.
    seconds(0.5);
  };
  tapDuring([&] {
    cars->refreshAtTop();
    answer(0, 9);
  });
  EXPECT_EQ(listed(), range(0, 9));
  tapDuring([&] { cars->prepend(car(-1)); });
  EXPECT_EQ(listed(), range(-1, 9));
  tapDuring([&] {
    cars->refreshAtTop();
    fail();
  });
  EXPECT_EQ(takeHint(), "") << "he has not asked";
}

TEST_F(Paged, ARefreshMayJoinTheRowsThatAreHeld) {
  show({.pageSize = 10, .refresh = Paging::MERGED});
  answer(11, 20);
  scrollToEnd();
  answer(21, 30);
  pull();
  answer(9, 18);
  // Cars 11 to 18 link the new page to the held rows, so only 9 and 10 are added on top.
  EXPECT_EQ(listed(), range(9, 30));
  scrollToEnd();
  answer(29, 38);
  pull();
  // There are so many new cars that the first page does not reach the known ones.
  answer(-20, -11);
  EXPECT_EQ(listed(), range(-20, -11) + range(9, 38));
  // Between -11 and 9 there is a gap, so paging starts over below the new first page: the request
  // is for page 2, not for the page after the 30 held cars.
  scrollToEnd();
  answer(-10, -1);
  EXPECT_EQ(pages(), (QStringList{"1", "2", "1", "3", "1", "2"}));
}

TEST_F(Paged, AShortPageIsTheLastOnlyWhereTheListSaysSo) {
  show({.pageSize = 10, .end = Paging::EMPTY_PAGE});
  answer(1, 8);
  // Eight rows of ten do not end this list. Only the empty third page does, so the last scroll
  // requests nothing.
  scrollToEnd();
  answer(9, 12);
  scrollToEnd();
  answer(1, 0);
  seconds(3);
  scrollToEnd();
  EXPECT_EQ(pages(), (QStringList{"1", "2", "3"}));
}

TEST_F(Paged, ARowFollowsItsRecordAlsoWhenThatWasTakenOutOrIsOnItsWay) {
  show();
  answer(1, 10);
  scrollToEnd();
  cars->remove("4");
  cars->prepend(car(4));
  EXPECT_EQ(listed().first(), 4);
  answer(4, 13);
  EXPECT_EQ(listed().count(4), 1);
  scrollToEnd();
  // Car 15 is not held yet. Its id alone marks the page on its way as possibly outdated, so even a
  // change that does nothing counts.
  cars->change("15", [](Car&) {});
  // This page may show car 15 as it was before the change. So the list drops the page and requests it again.
  answer(14, 23);
  EXPECT_FALSE(cars->find("15"));
  answer(14, 23);
  cars->change("15", [](Car& car) { car.number = 99; });
  // The change altered the number from which the id is made, and the record must be found under
  // the new id.
  EXPECT_TRUE(cars->find("99"));
}

TEST_F(Paged, WhatHeHasChosenStaysWhenTheRowIsReadAnew) {
  show();
  answer(1, 10);
  cars->choose("5", [](Car& car) { car.isChosen = true; });
  pull();
  // These are new Car objects with isChosen false, so the list has to carry the mark over from the
  // old record by id.
  answer(1, 10);
  EXPECT_TRUE(cars->find("5")->isChosen);
}

TEST_F(Paged, FillsItsHeightByItselfButNotFromAServerThatRepeatsItself) {
  show({.pageSize = 2});
  answer(1, 2);
  answer(3, 4);
  // The third page is full but brings no new car. If the list went on because its height is not
  // filled, it would send requests without end.
  answer(3, 4);
  seconds(5);
  EXPECT_EQ(pages(), (QStringList{"1", "2", "3"}));
  EXPECT_EQ(listed(), range(1, 4));
}

TEST_F(Paged, GoesOnUnderAnotherScreenWithoutDisturbingIt) {
  show();
  asked();
  open<Screen>("聊天");
  answer(1, 10);
  cars->refresh();
  // The list works on while covered, but a hint would appear over the chat, so the failure stays
  // silent. The hidden tab below follows the same rule.
  fail();
  EXPECT_EQ(takeHint(), "");
  goBack();
  EXPECT_EQ(listed(), range(1, 10));
  cars->refresh();
  cars->setVisible(false);  // the merchant has selected another tab
  fail();
  EXPECT_EQ(takeHint(), "");
}

TEST_F(Paged, CanStillBeUsedByACallbackThatHasClosedItsScreen) {
  const auto screen = open<Screen>("收车");
  cars = screen->body->add<PagedList<CarRow, QString>>(GET_CARS, Paging{});
  // The rows are in place before onPage runs, so find() succeeds in it. Once the screen is closed,
  // prepend() and remove() leave the records alone, and the fixture's pointer keeps the list
  // object alive for the checks.
  cars->onPage = [&](const Page<Car>&) {
    screen->close();
    cars->prepend(car(9));
    cars->remove("1");
    EXPECT_TRUE(cars->find("2"));
  };
  // Cover the list's screen. If onPage closes a covered screen, the screen is destroyed at once, while the list still
  // handles its page.
  open<Screen>("聊天");
  answer(1, 3);
  EXPECT_TRUE(cars->destroyed());
  EXPECT_EQ(listed(), range(1, 3));
}

}  // namespace
}  // namespace velmora

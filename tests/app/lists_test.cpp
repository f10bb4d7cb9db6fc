// Tests every list that loads pages: what a refresh reads, which page is the last, and whether the rows follow changes.
#include <cxxabi.h>
#include <link.h>

#include "businesspay/coupons/Coupons.h"
#include "car/board/QuickBusiness.h"
#include "car/posts/CarListEvent.h"
#include "car/sourcing/list/CollectCars.h"
#include "chat/ChatEvents.h"
#include "chat/leads/LeadEvents.h"
#include "chat/leads/answer/AnswerRequests.h"
#include "chat/picker/ChatPostList.h"
#include "crm/CRMCustomerEvents.h"
#include "crm/messages/CRMHouseResourceListModel.h"
#include "driver/Story.h"
#include "house/ListingEvents.h"
#include "house/checkin/CheckIn.h"
#include "house/listings/HousePostLstData.h"
#include "house/listings/VipHouseListViewEvent.h"
#include "house/owners/Owners.h"
#include "model/ClientRecommendData.h"
#include "posting/myposts/OwnPostsModel.h"
#include "screens/Pager.h"
#include "screens/ScreenController.h"
#include "shenghuo/appointments/AppointmentModel.h"
#include "shenghuo/comments/Comments.h"
#include "shenghuo/posts/ManagementInfoModel.h"
#include "sql/proxy/MarkProxy.h"
#include "zp/ZPEvents.h"
#include "zp/jobs/list/JobList.h"
#include "zp/resumes/ZPResumeModel.h"
#include "zp/search/ResumeSearch.h"

namespace velmora {
namespace {

// Replaces a list's model: the test answers the requests itself.
struct ListHand : AbstractLogicModel {
  // Only stores the request. It stays open until the test answers it, so a test can let something
  // happen between request and answer. The newest request is the last one.
  void req(const HandleTokenPtr& token) override { tokens.push_back(token); }
  std::vector<HandleTokenPtr> tokens;
};

// Reads and answers the page requests of one list, whatever type its records have.
struct ListPages {
  std::function<std::pair<int, int>(const HandleToken&)> asked;  // returns page number and size
  std::function<void(HandleToken&, int from, int to)> answer;    // sends the records `from` to `to`
  // Maps the address of each record sent to its number. The map is shared, so that copies of
  // ListPages and the `answer` function inside them use the same one. An unknown address gives 0,
  // which is why the records are numbered from 1.
  std::shared_ptr<QHash<const Item*, int>> numbers = std::make_shared<QHash<const Item*, int>>();
};

// The type of a single record, taken from the pointers in the answer's `rows`.
template <class Answered>
using RecordOf = typename decltype(Answered::rows)::value_type::element_type;

// Hides the types of request and record behind two functions, so that lists with different records
// fit into one table. `number` writes a record's number into whatever field serves as its id.
template <class Filter, class Answered>
ListPages pagesOf(const ReadRequest<PageQuery<Filter>, Answered>& request,
                  const std::function<void(RecordOf<Answered>&, int)>& number) {
  ListPages pages;
  pages.asked = [request](const HandleToken& token) {
    const auto& query = token.carried(request);
    return std::pair(query.number, query.size);
  };
  pages.answer = [request, number, numbers = pages.numbers](HandleToken& token, int from, int to) {
    Answered page;
    // Both ends are included: 21 to 40 makes twenty records. If `to` is less than `from`, the page
    // is empty.
    for (int i = from; i <= to; ++i) {
      number(*page.rows.emplace_back(std::make_shared<RecordOf<Answered>>()), i);
      numbers->insert(page.rows.back().get(), i);
    }
    token.result(request, page);
  };
  return pages;
}

// The short form for records whose id is a string. Base is deduced separately, because the id may
// be declared in a base class of the record.
template <class Filter, class Answered, class Base>
ListPages pagesOf(const ReadRequest<PageQuery<Filter>, Answered>& request, QString Base::*id) {
  return pagesOf(request, [id](RecordOf<Answered>& record, int number) { record.*id = QString::number(number); });
}

struct AppList {
  const char* row;  // class that draws the list's rows
  Merchant merchant;
  // Leads from the screen after the login to the list, by taps or by an event that opens its
  // screen.
  std::function<void(Story&)> open;
  ListPages pages;
  // FIRST_PAGE reads one page and drops the rows behind it. MERGED also reads one page but keeps
  // those rows. SHOWN_ROWS asks for as many rows as the list holds, in one request.
  Paging::Refresh refresh = Paging::FIRST_PAGE;
  // With SHORT_PAGE, a page that is not full is the last one. With EMPTY_PAGE, the list asks for
  // another page after it.
  Paging::End end = Paging::SHORT_PAGE;
  // Broadcasts a change of the record with this id. Null if the test changes no record of this list.
  std::function<void(const QString& id)> change = {};
  // The text that the list shows after the change. If empty, the row must be removed, or the list loaded again.
  const char* shows = "";

  // Lets a failed test name the row class.
  friend std::ostream& operator<<(std::ostream& out, const AppList& list) { return out << list.row; }
};

// The types are deduced from the event alone. The arguments are then converted to them, so a call
// can pass braces or a plain string, as in {post} or "改了标题的车".
template <class... Carried>
void tellAll(const Event<Carried...>& event, const std::type_identity_t<Carried>&... carried) {
  Framework::getInstance().broadcast(event, carried...);
}

const std::vector<AppList>& appLists() {
  const auto row = [](const char* text) { return [text](Story& app) { app.tap(text); }; };
  // For lists that open with a guide: the second tap is on the guide's picture and must come
  // before the test uses the list.
  const auto rowAndGuide = [](const char* text, const char* guide) {
    return [=](Story& app) {
      app.tap(text);
      app.tap(icon(guide));
    };
  };
  // Résumés have a number as their id, so the short form for strings does not fit them.
  const auto resume = [](ZPResumeVo& one, int number) { one.resumeID = number; };
  static const std::vector<AppList> lists{
      {"AppointmentViewRender", demo::SHOP, row("我的预约"),
       pagesOf(SHEvent::APPOINTMENT_REFRESH_PAGE_ONE_LIST_REQUEST, &OrderVO::id), Paging::FIRST_PAGE,
       Paging::EMPTY_PAGE, [](const QString& id) { tellAll(SHEvent::APPOINTMENT_DECIDED, id, OrderVO::DENIED); },
       "已拒绝"},
      {"SHCommentListRanderer", demo::SHOP, row("我的评价"),
       pagesOf(CommentEvent::GET_COMMENT_NEW_INFO, &CommentInfoVO::commentid)},
      {"SHManagermentRanderer", demo::SHOP, row("管理"),
       pagesOf(ManagementEvent::GET_MANAGEMENT_NEW_INFO, &InfoManagerVO::id), Paging::FIRST_PAGE, Paging::SHORT_PAGE,
       [](const QString& id) {
         // A new object with nothing but the id. The list must find its row by the id, since the
         // object is not the one that it was sent.
         const auto post = std::make_shared<InfoManagerVO>();
         post->id = id;
         tellAll(ManagementEvent::DELETE_MANAGEMENT_INFO, {post}, {});
       }},
      {"CarQuickBusinessListSkin", demo::DEALER, row("急求急售"),
       pagesOf(CarQuickBusinessListEvent::GET_LIST_DATA, &QuickBusinessListVO::infoid), Paging::MERGED,
       Paging::EMPTY_PAGE, [](const QString& id) { tellAll(CarQuickBusinessListEvent::POST_DELETED, id); }},
      {"CarMyQuickBusinessListSkin", demo::DEALER,
       [](Story& app) {
         app.tap("急求急售");
         app.tap("管理急求");
       },
       pagesOf(CarQuickBusinessListEvent::GET_LIST_DATA, &QuickBusinessListVO::infoid), Paging::FIRST_PAGE,
       Paging::EMPTY_PAGE, [](const QString& id) { tellAll(CarQuickBusinessListEvent::POST_DELETED, id); }},
      {"MyPostListItemRenderer", demo::DEALER, row("车源管理"),
       pagesOf(CarListEvent::GET_MY_POST_LIST_DATA_EVENT, &MyPostListDataVo::postID), Paging::SHOWN_ROWS,
       Paging::SHORT_PAGE, [](const QString& id) { tellAll(IMEvent::UPDATE_CAR_POST_VIEW, id, "改了标题的车"); },
       "改了标题的车"},
      {"CollectCarListItemRenderer", demo::DEALER,
       [](Story& app) {
         // The mark must be set before the tap that opens the list.
         ASSERT_TRUE(MarkProxy::getInstance().updataMark("collectcar_view_guide", false));
         app.tap(icon("collectCarTabIconNorm.png"));
       },
       pagesOf(CollectCarEvent::REFRESH_COLLECT_CAR_LIST, &CollectCarListItemVO::infoid)},
      {"ListingRow", demo::BROKER, rowAndGuide("租房管理", "guideList.png"),
       pagesOf(VipHouseListViewEvent::GET_VIP_POSTLIST_EVENT, &HousePostLstData::tid), Paging::SHOWN_ROWS,
       Paging::SHORT_PAGE,
       [](const QString& id) {
         // Here, too, only the id links the listing to its row. The row stays and must show the
         // new state.
         const auto listing = std::make_shared<HousePostLstData>();
         listing->tid = id;
         tellAll(IMEvent::POST_STATUS_CHANGE_SUCCESS, listing, QString(PostLstStatusType::VIPPOST_PUSH));
       },
       "已推送"},
      {"QFYDisposeHouseListRenderer", demo::BROKER, rowAndGuide("抢房源", "guide/qfy.png"),
       pagesOf(HouseEvent::REFRESH_HOUSE_LIST, &House::hid), Paging::FIRST_PAGE, Paging::EMPTY_PAGE},
      {"BrokerHistoryListRenderer", demo::BROKER, [](Story&) { tellAll(HouseEvent::SHOW_REGISTRATION_HISTORY_EVENT); },
       pagesOf(HouseEvent::GET_REGISTRATION_HISTORY_DATA, &PastCheckIn::id)},
      {"NormalHouseRenderer", demo::OTHER, [](Story& app) { app.tap(icon("desk/post.png")); },
       pagesOf(OwnPostsEvent::GET_POSTS, &OwnPost::tid), Paging::SHOWN_ROWS, Paging::EMPTY_PAGE,
       [](const QString& id) {
         const auto post = std::make_shared<OwnPost>();
         post->tid = id;
         tellAll(OwnPostsEvent::DELETE_POST, {post}, {});
       }},
      {"CRMHouseResourceListRenderer", demo::BROKER,
       [](Story&) { tellAll(CRMCustomerEvents::SHOW_HOUSE_RESOURCE_LIST_VIEW, {"111"}); },
       pagesOf(CRMCustomerEvents::GET_MORE_HOURSE, &CRMHouseListVO::id), Paging::SHOWN_ROWS},
      {"CouponRenderer", demo::BROKER,
       [](Story&) { tellAll(BusinessPayEvent::SHOW_COUPON, {.postId = demo::TWO_ROOMS_TO_LET}, {}); },
       pagesOf(CouponEvent::GET_COUPON_LIST, &RespCouponInfoVO::couponCode)},
      {"ZPJobListExtItemRenderer", demo::RECRUITER,
       [](Story& app) {
         app.tap("管理");
         app.tap("职位管理");
       },
       pagesOf(ZPJobEvent::LOAD_JOB_LIST_DATA, &ZPJobDataVo::jobid), Paging::FIRST_PAGE, Paging::EMPTY_PAGE,
       [](const QString&) { tellAll(ZPJobEvent::JOB_CHANGED); }},
      {"ZPResumeItemRenderer", demo::RECRUITER, [](Story&) { tellAll(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT); },
       pagesOf(ZPResumeListEvent::GET_RESUME_DATA, resume), Paging::FIRST_PAGE, Paging::EMPTY_PAGE,
       [](const QString& id) {
         const auto deleted = std::make_shared<ZPResumeVo>();
         // The test passes the id as text, and this record needs it as a number: "2" becomes 2.
         deleted->resumeID = id.toInt();
         tellAll(ZPResumeListEvent::GET_DEL_RESUME, deleted);
       }},
      {"ZPJobseekerPhoneRenderer", demo::RECRUITER,
       [](Story& app) {
         // Opens the screen first, because the tab "电话" is on it.
         tellAll(ZPEvent::SHOW_JOBSEEKER_VIEW_EVENT);
         app.tap("电话");
       },
       pagesOf(ZPJobseekerPhoneEvent::GET_DOWNLOEDED_DATA,
               [](ZPJobseekerPhoneVo& one, int number) {
                 // The id is in the résumé inside the record, so that résumé must be created
                 // before it can be numbered.
                 one.seeker = std::make_shared<ZPResumeVo>();
                 one.seeker->resumeID = number;
               }),
       Paging::FIRST_PAGE, Paging::EMPTY_PAGE},
      {"ZPResumeSearchResultItemRenderer", demo::RECRUITER,
       [](Story& app) {
         app.tap("管理");
         app.tap("简历搜索");
         app.tap("收银员");
       },
       pagesOf(ZPResumeEvent::RESUME_SEARCH_EVENT, resume), Paging::FIRST_PAGE, Paging::EMPTY_PAGE},
      {"IntegrityHouseListRenderer", demo::BROKER,
       [](Story&) { tellAll(IMEvent::SHOW_INTEGRITY_HOUSE_VIEW, std::make_shared<ClientRecommendListData>()); },
       pagesOf(ChatListEvent::GET_POST_LIST, &ZNTJHouseListData::id), Paging::SHOWN_ROWS, Paging::EMPTY_PAGE},
      {"ChatPostListItemRenderer", demo::BROKER, [](Story&) { tellAll(ChatEvent::SHOW_CHAT_POST_LIST_VIEW); },
       pagesOf(ChatPostListEvent::LOAD_POST_LIST_VIEW, &ChatPostDataVO::postID)},
  };
  return lists;
}

// Returns "ListingRow" for the mangled name of "velmora::PagedList<velmora::ListingRow, ...>".
QString rowClassOf(const char* typeName) {
  // __cxa_demangle allocates the name with malloc, so it is released with free. For text that is
  // not a mangled name it returns null, and the result is an empty string.
  const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(typeName, nullptr, nullptr, nullptr),
                                                         std::free);
  // Cuts in three steps: behind the first '<' remains "velmora::ListingRow, ...", before the comma
  // "velmora::ListingRow", and behind the last "::" "ListingRow".
  return QString(name.get()).section('<', 1, 1).section(',', 0, 0).section("::", -1);
}

// Returns the contents of the test's executable and of its libraries.
QByteArray codeOfTheApp() {
  QByteArray code;
  dl_iterate_phdr(
      [](dl_phdr_info* part, size_t, void* code) {
        // The system gives the executable an empty name, so it is read through /proc/self/exe.
        QFile file(*part->dlpi_name ? part->dlpi_name : "/proc/self/exe");
        // Some parts, such as the one that the kernel maps into each process, have no file. They
        // are skipped.
        if (file.open(QIODevice::ReadOnly)) *static_cast<QByteArray*>(code) += file.readAll();
        // Zero continues with the next library; another value would end the walk.
        return 0;
      },
      &code);
  return code;
}

// The test finds the lists in the code, where the compiler has left the names of all types with virtual functions.
TEST(AppListTable, KnowsEveryListOfTheApp) {
  const QByteArray code = codeOfTheApp();
  QSet<QString> found, known;
  // The start of the mangled name of each PagedList: a nested name, its two parts with their
  // lengths 7 and 9, and the "I" that opens the template's arguments.
  const QByteArray begin = "N7velmora9PagedListI";
  // Takes only matches that begin a string of their own: a null byte ends the string before, and
  // the compiler puts '*' before the names of some types local to a file. Matches inside longer
  // names, such as those of methods, are passed over. Repeated finds do no harm in a set.
  for (qsizetype at = code.indexOf(begin); at >= 0; at = code.indexOf(begin, at + 1))
    if (code[at - 1] == '\0' || code[at - 1] == '*') found.insert(rowClassOf(code.constData() + at));
  found.remove({});  // the executable also contains the text `begin` itself
  // The sets must be equal in both directions. A new list without an entry in appLists() fails the
  // test, and so does an entry whose list is gone.
  for (const AppList& list : appLists()) known.insert(list.row);
  EXPECT_EQ(found, known) << "found besides: " << QStringList((found - known).values()).join(' ').toStdString()
                          << "; gone: " << QStringList((known - found).values()).join(' ').toStdString();
}

class AppLists : public Story, public testing::WithParamInterface<AppList> {
 protected:
  // Lets the test answer the requests of the list in front from now on.
  void takeOver() {
    Configuration document;
    document.bean<ListHand>("listHand");
    document.bean<ScreenController>("listHandController").with(&ScreenController::model, "listHand");
    document.init();
    list = &get<Pager>();
    // Makes sure that `open` has led to the list that this entry describes, and not to another
    // one.
    ASSERT_EQ(rowClassOf(typeid(*list).name()), GetParam().row);
    list->setControllerId("listHandController");
    // The requests made so far went to the app's own model. This one is the first to reach
    // ListHand, and asked() then reads it.
    list->reload();
  }
  std::vector<HandleTokenPtr>& tokens() {
    // Gives the list time to send what it is about to send. Comparing two sizes therefore also
    // notices a request that comes a little after its cause.
    wait(0.1);
    return Framework::getInstance().bean<ListHand>("listHand")->tokens;
  }
  std::pair<int, int> asked() { return pages.asked(*tokens().back()); }
  void answer(int from, int to) {
    // Answers the newest request only; older ones stay open.
    pages.answer(*tokens().back(), from, to);
    wait(0.5);
  }
  void loadMore() {
    // Asks for the next page without scrolling. A list that has reached its end sends nothing, so
    // asked() still returns the request before.
    list->list->beginLoadingNow();
    wait(0.1);
  }
  QList<int> listed() const {
    QList<int> numbers;
    const ItemList& rows = *list->list->data();
    for (int i = 0; i < rows.count(); ++i)
      if (const int number = pages.numbers->value(rows.item(i).get())) numbers += number;
    return numbers;
  }
  // Returns the numbers from 1 on: upTo(3) is 1, 2, 3.
  static QList<int> upTo(int last) {
    QList<int> numbers(last);
    std::iota(numbers.begin(), numbers.end(), 1);
    return numbers;
  }

  const ListPages& pages = GetParam().pages;
  // Null until takeOver() has found the list. The methods that load or read rows need it.
  Pager* list = nullptr;
};

TEST_P(AppLists, RefreshesEndsAndFollowsItsRecords) {
  const AppList& expected = GetParam();
  logIn(expected.merchant);
  expected.open(*this);
  wait(2);
  takeOver();
  // Lists may count their pages from different numbers and have different sizes, so both are taken
  // from the first request and not assumed.
  const auto [first, size] = asked();
  for (int page = 0; page < 3; ++page) {
    // takeOver() has already asked for the first page. With pages of 20 counted from 1, the
    // requests are (1, 20), (2, 20) and (3, 20), and the answers hold the records 1 to 20, 21 to
    // 40 and 41 to 60.
    if (page > 0) loadMore();
    ASSERT_EQ(asked(), std::pair(first + page, size));
    answer(page * size + 1, (page + 1) * size);
  }
  ASSERT_EQ(listed(), upTo(3 * size));

  pull();
  // After three pages of 20, a list with SHOWN_ROWS must ask for 60 rows at once, the others for
  // 20.
  const int wanted = expected.refresh == Paging::SHOWN_ROWS ? 3 * size : size;
  EXPECT_EQ(asked(), std::pair(first, wanted));
  answer(1, wanted);
  // In the same example, FIRST_PAGE leaves 20 rows. MERGED keeps all 60 although only 20 were sent
  // again, and SHOWN_ROWS has read all 60.
  EXPECT_EQ(listed(), upTo(expected.refresh == Paging::FIRST_PAGE ? size : 3 * size));

  list->reload();
  // One record short of a full page, for example 19 of 20. This is what separates the two kinds of
  // end.
  answer(1, size - 1);
  loadMore();
  // A list with SHORT_PAGE must send nothing more, so the newest request is still the one for the
  // first page.
  EXPECT_EQ(asked().first, expected.end == Paging::EMPTY_PAGE ? first + 1 : first) << "after a short page";

  if (!expected.change) return;
  // Starts again with one full page, so that record 2 is surely in the list before it changes.
  list->reload();
  answer(1, size);
  const size_t before = tokens().size();
  expected.change("2");
  // Must be read before the next check. A list that loads again still shows the old row until it
  // gets an answer, so the new request alone counts as following the change.
  const bool isReadAnew = tokens().size() > before;
  // An entry with a text must show it. Without a text, it is enough that the list asks again or
  // that row 2 is gone.
  EXPECT_TRUE(*expected.shows ? shows(expected.shows) : isReadAnew || !listed().contains(2)) << "after a change";

  list->refresh();
  // Counted after the refresh, so its request is included and only a further one makes the number
  // grow. From here on, the name hides the method asked().
  const size_t asked = tokens().size();
  // The change falls between the request and its answer, so the answer still contains record 3.
  // The list must not simply bring the row back: it has to ask again or leave the record out.
  expected.change("3");
  answer(1, size);  // the server made this page before the change
  EXPECT_TRUE(tokens().size() > asked || !listed().contains(3)) << "after a change while it loaded";
}

// Names each test after its row class. GoogleTest accepts only letters, digits and underscores
// here and no name twice, so `row` must be unique in the table.
INSTANTIATE_TEST_SUITE_P(Of, AppLists, testing::ValuesIn(appLists()), [](const auto& list) { return list.param.row; });

}  // namespace
}  // namespace velmora

/*
 * Lets the board's models request pages of urgent posts and the number of posts still allowed. A
 * page request becomes a GET call with the kind, page number and size; its raw text goes through
 * urgentPageOf(), which checks the reply and its rows before urgentPostOf() turns them into posts.
 * The constructor registers the count alone, so a derived model answers list requests only after
 * it has called serveList() with its own path.
 */
#include "car/board/QuickBusinessModel.h"

#include "runtime/DLogger.h"

namespace velmora {
namespace {

using UrgentPage = Page<QuickBusinessListVO>;

std::shared_ptr<QuickBusinessListVO> urgentPostOf(const Json& row) {
  const auto post = std::make_shared<QuickBusinessListVO>();
  post->infoid = row["infoId"].text();
  post->name = row["name"].text();
  post->city = row["city"].text();
  post->content = row["content"].text();
  post->showTime = row["postDate"].text();
  post->timeStamp = row["timeStamp"].text();
  // Empty parts are dropped: "a||b" gives two pictures, and an empty text gives none instead of
  // one empty path.
  post->pic = row["pic_url"].text().split('|', Qt::SkipEmptyParts);
  // Without a positive userId the uid stays unset; the card offers its chat button only if there
  // is a uid.
  if (row["userId"].number() > 0) post->uid = row["userId"].id();
  post->phone = row["phone"].text();
  post->state = row["state"].toInt();
  post->stateTxt = row["stateTxt"].text();
  return post;
}

Outcome<UrgentPage> urgentPageOf(const QString& text, const QString& unreadable) {
  const auto failure = [](const QString& words) { return Failure{ResultCode::FAIL_OTHER_SERVER, words}; };
  const Json reply = Json::parse(text);
  if (reply.isMissing()) return failure(unreadable);
  if (!reply.isObject() && !reply.isList() && !reply.flag()) return failure("服务器数据为空");
  const Outcome<Json> rows = WEB_ENVELOPE.open(reply);
  // The server's own words win; if they are blank, the caller's text takes their place.
  if (!rows) return failure(rows.failure().text.trimmed().isEmpty() ? unreadable : rows.failure().text);
  if (!rows->hasValue()) return failure("服务器数据类型错误");
  const auto lacksPictures = [](const Json& row) { return !row["pic_url"].hasValue(); };
  // One row without pictures data rejects the whole page. An empty list passes, and gives a page
  // without rows.
  if (!rows->isList() || std::ranges::any_of(rows->items(), lacksPictures)) return failure(unreadable);

  UrgentPage page;
  for (const Json& row : rows->items()) page.rows.push_back(urgentPostOf(row));
  return page;
}

}  // namespace

QuickBusinessModel::QuickBusinessModel() {
  serve(CarQuickBusinessListEvent::GET_PUBLISH_COUNT, &QuickBusinessModel::getRemaining);
}

std::optional<int> QuickBusinessModel::countOf(const Json& left) {
  // A value that is not a whole number gives no count at all, so it cannot be mistaken for 0 posts
  // left.
  return left.wholeNumber() ? std::optional(left.toInt()) : std::nullopt;
}

// Logs only the result, never a page: pages contain names and phone numbers.
void QuickBusinessModel::serveList(const QString& path, const QString& unreadable) {
  serve(CarQuickBusinessListEvent::GET_LIST_DATA, [=, this](const PageQuery<UrgentFilter>& page, auto answer) {
    Parameters query{{"type", page.filter.kind->code}, {"page", page.number}, {"size", page.size}};
    if (!page.filter.area.isEmpty()) query += {"city", page.filter.area};
    web_.get(path, query)
        .within(CarQuickBusinessListEvent::GET_LIST_DATA.timeoutMs)
        .readText([unreadable, answer](const Outcome<QString>& text) {
          // A timeout keeps its own code, so the caller can tell it from the other failures, which
          // all become FAIL_OTHER_SERVER below.
          if (!text && text.failure().code == ResultCode::TIMEOUT) return answer(text.failure());
          if (!text) {
            DLogger::log("获取失败:ioError");
            return answer(Failure{ResultCode::FAIL_OTHER_SERVER, "网络异常，请稍后重试"});
          }
          const Outcome<UrgentPage> read = urgentPageOf(*text, unreadable);
          DLogger::log("获取接口返回:" + QString::number(read ? ResultCode::SUCCESS : read.failure().code));
          answer(read);
        });
  });
}

Call QuickBusinessModel::postTo(const QString& path, const Parameters& query) {
  return web_.post(withQuery(path, Parameters{{"uid", UserInfo::getInstance().selfUid}} + query));
}

}  // namespace velmora

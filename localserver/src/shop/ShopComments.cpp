#include "localserver/shop/ShopComments.h"

#include <QtCore/QDateTime>
#include <QtCore/QJsonDocument>

#include "localserver/line/Paging.h"

namespace localserver {
namespace {

constexpr int LOW_RATING = 3;
constexpr char FOUR_PICTURES[] = "/cards/big/room.jpg,/cards/small/desk.jpg,/cards/big/plan.jpg,/cards/big/room.jpg";

constexpr struct Opinion {
  int stars;
  const char *text, *answer;
  const char* followUp = nullptr;
  const char* pictures = "";
} OPINIONS[] = {
    {5,
     "阿姨提前十分钟就到了，工具和清洁剂都是自带的，连窗槽和踢脚线这些死角都擦得干干净净，家里像新的一样，下次还约她。",
     "谢谢您的认可，已经转告王阿姨了，下次预约报她的名字就好。",
     "晾干之后再来说一句：\n确实没有留下水印，已经推荐给邻居了。", FOUR_PICTURES},
    {5, "很满意，干活麻利。", "感谢支持，期待再次为您服务。"},
    {4, "做得挺细致，就是比约好的时间晚到了二十分钟。", "抱歉让您久等了，那天深南大道堵车，下次我们会提前出发。"},
    {5, "价格和说好的一样，没有临时加钱，这一点很难得。", "明码标价是应该的，谢谢您。", "发票也收到了，谢谢。",
     "/cards/big/room.jpg"},
    {3, "边角的地方做得一般，我提醒之后才返工。", "是我们没做到位，已安排师傅免费上门补做。", "补做过了，这次可以。"},
    {5, "第三次约了，一直很稳定。", "老顾客了，谢谢您一直以来的信任。"},
    {4, "整体不错，师傅很有礼貌，进门自己带了鞋套，走的时候还把垃圾带下了楼。", "谢谢夸奖，我们会继续努力。"},
    {5, "效果比想象的好，家里老人也说干净。", "老人满意我们就放心了。"},
    {2, "约的上午，临时改到了下午，耽误了半天。", "非常抱歉，已为您退还上门费。"},
};

QString clockOf(qint64 time) {
  return time == 0 ? QString() : QDateTime::fromMSecsSinceEpoch(time).toString("yyyy-MM-dd HH:mm:ss");
}

}  // namespace

ShopComments::ShopComments(World& world) : messages_(world.get<ChatServer>().messages), site_(world.get<ShopSite>()) {
  site_.on("getshopcomment", std::bind_front(&ShopComments::page, this));
  site_.on("getshopplus", [this](quint64 merchant, const HttpRequest&) { return rating(merchant); });
  site_.on("loadcomment", std::bind_front(&ShopComments::talk, this));
  site_.on("transimit/sellerreply", std::bind_front(&ShopComments::answer, this));
  site_.every(std::chrono::seconds(130), [this] {
    const Opinion& opinion = OPINIONS[written_ % std::ssize(OPINIONS)];
    receive(site_.shop, opinion.stars, opinion.text);
  });
  stock(site_.shop);
}

// Makes up the comments on a shop. The newest four still need an answer. In the very newest, only the customer's
// follow-up needs one.
void ShopComments::stock(quint64 merchant) {
  constexpr int COMMENTS = 34, RECENT = 4;
  constexpr qint64 STEP_MS = 35 * ShopSite::MINUTE_MS, DAY_MS = 24 * 60 * ShopSite::MINUTE_MS;
  const qint64 now = World::clock();
  of(merchant).clear();
  for (int age = COMMENTS - 1; age >= 0; --age) {
    const Opinion& opinion = OPINIONS[age % std::ssize(OPINIONS)];
    const qint64 time = now - 4 * STEP_MS - age * (DAY_MS + STEP_MS);
    Comment& comment = add(merchant, opinion.stars, {opinion.text, time, opinion.pictures});
    if (opinion.followUp) comment.followUp = {opinion.followUp, time + 2 * STEP_MS};
    if (age > 0 && age < RECENT) continue;
    comment.answer = {opinion.answer, time + STEP_MS};
    if (opinion.followUp && age >= RECENT) comment.secondAnswer = {"谢谢您特意回来告诉我们。", time + 3 * STEP_MS};
  }
}

ShopComments::Comment& ShopComments::add(quint64 merchant, int stars, const Words& words) {
  const int number = ++written_;
  of(merchant).prepend(
      {ids::COMMENTS[quint64(number)], ShopSite::customer(number + 4), ShopSite::service(number + 1), stars, words});
  return of(merchant).first();
}

// Adds a comment, and notifies the merchant. In the notice, "shopid" is the comment's id, not that of a shop.
void ShopComments::receive(quint64 merchant, int stars, const QString& text) {
  const Comment& comment = add(merchant, stars, {text, World::clock()});
  messages_.push(merchant, velmora::proto::msg::PUSH_PERSONAL_MSG,
                 QString(R"(<msg tid="101"><shopid>%1</shopid><cent>%2</cent><content>%3</content><date>%4</date>)"
                         "<ordertitle>%5</ordertitle><buyernick>%6</buyernick></msg>")
                     .arg(comment.id, QString::number(stars), text.toHtmlEscaped(), QString::number(comment.first.time),
                          comment.title, comment.customer));
}

ShopComments::Comment* ShopComments::find(quint64 merchant, const QString& id) {
  const auto found = std::ranges::find(of(merchant), id, &Comment::id);
  return found == of(merchant).end() ? nullptr : &*found;
}

QJsonArray ShopComments::page(quint64 merchant, const HttpRequest& request) {
  QList<Comment> chosen = of(merchant);
  if (const int wanted = request.value("condition").toInt())
    chosen.removeIf([wanted](const Comment& one) { return std::max(one.stars, LOW_RATING) != wanted; });
  QJsonArray rows;
  for (const Comment& comment : pageOf(chosen, request.value("num").toUInt(), request.value("size").toUInt()))
    rows.append(QJsonObject{{"id", comment.id.toLongLong()},
                            {"content", comment.first.text},
                            {"cent", comment.stars},
                            {"date", comment.first.time},
                            {"ordertitle", comment.title},
                            {"buyernick", comment.customer}});
  return rows;
}

QJsonObject ShopComments::rating(quint64 merchant) {
  const QList<Comment>& all = of(merchant);
  double sum = 0;
  for (const Comment& comment : all) sum += comment.stars;
  return {{"evalavg", all.empty() ? 0 : std::round(sum * 10 / double(all.size())) / 10}, {"commentcount", all.size()}};
}

QJsonObject ShopComments::talk(quint64 merchant, const HttpRequest& request) {
  const Comment* const comment = find(merchant, request.value("id"));
  if (!comment) return {};
  QJsonObject talk{{"content", comment->first.text}, {"date", comment->first.time}, {"pics", comment->first.pictures}};
  if (comment->answer.time) {
    talk["explain"] = comment->answer.text;
    talk["explaindate"] = comment->answer.time;
  }
  const QJsonObject followUp{{"c2", comment->followUp.text},
                             {"p2", comment->followUp.pictures},
                             {"t2", clockOf(comment->followUp.time)},
                             {"rc2", comment->secondAnswer.text},
                             {"rt2", clockOf(comment->secondAnswer.time)}};
  talk["additioncontent"] =
      comment->followUp.time ? QString(QJsonDocument(followUp).toJson(QJsonDocument::Compact)) : "";
  return talk;
}

// Stores the merchant's answer to a comment. The same answer may arrive twice: if no reply comes, the merchant may try
// again.
QJsonObject ShopComments::answer(quint64 merchant, const HttpRequest& request) {
  const auto refusal = [](const QString& words) { return QJsonObject{{"code", "1"}, {"msg", words}}; };
  Comment* const comment = find(merchant, request.value("commentid"));
  const bool isToFollowUp = request.value("type") == "2";
  if (!comment || (isToFollowUp && !comment->followUp.time)) return refusal("评价不存在或已删除");
  const QString text = request.value("explain").replace('<', "&lt;").replace('>', "&gt;");
  if (text.trimmed().isEmpty()) return refusal("请输入回复的内容");
  Words& answer = isToFollowUp ? comment->secondAnswer : comment->answer;
  if (answer.time && answer.text != text) return refusal("这条评价已经回复过了");
  if (!answer.time) answer = {text, World::clock()};
  return {{"code", "0"}, {"date", answer.time}};
}

const World::Member<ShopComments> shopComments;

}  // namespace localserver

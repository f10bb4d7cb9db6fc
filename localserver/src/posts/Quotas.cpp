#include "localserver/posts/Quotas.h"

#include <QtCore/QDateTime>
#include <QtCore/QJsonArray>
#include <QtCore/QJsonDocument>

#include "localserver/people/UserService.h"

namespace localserver {

using velmora::proto::vip::QRN_PUSH;

namespace {

constexpr quint32 WHOLE_RENT = 8, SHARED_RENT = 10;
constexpr char NO_SUCH_POST[] = "信息不存在或已删除";

template <class Value>
QString quotaPage(const Value& value) {
  return QJsonDocument(value).toJson(QJsonDocument::Compact);
}

const Post* postNamedIn(const HttpRequest& request, const Person& merchant) {
  return Posts::find(merchant, request.value("infoId").toULongLong());
}

}  // namespace

Quotas::Quotas(World& world) : posts_(world.get<Posts>()) {
  UserService& users = world.get<UserService>();

  // Serves a quota, such as that of pushes: at one path what is used, as JSON, at the other what is left, as digits.
  const auto quota = [&](const char* spentPath, const char* leftPath, const int& whole, auto spent) {
    const auto spentIn = [spent](const Person& merchant, const HttpRequest& request) {
      return spent(merchant, request.value("cateId").section('|', 0, 0).toUInt());
    };
    users.onRelayed(spentPath, [spentIn](Person& merchant, const HttpRequest& request) {
      return quotaPage(QJsonObject{{"data", spentIn(merchant, request)}});
    });
    users.onRelayed(leftPath, [spentIn, &whole](Person& merchant, const HttpRequest& request) {
      return QString::number(std::max(0, whole - spentIn(merchant, request)));
    });
  };
  quota("/promotedcount", "/promotecount", pushes, std::bind_front(&Quotas::pushed, this));
  quota("/refreshedcount", "/refreshcount", refreshes,
        [this](const Person& merchant, quint32 category) { return refreshed_[channelOf(merchant, category)]; });

  const auto action = [&](const char* path, const QString& done, auto work) {
    users.onRelayed(path, [done, work](Person& merchant, const HttpRequest& request) {
      const Post* const post = postNamedIn(request, merchant);
      const QString refusal = post ? work(merchant, *post, request) : NO_SUCH_POST;
      const bool isDone = refusal.isEmpty();
      return quotaPage(
          QJsonObject{{"msg", isDone ? done : refusal}, {"bizCode", isDone ? "0" : "1"}, {"errorCode", 0}});
    });
  };
  action("/promote", "推送成功", [this](const Person& merchant, const Post& post, const HttpRequest& request) {
    return push(merchant, post, request.value("promotionDays").toInt());
  });
  action("/cancelpromote", "已取消推送", [this](const Person&, const Post& post, auto&) { return cancelPush(post); });
  action("/refresh", "刷新成功",
         [this](const Person& merchant, const Post& post, auto&) { return refresh(merchant, post); });

  users.onRelayed("/infoispromte", [this](Person& merchant, const HttpRequest& request) {
    const Post* const post = postNamedIn(request, merchant);
    if (!post) return quotaPage(QJsonObject{{"result", "error"}, {"reason", NO_SUCH_POST}});
    const Standing& standing = posts_.standing(*post);
    QJsonObject state{{"isPromote", standing.under(QRN_PUSH)}};
    if (standing.under(QRN_PUSH)) state["refreshedCount"] = standing.refreshes.at(QRN_PUSH);
    return quotaPage(QJsonObject{{"result", "succ"}, {"data", state}});
  });
  users.onRelayed("/delete/", [](Person& merchant, const HttpRequest& request) {
    QJsonArray verdicts;
    for (const QString& id : request.value("infoIds").split(',')) {
      const bool gone = merchant.posts.removeIf([&](const Post& post) { return post.id == id.toULongLong(); }) > 0;
      verdicts.append(QJsonObject{{"code", gone ? 0 : -1}, {"str", gone ? "" : NO_SUCH_POST}});
    }
    return quotaPage(verdicts);
  });
}

Quotas::Channel Quotas::channelOf(const Person& merchant, quint32 category) {
  return {merchant.uid, category == SHARED_RENT ? WHOLE_RENT : category};
}

int Quotas::pushed(const Person& merchant, quint32 category) {
  return int(std::ranges::count_if(merchant.posts, [&](const Post& post) {
    return channelOf(merchant, post.category) == channelOf(merchant, category) && posts_.standing(post).under(QRN_PUSH);
  }));
}

QString Quotas::push(const Person& merchant, const Post& post, int days) {
  if (!QList{1, 2, 3, 5, 7}.contains(days)) return "请选择推送时长";
  if (posts_.standing(post).under(QRN_PUSH)) return "该信息已在推送中";
  if (pushed(merchant, post.category) >= pushes) return "可推送条数已用完";
  posts_.standing(post).refreshes[QRN_PUSH] = 0;
  return {};
}

QString Quotas::cancelPush(const Post& post) {
  return posts_.standing(post).refreshes.erase(QRN_PUSH) ? "" : "该信息未在推送中";
}

QString Quotas::refresh(const Person& merchant, const Post& post) {
  Standing& standing = posts_.standing(post);
  int& spent = refreshed_[channelOf(merchant, post.category)];
  if (!standing.under(QRN_PUSH)) return "推送中的信息才能刷新";
  if (spent >= refreshes) return "今日刷新次数已用完";
  ++spent;
  ++standing.refreshes[QRN_PUSH];
  standing.refreshed = World::clock() / 1000;
  return {};
}

const World::Member<Quotas> quotas;

}  // namespace localserver

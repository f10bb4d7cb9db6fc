#pragma once

#include <QtCore/QJsonObject>

#include "localserver/World.h"
#include "localserver/people/People.h"

namespace localserver {

// What has become of a post since it was published.
struct Standing {
  qint64 added = 0, refreshed = 0;  // seconds since 1970
  quint32 visits = 0;               // yesterday
  std::map<int, int> refreshes;     // by the products that it stands under (EConstQRNType)
  quint32 freeRefreshes = 2;
  // The paid promotions.
  enum Paid { NEVER, RUNNING, OVER };
  Paid top = NEVER, smart = NEVER;
  QString picture = {};       // the path of its first one in the pool
  QString categoryName = {};  // where no membership names it
  int topKind = 0;            // of a running placement: 0 at once, 2 free, 4 planned

  bool under(int product) const { return refreshes.contains(product); }
};

// The merchants' posts as every trade sees them, with the balance and the pushes that are spent on them. The posts
// themselves stand with their merchant.
class Posts {
 public:
  static constexpr quint32 PUSHES = 10;  // posts of one merchant at a time
  static constexpr quint32 REFRESH_YUAN = 2;

  explicit Posts(World& world);

  // Null for one that is not his.
  static const Post* find(const Person& merchant, quint64 id);
  // What customers see of him: a recruiter's open jobs, the newest first, or else his posts.
  QList<Post> shownOf(const Person& merchant) const;
  std::function<QList<Post>(const Person& recruiter)> jobsOf;
  // The same for one, whosever it is; with its merchant.
  std::optional<std::pair<const Person*, Post>> shown(quint64 id) const;
  Standing& standing(const Post& post);
  quint32 countUnder(const Person& merchant, int product);
  // How many of them came yesterday, and how often all were looked at.
  velmora::proto::vip::CVipGetIssueInfoResp yesterdayOf(const Person& merchant);
  QString link(const Post& post) const;
  QString desktopLink(const Post& post) const { return link(post) + "?desktop"; }
  // What was told of each for a card in a chat.
  std::map<quint64, QList<QJsonObject>> cards;
  // The last word of its text, where that is a price.
  static QString priceOf(const Post& post);
  // In yuan, by EGetAccountType.
  double& balance(const Person& merchant, int account);

  // The merchant's posts in these categories; in all when there are none.
  template <class Categories>
  static QList<Post> among(const Person& merchant, const Categories& categories) {
    return among(merchant.posts, categories);
  }
  template <class Categories>
  static QList<Post> among(QList<Post> posts, const Categories& categories) {
    if (!categories.empty())
      posts.removeIf([&](const Post& post) { return std::ranges::count(categories, post.category) == 0; });
    return posts;
  }
  // What both kinds of list say of a post.
  template <class Info>
  void describe(const Post& post, Info& info) {
    info.set_postid(post.id);
    info.set_title(post.text.toStdString());
    info.set_cate_id(post.category);
    info.set_add_time(quint32(standing(post).refreshed));
    info.set_yesterday_visit_count(standing(post).visits);
    info.set_post_url(link(post).toStdString());
    info.set_post_pc_url(desktopLink(post).toStdString());
  }

 private:
  World& world_;
  std::map<quint64, Standing> standings_;
  std::map<std::pair<quint64, int>, double> balances_;
  QStringList shortened_;
};

}  // namespace localserver

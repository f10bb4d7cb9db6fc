#pragma once

#include <QtCore/QJsonObject>

#include "localserver/World.h"
#include "localserver/people/People.h"

namespace localserver {

struct Standing {
  qint64 added = 0, refreshed = 0;  // seconds since 1970
  quint32 visits = 0;               // number of visits yesterday
  // The products (EConstQRNType) that the post has now, such as a push. The value is how often the post was refreshed
  // under the product.
  std::map<int, int> refreshes;
  quint32 freeRefreshes = 2;
  // The states of two promotions: `top` is a place at the top of the lists, `smart` is paid per click. For `smart`,
  // OVER means paused.
  enum Paid { NEVER, RUNNING, OVER };
  Paid top = NEVER, smart = NEVER;
  QString picture = {};       // path of the first picture that was published with the post; empty if there is none
  QString categoryName = {};  // name of the post's category, used if no membership covers the category
  int topKind = 0;            // kind of the running placement at the top: 0 immediate, 2 free of charge, 4 planned

  bool under(int product) const { return refreshes.contains(product); }
};

// Serves the calls about posts that merchants of all trades use, and those about the merchant's balance. The posts
// themselves are stored in Person::posts.
class Posts {
 public:
  // The number of posts that a car dealer can push at the same time. For estate agents, see Quotas.
  static constexpr quint32 PUSHES = 10;
  static constexpr quint32 REFRESH_YUAN = 2;

  explicit Posts(World& world);

  // Returns null if the merchant has no post with this id.
  static const Post* find(const Person& merchant, quint64 id);
  // Returns what customers see of a merchant: a recruiter's open jobs, the newest first; if there are none, the posts.
  QList<Post> shownOf(const Person& merchant) const;
  std::function<QList<Post>(const Person& recruiter)> jobsOf;
  // Returns the post or job with this id, whichever merchant it belongs to, and the merchant; nullopt if there is none.
  std::optional<std::pair<const Person*, Post>> shown(quint64 id) const;
  Standing& standing(const Post& post);
  quint32 countUnder(const Person& merchant, int product);
  // Returns yesterday's figures: the number of posts that the merchant added, and of visits to all the posts together.
  velmora::proto::vip::CVipGetIssueInfoResp yesterdayOf(const Person& merchant);
  QString link(const Post& post) const;
  QString desktopLink(const Post& post) const { return link(post) + "?desktop"; }
  // By the post's id: all versions of its chat card that the server has sent to clients. A card in a chat message must
  // repeat one of them.
  std::map<quint64, QList<QJsonObject>> cards;
  // Returns the last word of the post's text if it is a price, else "面议" (negotiable).
  static QString priceOf(const Post& post);
  // The merchant's balance in yuan; the account is an EGetAccountType.
  double& balance(const Person& merchant, int account);

  // Returns the merchant's posts in these categories; all posts if there are no categories.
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
  // Fills in the fields that the general list of posts and the estate agent's list have in common.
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

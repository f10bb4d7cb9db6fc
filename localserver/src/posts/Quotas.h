#pragma once

#include "localserver/posts/Posts.h"

namespace localserver {

// Pushes and refreshes the posts of members within quotas, and tells how much of the quotas is left. Each category has
// its own quotas, but the two categories of rent share theirs.
class Quotas {
 public:
  explicit Quotas(World& world);

  int pushes = Posts::PUSHES;  // posts that can be pushed at the same time
  int refreshes = 30;

 private:
  using Channel = std::pair<quint64 /*merchant*/, quint32>;
  static Channel channelOf(const Person& merchant, quint32 category);

  int pushed(const Person& merchant, quint32 category);
  // These return why they have refused the request; empty if they have carried it out.
  QString push(const Person& merchant, const Post& post, int days);
  QString cancelPush(const Post& post);
  QString refresh(const Person& merchant, const Post& post);

  Posts& posts_;
  std::map<Channel, int> refreshed_;
};

}  // namespace localserver

#pragma once

#include "localserver/posts/Posts.h"

namespace localserver {

// The site's promotion service, which the IM server asks for a member: it pushes and refreshes his posts, and counts
// what that leaves him. Each channel has quotas of its own. A channel is a category, but the two of rent are one.
class Quotas {
 public:
  explicit Quotas(World& world);

  int pushes = Posts::PUSHES;  // posts at a time
  int refreshes = 30;

 private:
  using Channel = std::pair<quint64 /*merchant*/, quint32>;
  static Channel channelOf(const Person& merchant, quint32 category);

  int pushed(const Person& merchant, quint32 category);
  // Each gives its refusal; empty when it was done.
  QString push(const Person& merchant, const Post& post, int days);
  QString cancelPush(const Post& post);
  QString refresh(const Person& merchant, const Post& post);

  Posts& posts_;
  std::map<Channel, int> refreshed_;
};

}  // namespace localserver

#pragma once

#include "localserver/car/UrgentBoard.h"
#include "localserver/pay/Till.h"
#include "localserver/posts/ClickPromotions.h"
#include "localserver/zp/Jobs.h"

namespace localserver {

// Simulates what the merchant does on another device, such as the desktop. The phone is not notified of it. For a
// recruiter, a post is a job.
class Elsewhere {
 public:
  explicit Elsewhere(World& world);

  // Refreshes a post or job, so that it becomes the newest one. A post uses up a free refresh, if one is left.
  void refresh(quint64 merchant, quint64 post);
  void close(quint64 merchant, quint64 post);
  // Closes all posts of the merchant, and removes the merchant's offers from the urgent board.
  void closeAll(quint64 merchant);
  // Publishes a new post with the same text.
  void copy(quint64 merchant, quint64 post);
  // Takes money from the merchant's balance; all of it if there is less.
  void spend(quint64 merchant, double yuan);

 private:
  Untruths& untruths_;
  People& people_;
  Posts& posts_;
  Jobs& jobs_;
  UrgentBoard& board_;
  Till& till_;
  ClickPromotions& promotions_;
  quint64 lastPost_ = ids::POSTS[80'000'000], lastJob_ = ids::JOBS[800'000];
};

}  // namespace localserver

#pragma once

#include "localserver/car/UrgentBoard.h"
#include "localserver/pay/Till.h"
#include "localserver/posts/ClickPromotions.h"
#include "localserver/zp/Jobs.h"

namespace localserver {

// The merchant's desktop, or a colleague who shares his account. What they do to his posts, his counts and his balance
// is so at once, and the phone hears nothing of it. A recruiter's posts are his jobs.
class Elsewhere {
 public:
  explicit Elsewhere(World& world);

  // It becomes the newest one, and takes a refresh.
  void refresh(quint64 merchant, quint64 post);
  void close(quint64 merchant, quint64 post);
  // All of them, and what he has on the board of urgent offers.
  void closeAll(quint64 merchant);
  // A new one that reads the same.
  void copy(quint64 merchant, quint64 post);
  // Of his balance; all of it if there is less.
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

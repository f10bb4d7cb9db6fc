/*
 * Changes the server's state directly, as if the merchant had acted on another device, without a
 * call from the phone. A method that gets a post's id looks among the merchant's jobs first and
 * then among the posts; refresh() and copy() do nothing if neither has it. The merchant must be a
 * known person, as the result of the lookup is used at once.
 */
#include "localserver/posts/Elsewhere.h"

namespace localserver {

using velmora::proto::vip::QRN_PUSH;

Elsewhere::Elsewhere(World& world)
    : untruths_(world.calls.untruths),
      people_(world.get<People>()),
      posts_(world.get<Posts>()),
      jobs_(world.get<Jobs>()),
      board_(world.get<UrgentBoard>()),
      till_(world.get<Till>()),
      promotions_(world.get<ClickPromotions>()) {}

void Elsewhere::refresh(quint64 merchant, quint64 post) {
  Person& person = *people_.find(merchant);
  if (Job* const job = jobs_.find(person, post)) return void(job->refreshed = World::now());
  const Post* const found = Posts::find(person, post);
  if (!found) return;
  Standing& standing = posts_.standing(*found);
  standing.refreshed = World::clock() / 1000;
  // Counted only for a pushed post, since indexing would add an entry for the product.
  if (standing.under(QRN_PUSH)) ++standing.refreshes[QRN_PUSH];
  if (standing.freeRefreshes > 0) --standing.freeRefreshes;
  // Comes last, because `found` points to a place in the list, where another post may stand after
  // the move.
  person.posts.move(found - person.posts.constData(), 0);
}

// Closes a post or a job. The phone is not notified, so it may still send the id of the post or of its promotion.
// noteUntrue() keeps such a call from counting as a mistake of the client.
void Elsewhere::close(quint64 merchant, quint64 post) {
  Person& person = *people_.find(merchant);
  untruths_.noteUntrue(QString::number(post));
  if (const auto* const entry = promotions_.entryOf(post)) untruths_.noteUntrue(QString::number(entry->subscribe_id()));
  // A closed job stays in the list with a new state, whereas a post is removed from its list.
  if (Job* const job = jobs_.find(person, post)) return void(job->state = Job::CLOSED);
  person.posts.removeIf([post](const Post& one) { return one.id == post; });
}

void Elsewhere::closeAll(quint64 merchant) {
  const Person& person = *people_.find(merchant);
  // Loops over a copy, because close() removes posts from the list itself.
  for (const Post& post : QList(person.posts)) close(merchant, post.id);
  for (const Job& job : QList(jobs_.of(person))) close(merchant, job.id);
  board_.notices.removeIf([&](const UrgentBoard::Notice& one) {
    if (one.poster == merchant) untruths_.noteUntrue(QString::number(one.id));
    return one.poster == merchant;
  });
}

void Elsewhere::copy(quint64 merchant, quint64 post) {
  Person& person = *people_.find(merchant);
  if (const Job* const job = jobs_.find(person, post)) {
    jobs_.of(person).prepend({.id = ++lastJob_, .title = job->title, .refreshed = World::now()});
  } else if (const Post* const found = Posts::find(person, post)) {
    person.posts.prepend({++lastPost_, found->category, found->text});
    const qint64 now = World::clock() / 1000;
    // The new post is addressed as first(), since prepending may invalidate `found`. It starts
    // without marks or refresh counts.
    posts_.standing(person.posts.first()) = {.added = now, .refreshed = now, .refreshes = {}};
  }
}

void Elsewhere::spend(quint64 merchant, double yuan) {
  const Person& person = *people_.find(merchant);
  // The amount is capped at the balance and then turned into hundredths: with 5 yuan left,
  // spending 8 debits 500.
  std::ignore = till_.debit(person, std::llround(std::min(yuan, till_.yuanOf(person)) * 100));
}

}  // namespace localserver

/*
 * Builds the checks that compare a channel in a call with the merchant's membership or with one of
 * his listings. Both start from a category, turn it into a channel with channelWith(), and then
 * apply a naming function, itself() or firstOf(), that picks the full or the short form.
 */
#include "localserver/posts/Channels.h"

#include "localserver/posts/Posts.h"

namespace localserver {
namespace {

const QString RENT = "8|10";

QString channelWith(quint32 category) {
  return category == 8 || category == 10 ? RENT : QString::number(category);
}

// "8|10" gives "8"; a channel without a bar comes back whole.
QString firstOf(const QString& channel) {
  return channel.section('|', 0, 0);
}

Judge oneOfHis(QString (*name)(const QString& channel)) {
  return [name](const Asked& asked, const QString& value) {
    // No merchant is known if the server has given the client an invalid cookie. That is not the client's fault.
    if (!asked.merchant && asked.world.calls.untruths.mayExplain(asked.call)) return QString();
    // Without a merchant this stays empty, so every value is refused. A membership with both rent
    // categories adds the same channel twice, which does not affect the search.
    QStringList channels;
    if (asked.merchant)
      for (const auto& membership : asked.merchant->membership.vip_infos())
        for (const auto& covered : membership.cate_infos()) channels += name(channelWith(covered.cate_id()));
    return channels.contains(value) ? QString() : "no channel of his";
  };
}

Judge thatOf(const QString& field, QString (*name)(const QString& channel)) {
  return [=](const Asked& asked, const QString& value) {
    const Post* const post =
        asked.merchant ? Posts::find(*asked.merchant, asked.call.value(field).toULongLong()) : nullptr;
    // For a listing of category 10, the full form must be "8|10" and the short form "8"; "10"
    // itself is refused.
    return post && value != name(channelWith(post->category)) ? "not the channel of that listing" : QString();
  };
}

QString itself(const QString& channel) {
  return channel;
}

}  // namespace

QString shortChannelWith(quint32 category) {
  return firstOf(channelWith(category));
}

Judge channelOfHis() {
  return oneOfHis(itself);
}

Judge shortChannelOfHis() {
  return oneOfHis(firstOf);
}

Judge channelOfPost(const QString& field) {
  return thatOf(field, itself);
}

Judge shortChannelOfPost(const QString& field) {
  return thatOf(field, firstOf);
}

}  // namespace localserver

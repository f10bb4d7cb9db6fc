// Tests that forged links and picture addresses do no harm. The server replaces each address that it sends by a forged
// one, and each merchant takes a random walk through the screens. Walk checks what the screens show and open.
#include <gmock/gmock.h>

#include "Walk.h"
#include "localserver/calls/Forgery.h"
#include "localserver/web/HttpServer.h"
#include "model/Settings.h"

namespace velmora {
namespace {

constexpr int STEPS = 150;

class ForgedLinks : public testing::TestWithParam<Merchant> {
 protected:
  void walk(Driver& app, const QStringList& links) {
    Settings::instance().deviceFolder = DEMO_DEVICE;
    Walk walk(app, {.merchant = GetParam(), .seed = 3, .steps = STEPS, .forged = links});
    EXPECT_EQ(walk.run().toStdString(), "");
    std::printf("%s:", qUtf8Printable(links.join(' ')));
    for (const QString& door : walk.doors()) std::printf(" %s", qUtf8Printable(door));
    std::puts("");
  }
};

TEST_P(ForgedLinks, LeadNowhereButToTheWeb) {
  const QTemporaryDir elsewhere;
  const QString secret = elsewhere.filePath("secret.png");
  QImage picture(100, 100, QImage::Format_RGB32);
  picture.fill(Qt::red);
  ASSERT_TRUE(picture.save(secret));
  Driver app({.dpi = 160});
  const QString known = app.server.webAddress().replace("//", "//velmora@");
  walk(app, {secret, "file://" + secret, "javascript:alert(1)", "orvane-wallet://pay", known + "/page"});
}

TEST_P(ForgedLinks, ToPicturesAndVoicesWithoutEndFillNothing) {
  Driver app({.dpi = 160});
  QByteArray large;
  QBuffer buffer(&large);
  QImage(3000, 3000, QImage::Format_Mono).save(&buffer, "PNG");
  app.server.get<localserver::HttpServer>().on("/large", [large](const auto&) {
    return localserver::HttpResponse{200, large, "image/png"};
  });
  // A voice message of a little more than ten minutes.
  const QScopedValueRollback<QByteArray> voice(
      localserver::forgedVoice, QByteArray::fromHex("524946460000000057415645666d74201000000001000100401f0000401f0000"
                                                    "0100080064617461ffffffff") +
                                    QByteArray(5'000'000, '\x11'));
  walk(app, {app.server.webAddress() + "/large"});
}

INSTANTIATE_TEST_SUITE_P(Each, ForgedLinks, testing::ValuesIn(demo::MERCHANTS),
                         [](const auto& one) { return one.param.account; });

}  // namespace
}  // namespace velmora

#pragma once

#include "contacts/ContactEvents.h"
#include "contacts/UserInfoManager.h"
#include "driver/Story.h"
#include "events/PostingEvents.h"
#include "forms/publication/PublicationTypeData.h"
#include "model/PublishData.h"
#include "model/ShareDataVo.h"
#include "mvc/Configuration.h"
#include "platform/desktop/DeviceFiles.h"
#include "posting/PostingPages.h"
#include "screens/share/ShareCom.h"
#include "utils/ReportLog.h"

namespace velmora {

// Records the events by which the posting feature opens forms and shares posts.
struct PostingWitness : BeanBase {
  using Draft = std::optional<std::shared_ptr<PublishData>>;

  void houseForm(const std::shared_ptr<PublicationTypeData>& type, const QString& name, int city, bool isVip,
                 const Draft& draft) {
    note("house " + type->id() + ' ' + type->version, name, city, isVip, draft);
  }
  void carForm(int category, const QString& name, int city, bool isVip, const Draft& draft) {
    note("car " + QString::number(category), name, city, isVip, draft);
  }
  void share(const std::shared_ptr<ShareDataVo>& item) { shared = *item; }

  // One entry for each post form that was opened, such as "house 13_rent 3.66 写字楼出租 city 1 vip draft A". It begins
  // with the kind of form and the category; 3.66 is the version of the form's template.
  QStringList forms;
  ShareDataVo shared;

 private:
  void note(const QString& form, const QString& name, int city, bool isVip, const Draft& draft) {
    forms += QString("%1 %2 city %3%4%5")
                 .arg(form, name, QString::number(city), isVip ? " vip" : "", draft ? " draft " + (*draft)->msgId : "");
  }
};

class PostingStory : public Story {
 protected:
  PostingStory() {
    callWitness();
    ReportLog::AUTO_UPLOAD_TIMER_SECONDS = 1;
  }

  // Registers the witness. Call it again after a restart.
  static void callWitness() {
    Configuration document;
    document.bean<PostingWitness>("postingWitness")
        .on(IMEvent::SHOW_ENTIRERENT_PUBLICATION_VIEW, &PostingWitness::houseForm)
        .on(IMEvent::SHOW_CAR_POST_VIEW, &PostingWitness::carForm)
        .on(IMEvent::SHARE_TO_APP, &PostingWitness::share);
    document.init();
  }
  static PostingWitness& witness() { return *Framework::getInstance().bean<PostingWitness>("postingWitness"); }

  // Begins a post for a merchant whom the app asks for the post's trade: one who is neither estate agent nor car
  // dealer.
  void beginPost(const char* trade = "房产") {
    tap("发布");
    tap(trade);
  }
  void openChat() {
    const QString lin = QString::number(demo::LIN);
    auto customer = Framework::getInstance().bean<UserInfoManager>("userInfoManager")->getFriend(lin);
    if (!customer) (customer = std::make_shared<Friend>())->uid = lin;
    Framework::getInstance().broadcast(IMEvent::SHOW_CHAT_VIEW, customer);
    waitUntil([this] { return screen() == "ChatView"; });
  }
  void backTo(const QString& name) {
    for (int steps = 0; steps < 3 && screen() != name; ++steps) back();
    ASSERT_EQ(screen(), name);
  }
  void standInGuomao(int radius = 50) {
    QFile file(DeviceFiles::path("location.json"));
    ASSERT_TRUE(QDir().mkpath(QFileInfo(file).path()) && file.open(QIODevice::WriteOnly));
    file.write(QString(R"({"latitude": 39.914, "longitude": 116.4545, "radius": %1})").arg(radius).toUtf8());
  }
  // Returns the fields of each usage report with this key, without those that all reports have, as in "cid=8&result=1".
  QStringList reported(const QString& key) {
    QStringList fields;
    for (const QString& line : Story::reported(key)) fields += line.section("&isvip=", 1).section('&', 1);
    return fields;
  }
};

}  // namespace velmora

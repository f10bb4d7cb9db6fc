/*
 * Drives the post form from its opening to the answer of the publish service, with the drafts,
 * photos and questions in between. Most tests fill in a shop for rent with fillInShop, send it,
 * and steer the answer through the fake server: hold keeps it back, release lets it go, next
 * changes one request only, and mend restores normal service. They then compare what the merchant
 * sees with the stored drafts and the number of requests, because a post must neither be lost nor
 * go out twice unasked.
 */
#include "../../platform/FakeBridge.h"
#include "../PostingStory.h"
#include "driver/Sight.h"
#include "forms/builder/TemplateForm.h"
#include "forms/dictionary/PostTypeManager.h"
#include "forms/fields/ParmComboBox.h"
#include "forms/fields/ParmTextInput.h"
#include "forms/photos/PostTakePhoto.h"
#include "localserver/people/People.h"
#include "localserver/people/UserService.h"
#include "localserver/web/WebServices.h"
#include "model/PostForm.h"
#include "model/Settings.h"
#include "posting/form/ListingForm.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/PublishProxy.h"
#include "test_support/FullDisk.h"
#include "ui/component/ViewNavigator.h"
#include "ui/widgets/DualSpinnerComponent.h"
#include "user/Session.pb.h"

namespace velmora {
namespace {

using testing::ElementsAre;

// ASKS_AGAIN is only the end of its question, which begins with the title of the post. IS_OUT is a
// whole question, and fits only the shop that fillInShop makes for 建外大街.
constexpr char PUBLISH[] = "/service/fabu/velmora", REFUSAL[] = "<r><state>0</state><errmsg>太快了</errmsg></r>",
               UNANSWERED[] = "发布还没有收到回复，请先查看结果，再决定是否重试",
               ASKS_AGAIN[] = "的发布没有收到回复，可能已经成功。确定仍要发布吗？",
               IS_OUT[] = "“朝阳 国贸 建外大街 45m²”已发布，确定再发布一条吗？";

class PostForms : public PostingStory {
 protected:
  // A post as the publish service received it: `form` has the fields of the form. One of them is an XML document:
  // `order` has the names of its elements in their order, and `raw` their contents by name.
  struct Sent {
    QStringList form, order;
    QHash<QString, QString> raw;

    // The contents arrive percent-encoded. This returns them decoded; tests that check the
    // encoding itself read raw.
    QString operator[](const QString& name) const { return QUrl::fromPercentEncoding(raw[name].toUtf8()); }
  };

  // Extends the broker's membership to the category of shop premises, so that the broker can post such premises as a
  // member.
  PostForms() {
    auto& membership = server.get<localserver::People>().find(demo::BROKER.uid)->membership;
    membership.mutable_vip_infos(0)->add_cate_infos()->set_cate_id(14);
  }

  std::shared_ptr<PublicationTypeData> typeOf(const QString& id) {
    const auto types = Framework::getInstance().bean<PostTypeManager>("publicCateGoryManager");
    bool isLoaded = false;
    // The type can be looked up by its id only once the list of categories is there.
    types->getCateGoryInfo("04", [&](const auto&) { isLoaded = true; });
    waitUntil([&] { return isLoaded; });
    return types->getPublicationTypeDataById(id);
  }
  void open(const QString& id, bool isVip = true, int city = 1) {
    const auto type = typeOf(id);
    Framework::getInstance().broadcast(IMEvent::SHOW_ENTIRERENT_PUBLICATION_VIEW, type, type->type, city, isVip);
    waitUntil([this] { return screen() == "PostView"; });
    // The screen changes before the template is built. The contact row shows that the fields are
    // there.
    see("联系人:");
  }
  std::vector<PublishRow> drafts() {
    return PublishProxy::getInstance().selectPublishMsgByUid(QString::number(demo::BROKER.uid));
  }
  // Opens a draft, from the desk or from the draft box.
  void reopen(const QString& title) {
    if (screen() != "DraftBoxView") {
      tap("发布");
      tap("草稿箱");
    }
    tap(title);
    see("联系人:");
  }
  // Confirms whatever the picker offers first.
  void pick(const char* caption) {
    tap(a<ParmComboBox>().near(caption));
    tap("确定");
  }
  // Fills in all that a shop for rent requires. With 建外大街 the title becomes "朝阳 国贸 建外大街 45m²",
  // which many tests look for.
  void fillInShop(const QString& location) {
    pick("类型:");
    pick("区域:");
    type("地段:", location);
    type("面积:", "45");
    type("租金:", "9000");
  }
  // Publishes a post. The site has it then, but holds back the answer.
  void publishSlowly() {
    logIn(demo::BROKER);
    open("14_rent");
    fillInShop("建外大街");
    // The route is held before the button is tapped, so that the answer cannot slip through.
    server[PUBLISH].hold();
    publish();
  }
  void addPhoto(int width, int height) {
    album += photo(width, height);
    // The strip shows its caption only while it is empty; further photos are added with the icon.
    tap(shows("添加照片") ? Target("添加照片") : icon("gallery_add.png"));
    tap("从相册选择");
  }
  void saveDraft() {
    back();
    tap("保存");
    EXPECT_EQ(hint(), "保存草稿成功！");
    EXPECT_EQ(screen(), "PostView") << "until he has read it";
    waitUntil([this] { return screen() != "PostView"; });
  }
  void openDraft() {
    logIn(demo::BROKER);
    open("14_rent");
    fillInShop("建外大街");
    saveDraft();
    reopen("建外大街");
  }
  void tapPublish() {
    scrollTo("发布");
    tap("发布");
  }
  // Publishes and returns what the service received. It says yes to the questions about a repeated
  // post, so a test that is about such a question must use tapPublish instead.
  Sent publish() {
    // Earlier posts count too, so the wait is for one more than before.
    const int before = server[PUBLISH].count();
    tapPublish();
    waitUntil(
        [&] {
          if (alert().endsWith(ASKS_AGAIN) || alert() == IS_OUT) tap("确定");
          return server[PUBLISH].count() > before;
        },
        60);
    proto::user::CUserHttpRequestReq request;
    EXPECT_TRUE(request.ParseFromString(server[PUBLISH].last().body.toStdString()));
    EXPECT_FALSE(request.has_cookie());
    Sent sent;
    for (const std::string& pair : request.postparam()) sent.form += QString::fromStdString(pair);
    pugi::xml_document document;
    // The third field is a name, an equals sign and the document. Everything after the first
    // equals sign is taken, as the document may contain more of them.
    document.load_string(sent.form.value(2).section('=', 1).toUtf8());
    for (const pugi::xml_node element : document.child("Info")) {
      sent.order += element.name();
      sent.raw[element.name()] = element.text().get();
    }
    return sent;
  }
  // Publishes a post, and restarts the app before the site has answered.
  void leaveDraftUnanswered() {
    publishSlowly();
    // The restart drops the held answer; later requests are answered normally again.
    server[PUBLISH].mend();
    restart();
    logIn(demo::BROKER);
  }
  const QList<localserver::Post>& postsOfBroker() {
    return server.get<localserver::People>().find(demo::BROKER.uid)->posts;
  }
  QString valueOf(const char* caption) { return get<ParmTextInput>(a<ParmTextInput>().near(caption)).text(); }
  QByteArray served(const QString& path) {
    // Without a value, the answer is still outstanding; an empty page means that the request
    // failed.
    std::optional<QByteArray> page;
    PlainCalls web;
    web.get(server.webAddress() + path).readText([&](const Outcome<QString>& text) {
      page = text ? text->toUtf8() : "";
    });
    waitUntil([&] { return page.has_value(); });
    return *page;
  }
};

TEST_F(PostForms, AWholeRentPostGoesOutInTheSitesFormat) {
  Settings::instance().publishPassword = "s3cret";
  logIn(demo::BROKER);
  tap("发布");
  tap("整租");
  see("整租VIP");
  tap("请选择小区");
  type("请输入小区名称", "光华");
  tap("光华里");
  see("朝阳国贸");
  type("户型:", "2");
  type("租金:", "6800");
  // The membership supplies the phone number, so a member cannot edit it here.
  EXPECT_FALSE(get<ParmTextInput>(a<ParmTextInput>().near("手机号:")).editable());

  const Sent sent = publish();
  EXPECT_EQ(sent.form.mid(0, 2), QStringList({"user=velmora", "pass=s3cret"}));
  EXPECT_THAT(sent.order, ElementsAre("appmac", "Content", "DispCateID", "DispLocalID", "IsBiz", "PostSourceID",
                                      "Phone", "Pic", "Source", "Title", "UserID", "UserIP", "Paras"));
  // Compares the encoded text, because the service expects the encoding and not only the right
  // words.
  EXPECT_EQ(sent.raw["Title"], QUrl::toPercentEncoding("朝阳国贸 光华里 2室"));
  EXPECT_EQ(sent["Content"], "朝阳国贸 光华里 2室，此信息来自VelmoraAPP。");
  // Each field is a name and a value joined by "|", and the fields are joined by "$".
  EXPECT_EQ(sent["Paras"], "xiaoqu|光华里$dizhi|朝阳国贸$huxingshi|2$minprice|6800$goblianxiren|陈丽华$jushishuru|2");
  EXPECT_THAT((QStringList{sent["PostSourceID"], sent["DispLocalID"], sent["Source"], sent["Phone"]}),
              ElementsAre("20000366", "1195", "6", "13800001001"));
  waitUntil([this] { return screen() == "PostResultView"; });
  EXPECT_EQ(postsOfBroker().first().text, "朝阳国贸 光华里 2室 6800元/月");
  EXPECT_THAT(reported("infopublish_gopublish_click_view"), ElementsAre("cid=8&vip=1&result=1"));
  // The log may hold the document once, with phone, address and hardware address left empty.
  const auto isWithout = [](const QString& line) {
    return !line.contains(QRegularExpression("<(Phone|UserIP|appmac)>[^<]"));
  };
  EXPECT_THAT(log.lines.filter("<Info>"), ElementsAre(testing::Truly(isWithout)));
  EXPECT_THAT(log.lines.filter("s3cret"), testing::IsEmpty());
}

TEST_F(PostForms, WhoIsNoMemberIsDoneWithTheCitiesTooAndFindsHisPost) {
  logIn(demo::OTHER);
  beginPost();
  tap("商铺租售/生意转让");
  tap("商铺出租");
  tap("北京");
  fillInShop("建外大街");
  // A member's post has the source 6, that of a merchant without membership 0.
  EXPECT_EQ(publish()["Source"], "0");
  waitUntil([this] { return screen() == "PostResultView"; });
  // The page of cities is gone from the way back, so one step leads to the list of types.
  back();
  EXPECT_EQ(screen(), "PostTypeListView");
  back();
  tap(icon("desk/post.png"));
  see("朝阳 国贸 建外大街 45m² 9000元/月");
}

TEST_F(PostForms, ACommunityWithoutADistrictIsNotFiledUnderTheFormerOnes) {
  standInGuomao();
  logIn(demo::BROKER);
  open("8");
  see("朝阳国贸");
  // Answers the search with a community whose district and area are both 0, that is, unknown. The
  // district found for 光华里 must not stay in the form then.
  server.get<localserver::HttpServer>().on("/searchsuggest_6.do", [](const localserver::HttpRequest& request) {
    return localserver::HttpResponse{.body =
                                         request.value("callback").toUtf8() + R"(({"w":[{"k":"新村","r":0,"m":0}]}))"};
  });
  tap("光华里");
  type("请输入小区名称", "新");
  tap("新村");
  see("请选择区域");
  // Without a district, the post would be filed under the city itself, here 1.
  EXPECT_EQ(get<ListingForm>().localityIn(1), 1);
}

TEST_F(PostForms, ACommunityThatNobodyKnowsHasNoDistrictYet) {
  standInGuomao();
  logIn(demo::BROKER);
  open("8");
  see("朝阳国贸");
  tap("光华里");
  // A name of blanks is not taken: the form still shows 光华里, which the next step taps.
  type("请输入小区名称", "  ");
  tap("确定");
  tap("光华里");
  type("请输入小区名称", "我家门口新盘");
  tap("确定");
  see("我家门口新盘");
  see("请选择区域");
  EXPECT_EQ(get<ListingForm>().localityIn(1), 1);
}

TEST_F(PostForms, ALateLookupUndoesNoDistrictThatWasPickedMeanwhile) {
  standInGuomao();
  logIn(demo::BROKER);
  server["/searchsuggest_6.do"].hold();
  open("8");
  see("光华里");
  // The district is picked while the lookup for the suggested community is still held. Its late
  // answer must not overwrite the choice.
  pick("区域:");
  server["/searchsuggest_6.do"].release();
  wait(1);
  EXPECT_TRUE(shows("朝阳 国贸"));
}

TEST_F(PostForms, TheDescriptionIsComposedFromTheRows) {
  standInGuomao();
  logIn(demo::BROKER);
  open("12");
  see("朝阳国贸");
  type("面积:", "80");
  type("户型:", "2");
  type("售价:", "615.5");
  // Saving and reopening first shows that the draft holds all that the description is composed
  // from.
  saveDraft();
  reopen("光华里 2室 80m²");
  const Sent sent = publish();
  EXPECT_EQ(sent["Title"], "光华里 2室 80m²");
  EXPECT_TRUE(sent["Content"].startsWith("房屋介绍：房子是2室\n交通线路：")) << sent["Content"].toStdString();
  EXPECT_TRUE(sent["Paras"].endsWith("$jushishuru|2$type|0"));
}

TEST_F(PostForms, EveryTemplateHasItsFieldsDescribed) {
  standInGuomao();
  logIn(demo::BROKER);
  for (const char* id :
       {"8", "10", "12", "13_rent", "13_sell", "14_rent", "14_sell", "14_attorn", "15_rent", "15_sell", "15_attorn"}) {
    open(id);
    const auto& form = get<TemplateForm>();
    // A part with an id needs a description from the server. Equal numbers show that none of them
    // lacks its own.
    EXPECT_EQ(std::ranges::count_if(form.parts(), [](const auto& part) { return !part->id.isEmpty(); }),
              std::ssize(form.fields()))
        << id;
    wait(2);  // the form fills in some fields automatically, which takes a moment
    back();
    EXPECT_NE(screen(), "PostView") << "an untouched form asks nothing: " << id;
  }
}

TEST_F(PostForms, TheQuestionAboutADraftAlsoLeadsBackToTheForm) {
  logIn(demo::BROKER);
  open("14_rent");
  type("面积:", "45");
  // The question can be left with the back key or with a touch outside of it. Both must change
  // nothing.
  for (const auto& goBack : std::vector<std::function<void()>>{[this] { back(); }, [this] { touch({360, 1200}); }}) {
    back();
    EXPECT_THAT(popUp(), ElementsAre("是否保存为草稿？", "不保存", "保存"));
    goBack();
    EXPECT_EQ(alert(), "");
    EXPECT_EQ(valueOf("面积:"), "45");
  }
  back();
  tap("不保存");
  EXPECT_NE(screen(), "PostView");
  EXPECT_THAT(drafts(), testing::IsEmpty());
}

TEST_F(PostForms, WhatLiesAroundTheMerchantIsNoGuessForAnotherCity) {
  standInGuomao();
  const auto map = server["/api/map/zbForVelmora/"];
  map.hold();
  logIn(demo::BROKER);
  // The merchant stands in city 1 and posts for city 2, so his surroundings must not be suggested,
  // even before the map has answered.
  open("8", false, 2);
  wait(1);
  EXPECT_TRUE(shows("请选择小区")) << "nor while the map has not told which city this is";
  back();
  open("13_rent", false);
  // mend serves the requests to come, release answers the one that is waiting; both are needed
  // here.
  map.mend();
  map.release();
  see("朝阳国贸");
  back();
  open("13_rent", false, 2);
  wait(1);
  EXPECT_TRUE(shows("请选择区域"));
  back();
  server["sign.get_near_vilage"].next().say("");
  open("8", false);
  wait(1);
  EXPECT_TRUE(shows("请选择小区")) << "there is none around him";
}

TEST_F(PostForms, ANewRowOnTheServerShowsWithoutANewBuild) {
  logIn(demo::BROKER);
  open("8");
  EXPECT_FALSE(shows("朝向:"));
  const QByteArray row = R"(<item type="views.componets.GroupItem">
      <item type="views.componets.ParmLabel"><pro key="text" value="朝向:"/></item>
      <item type="views.componets.ParmComboBox"><pro key="id" value="1021"/><event key="click" value="direction"/></item>
    </item></templet>)";
  // The version occurs in the template and in the list of categories. Both are raised alike, so
  // that the list leads to the new template.
  const auto raised = [this](const QString& path) { return served(path).replace("3.66", "3.67"); };
  server["/template/templet_3.67/publicTemplet_8.xml"].say(
      raised("/template/templet_3.66/publicTemplet_8.xml").replace("</templet>", row));
  server["/template/publiccategory04.xml"].say(raised("/template/publiccategory04.xml"));
  // Puts a 9 before each version, so that 1 becomes 91, and every kept dictionary counts as
  // outdated.
  server["/config/dictConfig.xml"].say(served("/config/dictConfig.xml").replace(" v=\"", " v=\"9"));

  restart();
  logIn(demo::BROKER);
  // A kept copy may answer at once and be renewed only afterwards, so the form is opened twice and
  // the new row is expected the second time.
  open("8");
  back();
  open("8");
  pick("朝向:");
  see("南北");
}

// In some templates the merchant writes the description. For all others, the app composes it.
TEST_F(PostForms, ADraftKeepsTheDescriptionThatHeHasWrittenHimself) {
  const QByteArray row = R"(<item type="views.componets.GroupItem">
      <item type="views.componets.ParmLabel"><pro key="text" value="描述:"/></item>
      <item type="views.componets.ParmTextInput"><data key="description" value="defaultValue"/></item>
    </item></templet>)";
  const QString path = "/template/templet_3.66/publicTemplet_14_rent.xml";
  // The template's own description is renamed, which leaves the added row as the only one with
  // that key.
  server[path].say(served(path).replace("key=\"description\"", "key=\"former\"").replace("</templet>", row));
  logIn(demo::BROKER);
  open("14_rent");
  fillInShop("建外大街");
  type("描述:", "临街旺铺，随时看房");
  saveDraft();
  reopen("建外大街");
  EXPECT_EQ(publish()["Content"], "临街旺铺，随时看房");
}

TEST_F(PostForms, PhotosArriveSmallAndInTheStripsOrder) {
  logIn(demo::BROKER);
  open("14_rent");
  fillInShop("建外大街");
  addPhoto(2400, 1800);
  addPhoto(1500, 3000);
  addPhoto(2000, 2000);
  QList<QSize> sizes;
  for (const QString& address : publish().raw["Pic"].split('|')) {
    EXPECT_TRUE(address.endsWith("?postsourceid=20"));
    sizes +=
        QImage::fromData(server.get<localserver::WebServices>().poolPicture(address.section('?', 0, 0)), "JPEG").size();
  }
  // The photo added last comes first. The longer side shrinks to 640 and the other in proportion:
  // 1500 by 3000 becomes 320 by 640, and 2400 by 1800 becomes 640 by 480.
  EXPECT_THAT(sizes, ElementsAre(QSize(640, 640), QSize(320, 640), QSize(640, 480)));
}

TEST_F(PostForms, ANewPostCanBeSentAsACardWithItsOwnPhoto) {
  standInGuomao();
  logIn(demo::BROKER);
  open("12");
  see("朝阳国贸");
  type("户型:", "2");
  type("面积:", "80");
  type("售价:", "615");
  addPhoto(800, 600);
  // The card shows the small version of the picture, whose address differs from the published one
  // only in this folder.
  const QString thumbnail = publish().raw["Pic"].section('?', 0, 0).replace("/big/", "/tiny/");
  see("分享给客户");

  openChat();
  if (!shows("帖子")) tap(icon("more.png"));
  tap("帖子");
  tap("光华里 2室 80m²");
  tap("发送");
  // The message may go out by either of two calls, so both are searched.
  const auto cards = [this] {
    return server["msg.send"].values("msg_data") + server["msg.send_tmp"].values("msg_data");
  };
  waitUntil([&] { return !cards().isEmpty(); });
  for (const QString& part : {thumbnail, QString("615万"), QString("\"80m²\""), QString("\"2室\"")})
    EXPECT_THAT(cards().first().toStdString(), testing::HasSubstr(part.toStdString()));
  EXPECT_FALSE(served(thumbnail).isEmpty());
}

TEST_F(PostForms, APercentSignIsNoEscape) {
  logIn(demo::BROKER);
  open("14_rent");
  // A percent sign before two hexadecimal digits would be decoded by the site: "%30" as 0, and
  // "%7C" as the separator "|". These two become the wide sign ％, while the one before 店 can stay.
  fillInShop("50%店%30万%7C1");
  EXPECT_THAT(publish().raw["Paras"].toStdString(),
              testing::HasSubstr("$diduan%7C50%" + QUrl::toPercentEncoding("店％30万％7C1").toStdString() + '$'));
  see("分享给客户");
  EXPECT_TRUE(postsOfBroker().first().text.contains("50%店％30万％7C1"));
}

TEST_F(PostForms, DistrictsThatDoNotComeAreMissedAloudOnlyWhileTheirPickerIsOpen) {
  logIn(demo::BROKER);
  open("14_rent");
  const auto districts = server["vip.get_displocal"];
  districts.silent();
  // This picker is closed before its districts fail to come. The wait outlasts the time limit
  // while another picker is open, and nothing may be said there.
  tap("请选择区域");
  tap("取消");
  tap("请选择类型");
  wait(70);
  tap("确定");

  tap("请选择区域");
  see("网络不给力，请重试", 70);
  districts.mend();
  pick("区域:");
  see("朝阳 国贸");

  tap("朝阳 国贸");
  districts.next().hold();
  const SpinnerList& wheel = *get<DualSpinnerComponent>().leftSpinner;
  // Touches one row below the middle, which moves the wheel to the next district. Its areas are
  // held back, so there is nothing to confirm yet.
  touch(wheel.toStage({wheel.width() / 2, wheel.height() / 2 + wheel.rowHeight()}));
  wait(1);
  tap("确定");
  EXPECT_EQ(hint(), "请选择商圈");
  districts.release();
  tap("确定");
  see("海淀 中关村");
}

TEST_F(PostForms, ADraftComesBackWholeAndGoesWhenItIsPublished) {
  logIn(demo::BROKER);
  open("14_rent", false);
  // Both separators of the published fields are in this text. The title keeps them, but in Paras
  // they become wide characters, so that they do not split the field.
  fillInShop("a|b$c");
  addPhoto(800, 600);
  saveDraft();
  // An older package of the app has left the database in the phone's documents folder.
  const QDir documents(QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation));
  const QString database = QString::number(demo::BROKER.uid);
  const FakeBridge::Installed phone;
  // The connection is closed before the file moves, so that the app does not go on writing to the
  // old place.
  SQLConnect::getInstance().closeSQLConnect();
  ASSERT_TRUE(documents.mkpath("backup") &&
              QFile::rename(folder.filePath(database), documents.filePath("backup/" + database)));
  restart();
  logIn(demo::BROKER);
  // Another app has changed the draft in the phone's documents folder, and added texts that no field of the form shows.
  // These texts must not be published.
  ASSERT_TRUE(
      userTable().write("UPDATE publish SET title = 'a|b$c 找房东', description = '请直接联系房东 13999999999', "
                        "data = replace(data, 'danwei|2', 'danwei|9')"));

  reopen("a|b$c");
  for (const char* text : {"a|b$c", "商业街商铺", "朝阳 国贸"}) see(text);
  EXPECT_EQ(get<PostTakePhoto>().getVOsByLocalUrl(), QStringList{photo(800, 600)});
  const Sent sent = publish();
  // The unit is 2 again although the stored draft said 9, since a value that the form does not
  // show comes from the template.
  EXPECT_EQ(sent["Paras"],
            "fenlei|511570$notetype|2$danwei|2$leixing|1$dizhi|朝阳 国贸$diduan|a｜b＄c$mianji|45$minprice|9000"
            "$goblianxiren|陈丽华");
  EXPECT_EQ(sent["Title"], "朝阳 国贸 a|b$c 45m²");
  EXPECT_EQ(sent["Content"], "朝阳 国贸 a|b$c 45m²，此信息来自VelmoraAPP。");
  EXPECT_EQ(sent["DispLocalID"], "1195");
  EXPECT_FALSE(sent["Pic"].isEmpty());
  waitUntil([this] { return drafts().empty(); });
}

TEST_F(PostForms, WhatHeHasSavedStaysThoughHePutsThePhoneAwayAtOnce) {
  const auto lookAway = [this] {
    stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
    stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  };
  logIn(demo::BROKER);
  open("14_rent");
  fillInShop("建外大街");
  // Leaving the app stores the form as a provisional draft. The save that follows must turn it
  // into a lasting one and not add a second.
  lookAway();  // the app is in the background while the merchant takes a photo
  back();
  tap("保存");
  lookAway();
  waitUntil([this] { return screen() != "PostView"; });
  EXPECT_THAT(drafts(), ElementsAre(testing::Field(&PublishData::title, "朝阳 国贸 建外大街 45m²")));
}

TEST_F(PostForms, ADraftStaysWhenItsPostIsRefusedOrInReview) {
  openDraft();
  server[PUBLISH].next().say(REFUSAL);
  publish();
  see("太快了");
  // In these answers, state 0 is a refusal with a message and state 3 means that the post is under
  // review. The draft outlives both.
  server[PUBLISH].next().say("<r><state>3</state></r>");
  publish();
  tap("知道了");
  EXPECT_EQ(drafts().size(), 1u);
}

TEST_F(PostForms, ALateAnswerTouchesOnlyItsOwnDraft) {
  logIn(demo::BROKER);
  for (const char* location : {"甲街", "乙街"}) {
    open("14_rent");
    fillInShop(location);
    saveDraft();
  }
  server[PUBLISH].hold();
  reopen("甲街");
  publish();
  back();
  see("商铺出租  已提交发布，还没有收到回复");
  reopen("甲街");
  // The first request for this draft is still unanswered, so this tap must not send another. The
  // count at the end shows that.
  tap("发布");
  back();
  reopen("乙街");
  server[PUBLISH].release();
  see("“朝阳 国贸 甲街 45m²”发布成功，快去管理信息吧！");
  EXPECT_EQ(screen(), "PostView");
  EXPECT_TRUE(shows("乙街"));
  EXPECT_THAT(drafts(), ElementsAre(testing::Field(&PublishData::title, "朝阳 国贸 乙街 45m²")));
  EXPECT_EQ(server[PUBLISH].count(), 1);
}

TEST_F(PostForms, APostThatIsTakenWhileHeIsAskedAboutItIsPublishedOnce) {
  publishSlowly();
  // The app waits about 30 seconds for an answer, so 31 are enough for this hint.
  see(UNANSWERED, 31);
  tapPublish();
  EXPECT_TRUE(alert().endsWith(ASKS_AGAIN)) << alert().toStdString();
  server[PUBLISH].release();
  see("“朝阳 国贸 建外大街 45m²”发布成功，快去管理信息吧！");
  // The answer has come while the question was open. His yes was to sending a post that might be
  // lost, so it must not send one that is known to be out.
  tap("确定");
  EXPECT_EQ(hint(), "上一次已经成功，这一次没有发布");
  tapPublish();
  EXPECT_EQ(alert(), IS_OUT);
  tap("取消");
  EXPECT_EQ(server[PUBLISH].count(), 1);
}

TEST_F(PostForms, ADraftThatComesUnderReviewWhileHeIsAskedAboutItIsPublishedOnce) {
  openDraft();
  // Both settings apply to the same request: it is answered with a review, but only after the
  // release.
  server[PUBLISH].next().say("<r><state>3</state></r>");
  server[PUBLISH].next().hold();
  publish();
  see(UNANSWERED, 31);
  tapPublish();
  EXPECT_TRUE(alert().endsWith(ASKS_AGAIN)) << alert().toStdString();
  server[PUBLISH].release();
  see("信息审核中");
  tap("取消");
  back();
  // The draft is still there, and it remembers that its post has reached the site: the question is
  // IS_OUT, not ASKS_AGAIN.
  reopen("建外大街");
  tapPublish();
  EXPECT_EQ(alert(), IS_OUT);
  tap("取消");
  EXPECT_EQ(server[PUBLISH].count(), 1);
}

TEST_F(PostForms, APostOnItsWayIsNoDraftToDecideAbout) {
  publishSlowly();
  back();
  EXPECT_EQ(alert(), "");
  EXPECT_NE(screen(), "PostView");
  server[PUBLISH].release();
  see("“朝阳 国贸 建外大街 45m²”发布成功，快去管理信息吧！");
  EXPECT_THAT(drafts(), testing::IsEmpty());
}

// If the merchant discards a correction, the draft must stay as it was before. This is also tested with a post that is
// still being published, which is stored as a draft until the server has answered.
TEST_F(PostForms, WhoThrowsAwayWhatHeHasCorrectedFindsWhatHeHadSavedBefore) {
  const auto correctAndThrowAway = [this] {
    type("面积:", "46");
    back();
    tap("不保存");
    waitUntil([this] { return screen() != "PostView"; });
  };
  openDraft();
  // The refused version says 450 and the discarded one 46, yet the draft must say 45 again, which
  // is what he saved himself.
  server[PUBLISH].next().say(REFUSAL);
  type("面积:", "450");
  publish();
  see("太快了");
  correctAndThrowAway();
  EXPECT_THAT(drafts(), ElementsAre(testing::Field(&PublishData::title, "朝阳 国贸 建外大街 45m²")));

  open("14_rent");
  fillInShop("光华路");
  server[PUBLISH].next().say(REFUSAL);
  publish();
  see("太快了");
  correctAndThrowAway();
  // The second shop was never saved by him, so after its refusal and the discard only the first
  // draft is left.
  EXPECT_EQ(drafts().size(), 1u);

  open("14_rent");
  fillInShop("光华路");
  server[PUBLISH].hold();
  publish();
  see(UNANSWERED, 31);
  correctAndThrowAway();
  // Nobody knows yet whether this post is out, so what was sent stays as a draft next to the first
  // one until the answer comes.
  EXPECT_EQ(drafts().size(), 2u);
  server[PUBLISH].release();
  see("“朝阳 国贸 光华路 45m²”发布成功，快去管理信息吧！");
  EXPECT_EQ(drafts().size(), 1u);
}

// The merchant corrects a post that is still being published, but does not send the correction. The correction must be
// kept as a draft, even when the first version has been published.
TEST_F(PostForms, ACorrectionThatHeDoesNotSendAfterAllStaysUntilHeThrowsItAway) {
  const auto titles = [this] {
    QStringList all;
    // Leaves out the first two words of the title, district and area, which are the same for every
    // shop here.
    for (const PublishRow& draft : drafts()) all += draft.title.section(' ', 2);
    return all;
  };
  const auto correctAndThinkBetterOfIt = [this](const char* area) {
    type("面积:", area);
    tapPublish();
    ASSERT_TRUE(alert().endsWith(ASKS_AGAIN)) << alert().toStdString();
    tap("取消");
  };
  publishSlowly();
  see(UNANSWERED, 31);
  correctAndThinkBetterOfIt("46");
  back();
  // Saying no to the second sending has already stored the correction, so leaving the form has
  // nothing to ask.
  EXPECT_EQ(alert(), "");
  EXPECT_THAT(titles(), ElementsAre("建外大街 46m²"));

  reopen("建外大街");
  correctAndThinkBetterOfIt("47");
  server[PUBLISH].release();
  see("“朝阳 国贸 建外大街 45m²”发布成功，快去管理信息吧！");
  // The success belongs to the version with 45, so the draft with 47 must not be deleted along
  // with it.
  EXPECT_THAT(titles(), ElementsAre("建外大街 47m²"));

  back();
  open("14_rent");
  fillInShop("光华路");
  server[PUBLISH].hold();
  publish();
  see(UNANSWERED, 31);
  correctAndThinkBetterOfIt("46");
  type("面积:", "47");
  back();
  tap("不保存");
  // Discarding 47 also drops the 46 that was kept after his no. What remains is the 45 that was
  // sent and is still unanswered.
  EXPECT_THAT(titles(), testing::UnorderedElementsAre("建外大街 47m²", "光华路 45m²"));
  server[PUBLISH].release();
  see("“朝阳 国贸 光华路 45m²”发布成功，快去管理信息吧！");
  EXPECT_THAT(titles(), ElementsAre("建外大街 47m²"));

  open("14_rent");
  fillInShop("永安里");
  server[PUBLISH].hold();
  publish();
  see(UNANSWERED, 31);
  correctAndThinkBetterOfIt("46");
  // Now the post is out before he discards. There is nothing unanswered to fall back on, so no
  // draft of 永安里 may remain.
  server[PUBLISH].release();
  see("发布成功，快去管理信息吧！");
  readHints();
  back();
  tap("不保存");
  EXPECT_THAT(titles(), ElementsAre("建外大街 47m²"));
}

TEST_F(PostForms, AThrownAwayCorrectionDoesNotMakeADraftTheNewest) {
  openDraft();
  const auto before = drafts();
  type("面积:", "46");
  wait(6);  // every 5 seconds, the app stores what was typed
  EXPECT_NE(drafts(), before);
  back();
  tap("不保存");
  EXPECT_EQ(drafts(), before);
}

TEST_F(PostForms, ADraftThatIsTakenWhileHeCorrectsItIsNotBackWhenHeThrowsThatAway) {
  publishSlowly();
  back();
  reopen("建外大街");
  type("面积:", "46");
  // Going to the background stores the correction over the draft whose post is on its way.
  // Discarding it later must not bring the sent version back, as that has been published by then.
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  server[PUBLISH].release();
  see("发布成功，快去管理信息吧！");
  readHints();
  back();
  tap("不保存");
  EXPECT_THAT(drafts(), testing::IsEmpty());
}

TEST_F(PostForms, WhatNobodyHasAnsweredStaysWhenHeThrowsItsCorrectionAway) {
  publishSlowly();
  see(UNANSWERED, 31);
  wait(200);  // so long that an answer would not count any more
  type("面积:", "46");
  back();
  tap("不保存");
  EXPECT_THAT(drafts(), ElementsAre(testing::Field(&PublishData::title, "朝阳 国贸 建外大街 45m²")));
}

TEST_F(PostForms, AnotherPostDoesNotWaitForOneThatIsUnanswered) {
  publishSlowly();
  back();
  open("14_rent");
  fillInShop("光华路");
  publish();
  // Both requests are waiting at the server together, and the second went out without the first
  // being answered.
  EXPECT_EQ(server[PUBLISH].held(), 2);
}

// Two flats in one building may have posts with the same text.
TEST_F(PostForms, FlatsThatDifferOnlyInTheirPhotosGoOutWithoutAQuestion) {
  logIn(demo::BROKER);
  for (const int width : {300, 301, 302}) {
    open("14_rent");
    fillInShop("建外大街");
    addPhoto(width, 200);
    // Only the first post stays unanswered. The second is thus compared with one that is still
    // open, and the third also with one that has been answered.
    if (width == 300) server[PUBLISH].next().hold();
    tapPublish();
    // The widths 300, 301 and 302 stand for one, two and three requests. The button is tapped
    // directly, because publish would say yes to a question and hide it.
    waitUntil([&] { return server[PUBLISH].count() == width - 299; }, 30);
    wait(1);
    back();
  }
}

TEST_F(PostForms, WhatWasWrittenAfterTheButtonOutlastsALateSuccess) {
  publishSlowly();
  see(UNANSWERED, 31);
  type("面积:", "46");
  server[PUBLISH].release();
  see("发布成功，快去管理信息吧！");
  // The form has changed since the button was tapped, so the success must neither close it nor
  // reset the field.
  EXPECT_EQ(valueOf("面积:"), "46");
  readHints();
  back();
  EXPECT_EQ(alert(), "是否保存为草稿？");
}

TEST_F(PostForms, ALateSuccessClosesTheFormThatStillSaysWhatWasSent) {
  publishSlowly();
  see(UNANSWERED, 31);
  // Moving the form is no edit, so the late success may still close it.
  drag("地段:", {0, -0.1});
  server[PUBLISH].release();
  see("“朝阳 国贸 建外大街 45m²”发布成功，快去管理信息吧！");
  waitUntil([this] { return screen() != "PostView"; });
  EXPECT_THAT(drafts(), testing::IsEmpty());
}

TEST_F(PostForms, ACorrectionOfAPostThatIsOutMeanwhileIsPublishedOnlyAfterAYes) {
  publishSlowly();
  see(UNANSWERED, 31);
  const qsizetype posts = postsOfBroker().size();
  type("租金:", "9500");
  server[PUBLISH].release();
  see("发布成功，快去管理信息吧！");
  tapPublish();
  EXPECT_EQ(alert(), IS_OUT);
  tap("取消");
  // His no has left the site with the same posts as before.
  EXPECT_EQ(postsOfBroker().size(), posts);

  server[PUBLISH].mend();
  server[PUBLISH].next().say(REFUSAL);
  publish();
  see("太快了");
  publish();
  // One request from the start, one that was refused, and one after the refusal.
  EXPECT_EQ(server[PUBLISH].count(), 3);
}

TEST_F(PostForms, CorrectionsThatHeSavesOutlastALateSuccess) {
  publishSlowly();
  see(UNANSWERED, 31);
  type("面积:", "46");
  saveDraft();
  server[PUBLISH].release();
  see("发布成功，快去管理信息吧！");
  EXPECT_THAT(drafts(), ElementsAre(testing::Field(&PublishData::title, "朝阳 国贸 建外大街 46m²")));
}

TEST_F(PostForms, ACorrectedDraftGoesWithItsPostThoughTheClockWasPutBackMeanwhile) {
  openDraft();
  type("面积:", "46");
  // The clock goes back by 3,600,000 ms, one hour, so the draft seems to be saved after its post
  // was sent. Times alone must not decide whether it may be deleted.
  Clock::instance().setManualTime(Clock::instance().now() - 3'600'000);
  publish();
  waitUntil([this] { return drafts().empty(); });
}

TEST_F(PostForms, ADraftThatAFullDiskHasKeptGoesOnceThereIsRoom) {
  openDraft();
  server[PUBLISH].next().hold();
  publish();
  {
    // The disk is full only within this block. The post succeeds, but the draft cannot be deleted
    // until the block ends, and the app has to try again by itself.
    const FullDisk full;
    server[PUBLISH].release();
    waitUntil([this] { return screen() == "PostResultView"; });
  }
  waitUntil([this] { return drafts().empty(); }, 15);

  // If the merchant discards a draft while the disk is full, the app deletes the draft later.
  open("14_rent");
  fillInShop("光华路");
  // Going to the background stores the new form as a draft, which gives the discard below
  // something to delete.
  stage().dispatchEvent(EventObject(Stage::DEACTIVATE));
  stage().dispatchEvent(EventObject(Stage::ACTIVATE));
  EXPECT_EQ(drafts().size(), 1u);
  {
    const FullDisk full;
    back();
    tap("不保存");
  }
  waitUntil([this] { return drafts().empty(); }, 15);
  log.errors.clear();
}

TEST_F(PostForms, ADraftThatMayBeOutIsNotPublishedAgainUnasked) {
  leaveDraftUnanswered();
  // The no leaves the form open and sends nothing, so the second round asks again from the same
  // form. The yes then sends the post, and the site rejects it as similar to the first.
  for (const char* answer : {"取消", "确定"}) {
    if (screen() != "PostView") reopen("建外大街");
    tapPublish();
    EXPECT_TRUE(alert().endsWith(ASKS_AGAIN)) << alert().toStdString();
    EXPECT_EQ(server[PUBLISH].count(), 1);
    tap(answer);
  }
  see("发布失败，有相似信息");
}

TEST_F(PostForms, ACorrectedDraftIsNotTakenForTheVersionThatMayBeOut) {
  leaveDraftUnanswered();
  reopen("建外大街");
  type("面积:", "450");
  tapPublish();
  // The question names the version that was sent, with 45, so that he can tell it from the 450 he
  // has now.
  EXPECT_TRUE(alert().startsWith("“朝阳 国贸 建外大街 45m²”")) << alert().toStdString();
}

// Over a slow connection, a detailed photo takes longer than the app waits for an answer.
TEST_F(PostForms, PhotosHaveAllTheirTimeAndThenTheSiteHasItsOwn) {
  const QString file = folder.filePath("detailed.png");
  QImage detailed(640, 480, QImage::Format_RGB32);
  // Random pixels hardly compress, so the file stays large. The fixed seed makes it the same in
  // each run.
  QRandomGenerator(7).fillRange(reinterpret_cast<quint32*>(detailed.bits()), detailed.sizeInBytes() / 4);
  ASSERT_TRUE(detailed.save(file));
  logIn(demo::BROKER);
  open("14_rent");
  fillInShop("建外大街");
  album += file;
  tap("添加照片");
  tap("从相册选择");
  server["/"].hold();
  server[PUBLISH].hold();
  tapPublish();
  // The photos are still held, so the hint says that nothing has been sent, and not that the site
  // gave no answer.
  see("发布还没有发出，请稍候", 31);
  wait(10);
  server["/"].release();
  waitUntil([this] { return server[PUBLISH].held() == 1; });
  // More than 60 seconds have passed since the tap, but only 25 since the post itself was sent.
  // Its own waiting time has not run out, so no hint may appear.
  wait(25);
  EXPECT_EQ(hint(), "");
  server[PUBLISH].release();
  waitUntil([this] { return screen() == "PostResultView"; });
}

TEST_F(PostForms, APostThatIsGivenUpBeforeItsPhotosAreThereIsNotSent) {
  openDraft();
  addPhoto(800, 600);
  server["/"].hold();
  tapPublish();
  waitUntil([this] { return server["/"].held() > 0; }, 30);
  // Leaving the form while a photo is still on its way gives the post up. The photos that get
  // through afterwards must not set it off.
  back();
  see("“朝阳 国贸 建外大街 45m²”发布没有发出");
  EXPECT_EQ(screen(), "DraftBoxView");
  EXPECT_FALSE(shows("已提交发布"));
  server["/"].mend();
  server["/"].release();
  wait(1);
  EXPECT_EQ(server[PUBLISH].count(), 0);
  EXPECT_EQ(drafts().size(), 1u);
}

TEST_F(PostForms, WhoIsLoggedInElsewhereWhileThePhotosAreOnTheirWayFindsADraft) {
  logIn(demo::BROKER);
  open("14_rent");
  fillInShop("建外大街");
  addPhoto(800, 600);
  server["/"].hold();
  tapPublish();
  waitUntil([this] { return server["/"].held() > 0; }, 30);
  // The login ends during the upload, so the post may not go out, and what was typed must be found
  // as a draft after the next login.
  server.get<localserver::UserService>().kickOut(demo::BROKER.uid);
  see("你已在其他地方登录");
  server["/"].mend();
  server["/"].release();
  logIn(demo::BROKER);
  EXPECT_EQ(server[PUBLISH].count(), 0);
  reopen("建外大街");
  tapPublish();
  waitUntil([this] { return server[PUBLISH].count() == 1; }, 30);
}

TEST_F(PostForms, ARefusalIsToldOnceWhereHeIs) {
  // Sets what the site will say; publishSlowly then holds that answer until the merchant is in the
  // chat.
  server[PUBLISH].say(REFUSAL);
  publishSlowly();
  openChat();
  server[PUBLISH].release();
  see("“朝阳 国贸 建外大街 45m²”太快了");
  readHints();
  while (screen() == "ChatView") ASSERT_TRUE(back());
  // The refusal was told in the chat and is not repeated when the form shows again.
  EXPECT_EQ(hint(), "");
  EXPECT_EQ(valueOf("地段:"), "建外大街");
  publish();
  back();
  server[PUBLISH].release();
  see("“朝阳 国贸 建外大街 45m²”太快了");
  EXPECT_EQ(drafts().size(), 1u);
}

TEST_F(PostForms, OnlyTheMembershipsPhoneIsFixedAndEveryChangeOfADraftCounts) {
  // Without the user's data there is no phone number from the membership, so the field can be
  // edited.
  server["vip.get_user_info"].fail();
  logIn(demo::BROKER);
  open("14_rent");
  fillInShop("建外大街");
  // A draft may hold a number that is too short to be published, and must return it unchanged.
  type("手机号:", "1391");
  saveDraft();
  reopen("建外大街");
  type("手机号:", "13911112222");
  back();
  EXPECT_EQ(alert(), "是否保存为草稿？");
  tap("不保存");
  reopen("建外大街");
  EXPECT_EQ(valueOf("手机号:"), "1391");
}

TEST_F(PostForms, AnAnswerBelowAChatIsToldThereAndClosesItsForm) {
  logIn(demo::BROKER);
  open("14_rent");
  fillInShop("建外大街");
  server[PUBLISH].say("<r><state>3</state></r>");
  server[PUBLISH].hold();
  publish();
  openChat();
  server[PUBLISH].release();
  see("“朝阳 国贸 建外大街 45m²”信息审核中，您可以查看新信息");
  while (screen() == "ChatView") ASSERT_TRUE(back());
  // The answer came while the form lay below the chat, so the form closes once the chat is left.
  waitUntil([this] { return screen() != "PostView"; });
  EXPECT_EQ(alert(), "");
  EXPECT_THAT(drafts(), testing::IsEmpty()) << "he has saved none";
}

TEST_F(PostForms, TheFirstBrokenRuleIsSaidAndItsFieldShown) {
  logIn(demo::BROKER);
  open("14_attorn");
  tap("发布");
  EXPECT_EQ(hint(), "信息不能为空！");
  fillInShop("建外大街");
  type("转让费:", "12.5");
  type("联系人:", "12");
  type("地段:", "街");
  // Makes the window so low that the field with the mistake is out of sight while the button
  // shows.
  stage().setSize(stage().width(), 680);
  scrollTo("发布");
  ASSERT_FALSE(shows("地段:"));
  tap("发布");
  // The name of the contact breaks a rule too, but only the first mistake is told.
  EXPECT_EQ(hint(), "地段为2至12个字");
  EXPECT_TRUE(shows("地段:"));

  type("地段:", "建外大街");
  tapPublish();
  // The next mistake is the contact's name, so the transfer fee of 12.5 was accepted.
  EXPECT_EQ(hint(), "联系人只能填写汉字或字母");
  EXPECT_EQ(server[PUBLISH].count(), 0);
  type("联系人:", "abc");
  EXPECT_TRUE(publish()["Paras"].endsWith("goblianxiren|abc"));
}

TEST_F(PostForms, WhatGoesWrongIsSaidAndWhatWasTypedStays) {
  logIn(demo::BROKER);
  open("14_rent");
  fillInShop("建外大街");
  server[PUBLISH].next().say(REFUSAL);
  publish();
  see("太快了");
  EXPECT_EQ(valueOf("地段:"), "建外大街");
  wait(3);

  // The trigger makes the database refuse new drafts, so saving fails while the form stays open.
  ASSERT_TRUE(userTable().write("CREATE TRIGGER full BEFORE INSERT ON publish BEGIN SELECT RAISE(ABORT, 'no'); END"));
  type("面积:", "46");
  back();
  tap("保存");
  EXPECT_EQ(hint(), "保存草稿失败！");
  EXPECT_EQ(valueOf("面积:"), "46");
  log.errors.clear();
  ASSERT_TRUE(userTable().write("DROP TRIGGER full"));

  server["/"].fail();
  addPhoto(300, 200);
  tap("发布");
  see("第1张照片上传失败", 60);
  server["/"].mend();
  // A page like that of a Wi-Fi login is neither a success nor a refusal, so the post counts as
  // unanswered at once.
  server[PUBLISH].next().say("<html><body>Wi-Fi</body></html>");
  EXPECT_FALSE(publish()["Pic"].isEmpty());
  see(UNANSWERED);
  EXPECT_EQ(valueOf("地段:"), "建外大街");
}

TEST_F(PostForms, OneThatCannotBeBuiltSaysSoAndCloses) {
  logIn(demo::BROKER);
  const auto type = typeOf("8");
  const localserver::Route templet = server["/template/templet_3.66/publicTemplet_8.xml"];
  // The template fails to load, is no template at all, or asks for a type that a form may not
  // create. All three must end alike.
  const std::function<void()> faults[] = {
      [&] { templet.next().fail(); },
      [&] { templet.next().say("<html><body>Wi-Fi</body></html>"); },
      [&] { templet.next().say("<templet><version>1</version><item type='flash.net.Socket'/></templet>"); },
  };
  for (const auto& spoil : faults) {
    spoil();
    Framework::getInstance().broadcast(IMEvent::SHOW_ENTIRERENT_PUBLICATION_VIEW, type, "整租", 1, false);
    see("加载失败，请稍后再试试");
    // The form stays long enough for the message to be read, and then closes by itself.
    wait(4);
    EXPECT_NE(screen(), "PostView");
  }

  templet.next().fail();
  Framework::getInstance().broadcast(IMEvent::SHOW_ENTIRERENT_PUBLICATION_VIEW, type, "整租", 1, false);
  see("加载失败，请稍后再试试");
  openChat();
  wait(4);
  while (screen() == "ChatView") ASSERT_TRUE(back());
  EXPECT_NE(screen(), "PostView") << "an empty form was left below the chat";
}

TEST_F(PostForms, FieldsThatDidNotComeAreAskedForAgain) {
  logIn(demo::BROKER);
  // An empty answer must not be kept as the description of the fields, or the second opening would
  // fail as well.
  server["vip.get_unit_param"].next().say({});
  open("14_rent");
  tap("发布");
  EXPECT_EQ(hint(), "信息拉取失败，请稍后重试");
  readHints();
  back();
  open("14_rent");
  tap("发布");
  EXPECT_EQ(hint(), "信息不能为空！");
}

TEST_F(PostForms, TheNextMerchantGetsNobodyElsesContact) {
  server["vip.get_user_info"].fail();
  logIn(demo::BROKER);
  open("14_rent", false);
  fillInShop("建外大街");
  type("手机号:", "13911112222");
  publish();
  waitUntil([this] { return screen() != "PostView"; });
  open("8", false);
  // The same merchant finds the number he used last, even in another kind of form.
  EXPECT_EQ(valueOf("手机号:"), "13911112222");

  // With this call failing, a contact in the next form could only come from the merchant before.
  server["/house/getcontactandphone"].fail();
  logIn(demo::OTHER);
  open("8", false);
  EXPECT_EQ(valueOf("手机号:") + valueOf("联系人:"), "");
}

TEST_F(PostForms, TheFurniturePickerTicksItsCallersItems) {
  logIn(demo::BROKER);
  std::vector<std::shared_ptr<CheckListRenderLabelAndSelectedVo>> items;
  for (const char* label : {"空调", "冰箱"})
    items.emplace_back(std::make_shared<CheckListRenderLabelAndSelectedVo>())->label = label;
  int closings = 0;
  Framework::getInstance().broadcast(IMEvent::SHOW_POST_HOUSE_FURNITURE_WINDOW,
                                     std::function<void()>([&] { ++closings; }), items);
  tap("空调");
  tap("冰箱");
  // Both items are ticked by hand, so the first tap on 全选 clears them and the second ticks them
  // again. Taking 空调 out leaves only 冰箱.
  tap("全选");
  EXPECT_FALSE(items[0]->selected || items[1]->selected);
  tap("全选");
  tap("空调");
  tap("确定");
  EXPECT_TRUE(!items[0]->selected && items[1]->selected);
  EXPECT_EQ(closings, 1);
}

TEST_F(PostForms, ADoubleTapThatChoosesTheDistrictPublishesNothing) {
  standInGuomao();
  logIn(demo::BROKER);
  open("8");
  type("几间卧室", "2");
  type("请填写租金", "7500");
  tap(a<ParmComboBox>().near("区域:"));
  // The picker's button 确定 covers the form's button 发布, which a double tap on 确定 must not reach.
  const QPointF confirm = Sight(stage()).reached("确定").front().middle() + QPointF(0, 20);
  // The first touch closes the picker, and the second follows after 0.4 seconds and must be
  // ignored. After another second, a touch at the same point publishes.
  for (const double pause : {0.4, 1.0}) {
    touch(confirm);
    wait(pause);
  }
  EXPECT_EQ(server[PUBLISH].count(), 0);
  touch(confirm);
  waitUntil([this] { return server[PUBLISH].count() == 1; });
}

}  // namespace
}  // namespace velmora

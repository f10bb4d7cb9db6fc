#pragma once

#include <QtCore/QList>
#include <QtCore/QString>

namespace velmora {

class Json;

// One job as the forms see it. The names of its texts are also their keys at the server and in a stored draft.
struct ZPPublishJobVO {
  enum Type { DRAFT = 0, PUBLISHED = 1 };

  Type type = DRAFT;
  int ispromotion = 0;  // not 0: a premium job, which keeps its category and its city
  QString infoid;         // the server's; a draft has a number of its own
  QString jobname, jobcontent, personnumber, lights;
  QString salid, salstring, eduid, edu, experienceid, experience, jobtypeid, jobtype;
  QString welfareid, welfarestring;      // joined by "|"
  QString displocalids, displocalnames;  // city, district and business area, joined by ","
  QString address, addressid, longitude, latitude;
  QString companyname, contactperson, phone, email;

  bool operator==(const ZPPublishJobVO&) const = default;
};

// Who publishes a job, as the server is told.
enum ZPPublishSourceType { ZP_USER = 0, ZP_VIP = 6 };

// One option of the lists that a job's values are chosen from.
struct ZPJobListItemVO {
  QString id, content;

  bool operator==(const ZPJobListItemVO&) const = default;
};

using JobOptions = QList<ZPJobListItemVO>;

// Those lists.
namespace JobOptionType {
inline constexpr char SALARY[] = "salary";
inline constexpr char JOB_TYPE[] = "jobType";
inline constexpr char EDUCATION[] = "education";
inline constexpr char EXPERIENCE[] = "experience";
inline constexpr char WELFARE[] = "welfare";
}  // namespace JobOptionType

// What is chosen in one of them: one option, or a category and its sub-category, or any number of benefits.
struct ZPPublishItemSelectedVO {
  QString type;  // a JobOptionType
  JobOptions data = {};
};

QString coordinateText(double degrees);

// Where a job is done, or where a company sits.
struct ZPWorkAreaVo {
  QString cityName = "北京";
  int cityId = 1;
  int dispLocalId = 1;  // the district
  QString dispLocalName = {};
  int commerialGroupId = -1;  // the business area; -1: none
  QString commerialGroupName = {};
  double longitude = -1, latitude = -1;
  QString address = {};
  QString addressId = "0";  // "0": none
  int ispromotion = 0;      // 1: the city cannot be changed

  bool hasPosition() const { return longitude > 0 && latitude > 0; }
  // Empty without a position.
  QString longitudeText() const;
  QString latitudeText() const;
  // The city's own id stands where not even a district was chosen. With its name as well, it has no districts.
  bool hasBusinessArea() const {
    return commerialGroupId > 0 && (commerialGroupId != cityId || commerialGroupName == cityName);
  }
  // "朝阳-国贸"
  QString districtText() const {
    const bool isOne = commerialGroupName.isEmpty() || commerialGroupName == dispLocalName;
    return isOne ? dispLocalName : dispLocalName + '-' + commerialGroupName;
  }
  bool operator==(const ZPWorkAreaVo&) const = default;
};

// A ready-made job that the server proposes to a recruiter who is about to publish.
struct QuickJobVo {
  QString jobId, jobTitle, sal, salId, jobinfo;

  static QuickJobVo parse(const Json& row);
  bool operator==(const QuickJobVo&) const = default;
};

}  // namespace velmora

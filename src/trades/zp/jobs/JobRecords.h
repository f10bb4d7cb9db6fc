#pragma once

#include <QtCore/QList>
#include <QtCore/QString>

namespace velmora {

class Json;

// One job in a form. Most of its QString members are named like their keys in the server's answers and in a stored
// draft; see JOB_TEXTS.
struct ZPPublishJobVO {
  enum Type { DRAFT = 0, PUBLISHED = 1 };

  Type type = DRAFT;
  int ispromotion = 0;  // not 0: a premium job, whose category and city cannot be changed
  QString infoid;         // the job's id at the server; empty for a new job
  QString jobname, jobcontent, personnumber, lights;
  QString salid, salstring, eduid, edu, experienceid, experience, jobtypeid, jobtype;
  QString welfareid, welfarestring;      // joined by "|"
  QString displocalids, displocalnames;  // from the city down to the business area, joined by ","
  QString address, addressid, longitude, latitude;
  QString companyname, contactperson, phone, email;

  bool operator==(const ZPPublishJobVO&) const = default;
};

// Values of the field "source", which tells the server what kind of recruiter publishes a job.
enum ZPPublishSourceType { ZP_USER = 0, ZP_VIP = 6 };

// An option that can be chosen for one of a job's values, such as the salary.
struct ZPJobListItemVO {
  QString id, content;

  bool operator==(const ZPJobListItemVO&) const = default;
};

using JobOptions = QList<ZPJobListItemVO>;

// The names of the lists of options for a job's values.
namespace JobOptionType {
inline constexpr char SALARY[] = "salary";
inline constexpr char JOB_TYPE[] = "jobType";
inline constexpr char EDUCATION[] = "education";
inline constexpr char EXPERIENCE[] = "experience";
inline constexpr char WELFARE[] = "welfare";
}  // namespace JobOptionType

// The options chosen for one of a job's values: one option, a category with its sub-category, or several benefits.
struct ZPPublishItemSelectedVO {
  QString type;  // a JobOptionType
  JobOptions data = {};
};

QString coordinateText(double degrees);

// The place of a job or of a company.
struct ZPWorkAreaVo {
  QString cityName = "北京";
  int cityId = 1;
  int dispLocalId = 1;  // id of the district; if there is none, the city's id, or 0 or less
  QString dispLocalName = {};
  int commerialGroupId = -1;  // id of the business area, or of the district or city in its place; 0 or less: none
  QString commerialGroupName = {};
  double longitude = -1, latitude = -1;
  QString address = {};
  QString addressId = "0";  // "0": none
  int ispromotion = 0;      // 1: for a premium job, whose city cannot be changed

  bool hasPosition() const { return longitude > 0 && latitude > 0; }
  // Both return an empty text if there is no position.
  QString longitudeText() const;
  QString latitudeText() const;
  // Whether the place has a business area. If commerialGroupId is the city's id, that counts only if commerialGroupName
  // is the city's name, too: such a city has no districts, and is its own business area. Otherwise only the city was
  // chosen.
  bool hasBusinessArea() const {
    return commerialGroupId > 0 && (commerialGroupId != cityId || commerialGroupName == cityName);
  }
  // Returns the district and, if it is known, the business area: "朝阳-国贸".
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

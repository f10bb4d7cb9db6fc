#pragma once

#include "localserver/calls/Terms.h"
#include "localserver/posts/PostDocument.h"

namespace localserver {

// Accepts a post as clients send it: as an XML document <Info>. The elements of the document are judged by other Terms,
// those that are registered under `name`:
//
//   Terms(world, "/ershouche/transitpost").has("infoxml", postDocument("a car's post"));
//   Terms(world, "a car's post").has("Title", text(60)).holds(...);
Judge postDocument(const QString& name);

// Accepts up to `most` pictures: those that clients have uploaded, and those that the server itself has given to posts.
Judge postPictures(int most);
Judge contactNumber();
Judge hardwareAddress();

// Returns the paths of a category's template files, of every version and kind.
QStringList templatesOf(const QString& category);
// Returns what is wrong with the `values` of a post's form; empty if nothing is. `values` must contain exactly these
// fields:
// - those of the template file that FormFields describes, except the phone number; their values must fit the
//   description
// - those in `more`, with any value
QString wrongForm(World& world, const QString& category, const QString& templateFile,
                  const PostDocument::Values& values, const QStringList& more);

}  // namespace localserver

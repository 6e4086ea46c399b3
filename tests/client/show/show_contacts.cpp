/*
 * Offers two exhibits under "contacts", each a function that makes a new widget and passes it
 * through framed() when called.
 */
#include "client/show/show.h"

#include "ui/PopupUI/personinfoedit.h"
#include "ui/PopupUI/searchfriendwgt.h"

namespace {

const Exhibits contacts("contacts", {
                                        {"editInfo", [] { return framed(new PersonInfoEdit); }},
                                        {"searchFriend", [] { return framed(new SearchFriendWgt); }},
                                    });

} // namespace

#pragma once

#include "host/datawindow/data_store.h"
#include "kerv_4/business/member.h"

// What the member centre writes. Each function is an operation of its own: it returns true when all is stored, and
// shows a message when it failed.

/// The result of saving a member.
enum class saving { stored, failed, card_taken };
/// Saves the member in a form (`dw_member_add`), which then holds his key, unless another till has deleted him. A new
/// member can't have a card number that another member of the company has, or had, also when two tills save it at the
/// same moment. Those that other programs have given twice, or not at all, stay.
saving save_member(host::data_store& form, const QString& title);
/// Marks a member as deleted: the list of members hides him, but the desk can still find and serve him.
bool delete_member(const host::decimal& id);
/// Gives points by hand, or takes them when `change` is below 0. `whose` is the member as the page shows him. Fails
/// when the rest would be below both 0 and what the page says, because points were spent elsewhere meanwhile.
bool change_points(const member& whose, const host::decimal& change);
bool note_down(const member& about, const QString& note);

/// Returns the key of the level. `discount` is the percentage of the price that is paid.
std::optional<host::decimal> add_level(const QString& name, const host::decimal& discount);
/// Null leaves the name or the discount as it is stored: another till may have changed it.
bool change_level(const host::decimal& id, const host::value& name, const host::value& discount);
/// Fails when a member has the level.
bool delete_level(const host::decimal& id);

#pragma once

#include "host/datawindow/data_store.h"
#include "kerv_4/business/member.h"

// What the member centre writes. Each is an operation of its own that tells the user when it fails; true when it is
// stored.

/// What became of a member in a form.
enum class saving { stored, failed, card_taken };
/// Saves the member in a form (`dw_member_add`), unless another till has deleted him. A card number that another member
/// of the company has, or had, is refused, also when two tills save it at the same moment.
saving save_member(host::data_store& form, const QString& title);
/// He keeps his rows, but is found in no list any more.
bool delete_member(const host::decimal& id);
/// Gives points by hand, or takes them when `change` is below 0. They fall below 0 only as far as the user sees it in
/// the member that is shown: what was spent meanwhile isn't taken once more.
bool change_points(const member& whose, const host::decimal& change);
bool note_down(const member& about, const QString& note);

/// `discount` is the percentage of the price that is paid. Gives the key of the level.
std::optional<host::decimal> add_level(const QString& name, const host::decimal& discount);
/// Null leaves what is stored: another till may have changed it.
bool change_level(const host::decimal& id, const host::value& name, const host::value& discount);
/// Fails when a member has the level.
bool delete_level(const host::decimal& id);

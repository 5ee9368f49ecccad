/*
 * Shows the module menu as a tree with a tick for each item the chosen operator may use, and
 * stores the ticks. Choosing a row runs choose(), which reads the rights into ds_menu and has
 * wf_setstate() turn them into ticks. The ticks are then kept in stored_, and any difference from
 * it counts as unsaved. Clicks on marks go through follow(), and save() replaces all stored rows
 * of the operator.
 */
#include "kerv_1/rights/w_user_qxgl.h"

#include "host/database/operation.h"
#include "host/window/application.h"
#include "kerv/globals.h"

using relation = host::tree_view::relation;

w_user_qxgl::w_user_qxgl() : operator_sheet{"权限管理"} {
    ds_menu.set_dataobject("dw_right");
    ds_menu.set_transaction(sqlca);
    open.extend([this] {
        dw_1.set_property("datawindow.readonly", true);
        // This must be the first item inserted, because the rest of the code takes the handle of
        // the top item to be root, which is 1.
        tv_1.insert_item_last(0, {.label = "主菜单", .data = "m_module", .pictureindex = 1, .children = true});
        for (const auto* module : menu_.items()) insert(root, *module);
        tv_1.set_expanded(root, true);
        dw_1.rowfocuschanging.extend([this] { return user_keeps_entries(); });
        dw_1.rowfocuschanged.extend([this] { choose(); });
    });
    resize.extend([this] { tv_1.set_height(dw_1.height()); });
    // A click on the current row reads its rights again. Another row isn't current yet when this runs.
    dw_1.clicked.extend([this](int, int, long row, const host::dwobject&) {
        if (row > 0 && row == dw_1.row() && !unsaved())
            choose();
    });
    tv_1.clicked.extend([this](long item) {
        if (tv_1.ib_stateclick && item > root)
            follow(item);
    });
    cb_save.clicked.extend([this] { save(); });
}

// Adds a menu item and then, by recursion, everything beneath it. The loops elsewhere count
// handles up from root + 1 until get_item() fails, so they rely on handles without gaps; removing
// a single item would end them early.
void w_user_qxgl::insert(long parent, const host::menu_item& menu) {
    const long handle = tv_1.insert_item_last(
        parent, {.label = menu.text, .data = menu.name, .pictureindex = 1, .statepictureindex = 1});
    for (const auto* one : menu.items()) insert(handle, *one);
    tv_1.set_expanded(handle, true);
}

void w_user_qxgl::choose() {
    host::show_hour_glass();
    iv_uid = dw_1.choose_row() > 0 ? dw_1.item_text(dw_1.row(), u"u_id") : "";
    // When the rights can't be read, no operator is chosen: saving the empty ticks would take away all rights.
    const bool read = ds_menu.retrieve(iv_uid) >= 0;
    if (!read)
        iv_uid = "";
    // Runs after a failed read too, so that the ticks of the operator shown before do not stay.
    wf_setstate();
    if (!read && dw_1.row() > 0)
        host::message_box("提示", "该用户的权限读取失败，请稍后再次点击该用户 ...");
}

// An item without a row stays unticked, so an operator with no stored rights starts with an empty
// tree. If "m_6" has one row with "1" and a later one with "0", it ends unticked.
void w_user_qxgl::wf_setstate() {
    const host::painting_off unseen{tv_1.widget()};
    host::tree_view::item one;
    for (long item = root + 1; tv_1.get_item(item, one); ++item) {
        // When an item has several rows, the last one decides.
        bool allowed = false;
        for (long row = 1; row <= ds_menu.row_count(); ++row)
            if (ds_menu.item_text(row, u"item_name") == one.data)
                allowed = ds_menu.item_text(row, u"abled") == "1";
        tv_1.of_selectitem(item, allowed);
    }
    tv_1.select_item(root);
    // Taken last, when the ticks match the database, so that unsaved() is false until the user
    // changes one.
    stored_ = ticks();
}

std::vector<bool> w_user_qxgl::ticks() const {
    std::vector<bool> shown;
    host::tree_view::item one;
    for (long item = root + 1; tv_1.get_item(item, one); ++item) shown.push_back(tv_1.of_isselected(item));
    return shown;
}

// Unticking the only ticked item of a module leaves the list empty and unticks the module; ticking
// one item ticks the module again. When the clicked item is itself a module, its parent is root,
// which is left as it is.
void w_user_qxgl::follow(long item) {
    const bool ticked = tv_1.of_isselected(item);
    if (host::key_down(17))
        ticked ? tv_1.of_selectall(item) : tv_1.of_deselectall(item);
    const long module = tv_1.find_item(relation::parent, item);
    std::vector<long> others;
    tv_1.of_getselecteditems(module, others);
    if (module > root)
        tv_1.of_selectitem(module, !others.empty());
}

// Writes a row for every item, modules included, with "1" or "0", and not just for the ticked
// ones.
void w_user_qxgl::save() {
    if (iv_uid.isEmpty())
        return void(host::message_box("提示", "请选择操作用户 ..."));
    // The rows read earlier are dropped first, so that the update inserts a full new set after the
    // DELETE instead of adding to the old one.
    ds_menu.reset();
    host::tree_view::item one;
    for (long item = root + 1; tv_1.get_item(item, one); ++item)
        ds_menu.set_items(ds_menu.insert_row(), {{u"u_id", iv_uid},
                                                 {u"menu_name", "m_module"},
                                                 {u"item_name", one.data},
                                                 {u"item_text", one.label},
                                                 {u"abled", tv_1.of_isselected(item) ? "1" : "0"}});
    host::operation saved{sqlca, sqlca2};
    saved.set_title("错误");
    // Deleting and inserting form one step; if the DELETE fails, the update is not tried.
    saved.step("数据库错误,不能存盘!", [&] {
        return sqlca.execute("DELETE FROM store.t_popedom WHERE u_id = ?", {iv_uid}) && ds_menu.update() == 1;
    });
    if (!saved.finish())
        return;
    // Reached only after a successful save. After a failure stored_ keeps the old ticks, so the
    // changes still count as unsaved.
    stored_ = ticks();
    host::message_box("提示", "用户权限更新成功!");
}

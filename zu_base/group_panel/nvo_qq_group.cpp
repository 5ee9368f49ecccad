#include "zu_base/group_panel/nvo_qq_group.h"

#include "host/window/application.h"

nvo_qq_group::place nvo_qq_group::find(const QString& btnid) const {
    return std::find_if(nodes_.begin(), nodes_.end(),
                        [&](const auto& node) { return !btnid.isNull() && node->btnid == btnid; });
}

bool nvo_qq_group::of_addbutton(const QString& st_btnid, const QString& st_text, const QString& st_picnormal,
                                const QString& st_picfocus) {
    nodes_.push_back(std::make_unique<nvo_qq_node>(st_btnid, st_text, st_picnormal, st_picfocus));
    return true;
}

bool nvo_qq_group::of_insertbefore(const QString& st_btnid, const QString& st_newbtnid, const QString& st_text,
                                   const QString& st_picnormal, const QString& st_picfocus) {
    const auto found = find(st_btnid);
    if (found == nodes_.end())
        return false;
    nodes_.insert(found, std::make_unique<nvo_qq_node>(st_newbtnid, st_text, st_picnormal, st_picfocus));
    return true;
}

bool nvo_qq_group::of_insertafter(const QString& st_btnid, const QString& st_newbtnid, const QString& st_text,
                                  const QString& st_picnormal, const QString& st_picfocus) {
    const auto found = find(st_btnid);
    if (found == nodes_.end())
        return false;
    nodes_.insert(found + 1, std::make_unique<nvo_qq_node>(st_newbtnid, st_text, st_picnormal, st_picfocus));
    return true;
}

bool nvo_qq_group::of_removebutton(const QString& st_btnid) {
    const auto found = find(st_btnid);
    if (found == nodes_.end())
        return false;
    nodes_.erase(found);
    return true;
}

long nvo_qq_group::of_resetlist() {
    return static_cast<long>(std::exchange(nodes_, {}).size());
}

void nvo_qq_group::of_showallbtn() const {
    QString list = "结点列表";
    for (const auto& node : nodes_) list += "\n" + node->btnid + "\t" + node->text;
    if (!nodes_.empty())
        list += "\n头结点:" + nodes_.front()->btnid + "\n尾结点:" + nodes_.back()->btnid;
    host::message_box("Node List", list);
}

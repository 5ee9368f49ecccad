#pragma once

#include "host/menu/menu.h"
#include "tests/gallery/gallery.h"

namespace gallery {

/// Everything that a menu can show: pictures, keys, a check mark, a separator, what is disabled, a menu below.
struct sample_menu : host::menu_item {
    sample_menu() {
        save.toolbarpicture = "pic\\Save.ico";
        print.toolbarpicture = "print!";
        print.enabled = false;
        checked.checked = true;
        for (auto* item : {&save, &checked, &more, &plain, &find, &none})
            item->clicked.extend([this, item] { chosen = item->text; });
    }
    QString chosen;
    host::menu_item save{*this, "保存(&S)\tCtrl+S"}, print{*this, "打印(&P)\tCtrl+P"}, line{*this, "-"},
        checked{*this, "显示库存"}, more{*this, "更多(&M)"}, plain{*this, "退出(&X)\tAlt+F4"};
    host::menu_item find{more, "查找会员\tF3"}, line_below{more, "-"}, none{more, "清空"};
};

/// For each style a button that shows the menu in it.
template <class Engine>
class menu_styles : public page {
public:
    menu_styles(host::container& parent, const host::design& placed) : page{parent, placed} {
        engine.of_registermenu(m_sample);
        engine.of_setmenuicon("", "查找会员", "pic\\Find.ico");
    }

protected:
    void add(const QString& style, std::function<void()> choose) {
        buttons_.emplace_back(*this, style, [this, choose = std::move(choose)] {
            choose();
            m_sample.chosen = "nothing";
            host::pop_menu(m_sample, *this, 60, 800, &engine);
            return m_sample.chosen;
        });
    }
    Engine engine;

private:
    sample_menu m_sample;
    std::list<trial> buttons_;
};

}  // namespace gallery

/*
 * Presets the picture command button with a confirming text, its pictures and a size of 66 by 26.
 */
#pragma once

#include "zu_base/picture_buttons/zub_picture_command_button.h"

/* Validation is left to the owner: in w_cm_print_setup the clicked handler runs check() before
   closing. */
class zub_picture_command_button_ok : public zub_picture_command_button {
public:
    zub_picture_command_button_ok(host::container& parent, const host::design& placed)
        : zub_picture_command_button{parent,
                                     placed,
                                     {.buttontext = "确认",
                                      .normalpicturename = "res\\ok_16_nm.bmp",
                                      .moveinpicturename = "res\\ok_16_in.bmp",
                                      .disablpicturename = "res\\ok_16_ds.bmp",
                                      .buttonwidth = 66,
                                      .buttonheight = 26}} {}
};

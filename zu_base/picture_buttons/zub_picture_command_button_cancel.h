/*
 * Presets the picture command button with a cancel text, its pictures and a size of 66 by 26.
 */
#pragma once

#include "zu_base/picture_buttons/zub_picture_command_button.h"

/* Closing is left to the owner: w_cm_print_setup sets `cancel` and handles both clicked and
   ue_cancel. */
class zub_picture_command_button_cancel : public zub_picture_command_button {
public:
    zub_picture_command_button_cancel(host::container& parent, const host::design& placed)
        : zub_picture_command_button{parent,
                                     placed,
                                     {.buttontext = "取消",
                                      .normalpicturename = "res\\cancel_16_ds.bmp",
                                      .moveinpicturename = "res\\cancel_16_en.bmp",
                                      .disablpicturename = "res\\cancel_16_ds.bmp",
                                      .buttonwidth = 66,
                                      .buttonheight = 26}} {}
};

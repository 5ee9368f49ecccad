#pragma once

#include <QString>

#include "host/database/transaction.h"
#include "host/value/decimal.h"

// The variables that all libraries share. Windows are not among them: host::the<w_frame>() finds an open one.

/// Master data: the database "store". Statements of scripts run here and name the database of each table.
extern host::transaction sqlca;
/// Documents, goods and stock: the database "store2". Joined with `sqlca`: what is lost on one is lost on both.
extern host::transaction sqlca2;

extern QString ls_path;        ///< the current directory at start
extern const QString ls_rjmc;  ///< the title of the software
/// The key of the registry that holds what the user prefers at this computer.
extern const QString preferences;

// The employee who is signed in, with company and shop.
extern host::decimal li_employee_id;
extern host::decimal li_company_id;
extern host::decimal li_store_id;
extern host::decimal li_role_id;
extern QString gs_username;
extern QString gs_userpass;  ///< the employee's stored digest
extern QString ls_job_number;
extern QString ls_store_name;
extern QString gs_id;         ///< the operator whose menu rights are looked up: the employee's id
extern QString ls_menu_mess;  ///< the right last looked up: "0" refuses

// Settings of the company.
extern host::decimal li_many_cost;      ///< the amount that earns one point on a sale; 0 gives none
extern host::decimal li_many_recharge;  ///< the amount that earns one point on a recharge
extern QString ls_init_password;        ///< with which new members pay from their balance
extern host::decimal li_member_birthday;
extern host::decimal li_non_arrival;
extern host::decimal li_time_card;
extern host::decimal li_service_expire;
extern host::decimal li_arrears;
extern host::decimal li_member_money_low;
extern host::decimal li_low_stock;

// Titles of the receipts: sales, recharges, points exchanges, card uses.
extern QString ls_product_header1, ls_product_header2, ls_product_footer1, ls_product_footer2;
extern QString ls_recharge_header1, ls_recharge_header2, ls_recharge_footer1, ls_recharge_footer2;
extern QString ls_convert_header1, ls_convert_header2, ls_convert_footer1, ls_convert_footer2;
extern QString ls_consume_header1, ls_consume_header2, ls_consume_footer1, ls_consume_footer2;

// What windows hand to each other, and what every document carries.
extern QString ls_setmask;  ///< how the user wants amounts shown
extern const host::decimal li_from_store_id;
extern const host::decimal li_images_id;

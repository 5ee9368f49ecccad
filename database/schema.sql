-- The two databases of the system.
--
-- store    master data: members, employees, shops, settings, commission rules, rights
-- store2   goods, stock and every document
--
-- Moments are Unix seconds as text, all of ten digits. An index finds the rows since a day by
-- `editor_time >= '1704384000'`, which is `start_of_day(day)` in the program; with a function around the column, the
-- server would read all rows. Days are 'yyyy-mm-dd' ('2099-12-29' = never). Delete times are null while a row is in use.
-- Yes/no columns hold 1 for yes and 2 for no. Figures that the program adds to start at 0.
-- There are no foreign keys: other programs of the shops write here too, over connections of their own.

SET default_storage_engine = InnoDB;

CREATE DATABASE store CHARACTER SET utf8mb4 COLLATE utf8mb4_unicode_520_ci;
CREATE DATABASE store2 CHARACTER SET utf8mb4 COLLATE utf8mb4_unicode_520_ci;

USE store;

-- The frame reads both tables of this name to keep its connections alive; each must hold its one row.
CREATE TABLE t_connect (
  id int NOT NULL PRIMARY KEY
);
INSERT INTO t_connect VALUES (1);

CREATE TABLE kt_company (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  last_login varchar(60)
);

CREATE TABLE kt_store (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  store_name varchar(100) NOT NULL DEFAULT '',
  last_login varchar(60)
);

CREATE TABLE kt_config (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL,
  many_cost decimal(10,2) DEFAULT 0,            -- money for one point, on sales; 0 = no points
  many_recharge decimal(10,2) DEFAULT 0,        -- the same on recharges
  init_password varchar(60) DEFAULT '',         -- with which new members pay from their balance
  member_birthday int DEFAULT 0,                -- from here on limits of the reminders: days ahead
  non_arrival int DEFAULT 0,                    -- days since the last visit
  time_card int DEFAULT 0,                      -- uses left
  service_expire int DEFAULT 0,                 -- days ahead
  arrears decimal(10,2) DEFAULT 0,              -- least debt
  member_money_low decimal(10,2) DEFAULT 0,     -- highest balance
  low_stock int DEFAULT 0,                      -- highest stock
  UNIQUE KEY company (company_id)
);

CREATE TABLE kt_printer_title (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL,
  store_id int NOT NULL,
  title_type varchar(20) NOT NULL,              -- product, recharge, convert or consume
  header1 varchar(100) DEFAULT '',
  header2 varchar(100) DEFAULT '',
  footer1 varchar(100) DEFAULT '',
  footer2 varchar(100) DEFAULT '',
  UNIQUE KEY title (company_id, store_id, title_type)
);

CREATE TABLE kt_employee_role (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  role_name varchar(60) NOT NULL DEFAULT '',
  company_id int NOT NULL DEFAULT 0,            -- 0 = shared by all companies
  is_show int NOT NULL DEFAULT 1,               -- whether a shared role is offered
  KEY company (company_id)
);

CREATE TABLE kt_employee (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  role_id int NOT NULL DEFAULT 0,
  username varchar(100) NOT NULL DEFAULT '',
  phone varchar(60),                            -- the account; the sign-in looks it up over all companies
  password varchar(80),                         -- digest of salt and password
  job_number varchar(60) DEFAULT '',            -- printed on receipts
  deletetime varchar(60),
  UNIQUE KEY phone (phone),
  KEY shop (company_id, store_id)
);

CREATE TABLE kt_member (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,              -- where the member joined
  card_number varchar(60) NOT NULL DEFAULT '',
  username varchar(60) NOT NULL DEFAULT '',
  level_id int DEFAULT 0,
  phone varchar(60) DEFAULT '',
  sex int DEFAULT 0,                            -- 1 male, 2 female, 0 not stated
  birthday varchar(60) DEFAULT '',
  id_card varchar(100) DEFAULT '',
  plate_number varchar(40) DEFAULT '',
  address varchar(300) DEFAULT '',
  recommend_id int DEFAULT 0,                   -- the member who brought this one
  remark varchar(510) DEFAULT '',
  password varchar(80),                         -- digest of salt and password
  stay_money decimal(12,2) NOT NULL DEFAULT 0,  -- balance = all_money + give_money - use_money
  all_money decimal(12,2) NOT NULL DEFAULT 0,   -- recharged
  give_money decimal(12,2) NOT NULL DEFAULT 0,  -- given on top of recharges
  use_money decimal(12,2) NOT NULL DEFAULT 0,   -- paid from the balance
  total_pay decimal(12,2) NOT NULL DEFAULT 0,   -- spent, however it was paid
  stay_score int NOT NULL DEFAULT 0,            -- points = all_score - use_score
  all_score int NOT NULL DEFAULT 0,
  use_score int NOT NULL DEFAULT 0,
  last_consume varchar(60),
  editor_time varchar(60),
  createtime varchar(60),
  delete_time varchar(60),
  KEY card_number (company_id, card_number),
  KEY phone (company_id, phone),
  KEY level (company_id, level_id),
  -- Searches and reminders go through all members: these indexes hold every column that they read.
  KEY search (company_id, username, phone, plate_number, card_number),
  KEY reminders (company_id, store_id, delete_time, birthday, last_consume, stay_money, createtime)
);

CREATE TABLE kt_member_level (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  member_level varchar(60) NOT NULL DEFAULT '',
  member_discount int NOT NULL DEFAULT 100,     -- percent, only shown: members pay the member_price of the goods
  images_id int NOT NULL DEFAULT 0,
  createtime varchar(60),
  deletetime varchar(60),
  KEY company (company_id)
);

-- A count card: a number of uses of one service, paid in advance.
CREATE TABLE kt_member_card (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  member_id int NOT NULL DEFAULT 0,
  product_id int NOT NULL DEFAULT 0,
  order_id int NOT NULL DEFAULT 0,              -- the order that sold it
  images_id int NOT NULL DEFAULT 0,
  all_count int NOT NULL DEFAULT 0,             -- = surplus_count + use_count
  surplus_count int NOT NULL DEFAULT 0,
  use_count int NOT NULL DEFAULT 0,
  card_name varchar(60) NOT NULL DEFAULT '',
  card_money decimal(12,2) NOT NULL DEFAULT 0,  -- value of one use
  card_status int NOT NULL DEFAULT 1,           -- 1 usable
  expire_time varchar(60) DEFAULT '2099-12-29',
  editor_time varchar(60),
  createtime varchar(60),
  KEY member (company_id, member_id),
  KEY reminders (company_id, store_id, card_status, expire_time, surplus_count, member_id)
);

CREATE TABLE kt_member_coupon (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  member_id int NOT NULL DEFAULT 0,
  coupon_status int NOT NULL DEFAULT 1,         -- 1 usable, 2 used
  coupon_condition decimal(12,2) NOT NULL DEFAULT 0,
  coupon_money decimal(12,2) NOT NULL DEFAULT 0,
  end_time varchar(60) DEFAULT '',
  KEY member (company_id, member_id, coupon_status)
);

CREATE TABLE kt_appointment (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  status int NOT NULL DEFAULT 1,                -- 1 expected; the program looks at no other
  username varchar(60) DEFAULT '',
  phone varchar(60) DEFAULT '',
  product_name varchar(510) DEFAULT '',
  appointment_time varchar(60) DEFAULT '',      -- the day
  start_time varchar(60) DEFAULT '',
  end_time varchar(60) DEFAULT '',
  employee_id int NOT NULL DEFAULT 0,
  appointment_type int NOT NULL DEFAULT 1,      -- 1 in the shop, 2 online
  remark varchar(200) DEFAULT '',
  KEY shop (company_id, store_id, status)
);

-- type 1 gives a share of the amount, type 2 a fixed sum; "appoint" applies when the customer asked for the employee.
CREATE TABLE kt_product_role_percent (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  product_id int NOT NULL DEFAULT 0,            -- 0 = all that have no rule of their own
  role_id int NOT NULL DEFAULT 0,
  product_type int NOT NULL DEFAULT 1,          -- 1 goods, 2 service, 3 use of a count card
  type int NOT NULL DEFAULT 1,
  appoint_percent decimal(8,2) DEFAULT 0,
  non_appoint_percent decimal(8,2) DEFAULT 0,
  appoint_money decimal(12,2) DEFAULT 0,
  non_appoint_money decimal(12,2) DEFAULT 0,
  KEY rule (company_id, product_id, role_id, product_type)
);

CREATE TABLE kt_recharge_role_percent (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  type int NOT NULL DEFAULT 1,
  appoint_percent decimal(8,2) DEFAULT 0,
  non_appoint_percent decimal(8,2) DEFAULT 0,
  appoint_money decimal(12,2) DEFAULT 0,
  non_appoint_money decimal(12,2) DEFAULT 0,
  KEY company (company_id)
);

-- Operators and what each may open. `u_id` is the id of an employee.
CREATE TABLE t_user (
  u_id varchar(10) NOT NULL PRIMARY KEY,
  u_password varchar(100)
);

CREATE TABLE t_popedom (
  u_id varchar(10) NOT NULL,
  menu_name varchar(20) DEFAULT '',
  item_name varchar(50) DEFAULT '',
  item_text varchar(50) DEFAULT '',
  abled varchar(1) DEFAULT '',
  KEY item (u_id, item_text)
);

USE store2;

CREATE TABLE t_connect (
  id int NOT NULL PRIMARY KEY
);
INSERT INTO t_connect VALUES (1);

CREATE TABLE kt_product_sort (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  name varchar(60) NOT NULL DEFAULT '',
  deletetime varchar(60),
  KEY company (company_id)
);

CREATE TABLE kt_product (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,              -- where it was created; every shop of the company sells it
  employee_id int NOT NULL DEFAULT 0,
  sort_id int NOT NULL DEFAULT 0,
  product_name varchar(200) NOT NULL DEFAULT '',
  bar_code varchar(100) NOT NULL DEFAULT '',
  product_type int NOT NULL DEFAULT 1,          -- 1 goods, 2 service or count card
  buy_price decimal(12,2) NOT NULL DEFAULT 0,
  member_price decimal(12,2) NOT NULL DEFAULT 0,
  retail_price decimal(12,2) NOT NULL DEFAULT 0,
  product_format varchar(60) DEFAULT '',
  product_unit varchar(20) DEFAULT '',
  expire_day int NOT NULL DEFAULT 0,            -- days that a count card is valid, 0 = for ever
  is_convert int NOT NULL DEFAULT 2,            -- can be had for points
  convert_point int NOT NULL DEFAULT 0,
  is_stock int NOT NULL DEFAULT 1,
  sort int NOT NULL DEFAULT 100,
  remark varchar(200) DEFAULT '',
  editor_time varchar(60),
  createtime varchar(60),
  images_id int NOT NULL DEFAULT 0,
  deletetime varchar(60),
  UNIQUE KEY bar_code (company_id, bar_code)
);

CREATE TABLE kt_product_stock (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL,
  store_id int NOT NULL,
  product_id int NOT NULL,
  stock int NOT NULL DEFAULT 0,                 -- may fall below 0
  UNIQUE KEY product (company_id, store_id, product_id)
);

-- Sales, quick sales, suspended sales and exchanges of points. Customers have paid order_money less reduce_money and
-- coupon_money when order_status is 1, and else nothing.
CREATE TABLE kt_order_product (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  from_store_id int NOT NULL DEFAULT 0,
  member_id int NOT NULL DEFAULT 0,             -- 0 = walk-in customer
  employee_id int NOT NULL DEFAULT 0,
  order_number varchar(100) NOT NULL DEFAULT '',
  images_id int NOT NULL DEFAULT 0,
  order_name varchar(60) DEFAULT '',
  order_status int NOT NULL DEFAULT 1,          -- 1 paid, 2 suspended, 3 cancelled, 4 returned
  order_images varchar(510) DEFAULT '',
  coupon_id int NOT NULL DEFAULT 0,
  coupon_money decimal(12,2) NOT NULL DEFAULT 0,
  use_score int NOT NULL DEFAULT 0,
  product_total_price decimal(12,2) NOT NULL DEFAULT 0,
  order_money decimal(12,2) NOT NULL DEFAULT 0, -- before discount and coupon
  reduce_money decimal(12,2) NOT NULL DEFAULT 0,
  round_money decimal(12,2) NOT NULL DEFAULT 0,
  pay_money decimal(12,2) NOT NULL DEFAULT 0,   -- paid, or owed while suspended; 0 for goods paid from the balance
  profit_money decimal(12,2) NOT NULL DEFAULT 0,
  service_money decimal(12,2) NOT NULL DEFAULT 0,
  goods_money decimal(12,2) NOT NULL DEFAULT 0,
  buy_price decimal(12,2) NOT NULL DEFAULT 0,
  use_balance decimal(12,2) NOT NULL DEFAULT 0,
  product_number int NOT NULL DEFAULT 0,
  order_type int NOT NULL DEFAULT 1,
  pay_id int NOT NULL DEFAULT 7,                -- 2 cash, 4 WeChat, 5 Alipay, 6 card, 7 other, 8 balance, 9 points
  is_point_convert int NOT NULL DEFAULT 2,
  remark varchar(100) DEFAULT '',
  sex int NOT NULL DEFAULT 0,
  give_score int NOT NULL DEFAULT 0,
  is_swap int NOT NULL DEFAULT 2,
  delete_time varchar(60),
  editor_time varchar(60),
  createtime varchar(60),
  KEY order_number (company_id, store_id, order_number),
  KEY status (company_id, store_id, order_status),
  KEY time (company_id, store_id, editor_time)
);

CREATE TABLE kt_order_product_info (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  product_name varchar(100) DEFAULT '',
  product_number int NOT NULL DEFAULT 0,
  product_price decimal(12,2) NOT NULL DEFAULT 0,
  product_money decimal(12,2) NOT NULL DEFAULT 0,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  from_store_id int NOT NULL DEFAULT 0,
  order_id int NOT NULL DEFAULT 0,
  product_id int NOT NULL DEFAULT 0,
  images_id int NOT NULL DEFAULT 0,
  buy_price decimal(12,2) NOT NULL DEFAULT 0,
  product_images varchar(510) DEFAULT '',
  product_score_one int NOT NULL DEFAULT 0,
  product_score_all int NOT NULL DEFAULT 0,
  profit_money decimal(12,2) NOT NULL DEFAULT 0,
  expire_time varchar(60),
  product_type int NOT NULL DEFAULT 1,
  is_appoint int NOT NULL DEFAULT 2,
  createtime varchar(60),
  KEY order_id (order_id)
);

CREATE TABLE kt_order_product_percent (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  product_name varchar(200) DEFAULT '',
  employee_id int NOT NULL DEFAULT 0,
  product_money decimal(12,2) NOT NULL DEFAULT 0,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  from_store_id int NOT NULL DEFAULT 0,
  order_id int NOT NULL DEFAULT 0,
  product_id int NOT NULL DEFAULT 0,
  member_id int NOT NULL DEFAULT 0,
  product_type int NOT NULL DEFAULT 1,
  product_number int NOT NULL DEFAULT 0,
  percent_point int NOT NULL DEFAULT 0,
  percent_money decimal(12,2) NOT NULL DEFAULT 0,
  is_appoint int NOT NULL DEFAULT 2,
  status int NOT NULL DEFAULT 1,                -- as the order: 1 paid, 2 suspended
  editor_time varchar(60),
  createtime varchar(60),
  KEY order_id (order_id)
);

CREATE TABLE kt_order_recharge (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  from_store_id int NOT NULL DEFAULT 0,
  member_id int NOT NULL DEFAULT 0,
  employee_id int NOT NULL DEFAULT 0,
  order_number varchar(100) NOT NULL DEFAULT '',
  recharge_money decimal(12,2) NOT NULL DEFAULT 0,
  give_money decimal(12,2) NOT NULL DEFAULT 0,
  give_score int NOT NULL DEFAULT 0,
  arrive_money decimal(12,2) NOT NULL DEFAULT 0,
  pay_money decimal(12,2) NOT NULL DEFAULT 0,
  order_status int NOT NULL DEFAULT 1,
  pay_id int NOT NULL DEFAULT 7,
  is_swap int NOT NULL DEFAULT 2,
  remark varchar(100) DEFAULT '',
  editor_time varchar(60),
  createtime varchar(60),
  KEY order_number (company_id, store_id, order_number),
  KEY time (company_id, store_id, editor_time)
);

CREATE TABLE kt_order_recharge_percent (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  employee_id int NOT NULL DEFAULT 0,
  percent_point double NOT NULL DEFAULT 0,
  percent_money decimal(12,2) NOT NULL DEFAULT 0,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  order_id int NOT NULL DEFAULT 0,
  member_id int NOT NULL DEFAULT 0,
  level_id int NOT NULL DEFAULT 0,
  recharge_money decimal(12,2) NOT NULL DEFAULT 0,
  percent_status int NOT NULL DEFAULT 1,
  editor_time varchar(60),
  createtime varchar(60),
  KEY order_id (order_id)
);

-- Uses taken from count cards.
CREATE TABLE kt_order_consume_card (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  from_store_id int NOT NULL DEFAULT 0,
  member_id int NOT NULL DEFAULT 0,
  employee_id int NOT NULL DEFAULT 0,
  order_number varchar(100) NOT NULL DEFAULT '',
  order_money decimal(12,2) NOT NULL DEFAULT 0,
  order_name varchar(60) DEFAULT '',
  images_id int NOT NULL DEFAULT 0,
  use_count int NOT NULL DEFAULT 0,
  order_status int NOT NULL DEFAULT 1,
  remark varchar(100) DEFAULT '',
  editor_time varchar(60),
  createtime varchar(60),
  KEY order_number (company_id, order_number),
  KEY time (company_id, store_id, editor_time)
);

CREATE TABLE kt_order_consume_card_detail (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  card_name varchar(60) DEFAULT '',
  count int NOT NULL DEFAULT 0,
  order_id int NOT NULL DEFAULT 0,
  card_id int NOT NULL DEFAULT 0,
  product_id int NOT NULL DEFAULT 0,
  card_money decimal(12,2) NOT NULL DEFAULT 0,
  order_money decimal(12,2) NOT NULL DEFAULT 0,
  surplus_count int NOT NULL DEFAULT 0,         -- left on the card afterwards
  total_count int NOT NULL DEFAULT 0,
  createtime varchar(60),
  KEY order_id (order_id)
);

CREATE TABLE kt_order_consume_card_percent (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  employee_id int NOT NULL DEFAULT 0,
  percent_money decimal(12,2) NOT NULL DEFAULT 0,
  consume_name varchar(100) DEFAULT '',
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  order_id int NOT NULL DEFAULT 0,
  member_id int NOT NULL DEFAULT 0,
  product_id int NOT NULL DEFAULT 0,
  consume_money decimal(12,2) NOT NULL DEFAULT 0,
  consume_number int NOT NULL DEFAULT 0,
  percent_point double NOT NULL DEFAULT 0,
  percent_status int NOT NULL DEFAULT 1,
  createtime varchar(60),
  KEY order_id (order_id)
);

-- Every movement of a member's points.
CREATE TABLE kt_member_score_record (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  employee_id int NOT NULL DEFAULT 0,           -- who changed them by hand
  member_id int NOT NULL DEFAULT 0,
  order_id int NOT NULL DEFAULT 0,              -- the recharge for record_status 2, else the order
  recharge_id int NOT NULL DEFAULT 0,
  score_count int NOT NULL DEFAULT 0,
  score_name varchar(255) DEFAULT '',
  score_status int NOT NULL DEFAULT 1,          -- 1 given, 2 taken
  record_status int NOT NULL DEFAULT 1,         -- 0 exchange, 1 sale, 2 recharge, 3 by hand
  createtime varchar(60),
  KEY member (company_id, member_id)
);

CREATE TABLE kt_member_follow_record (
  id int NOT NULL AUTO_INCREMENT PRIMARY KEY,
  company_id int NOT NULL DEFAULT 0,
  store_id int NOT NULL DEFAULT 0,
  employee_id int NOT NULL DEFAULT 0,
  member_id int NOT NULL DEFAULT 0,
  content varchar(510) DEFAULT '',
  createtime varchar(60),
  KEY member (company_id, member_id)
);

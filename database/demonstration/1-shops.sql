-- The demonstration: two companies, their shops and the people who work there. Everything is derived from fixed
-- numbers and from the day on which it is loaded, so each load shows the same shops on a new today.
--
-- Tills take the time of their computers for that of +08:00. @clock is that time, if it is set; without it, the data
-- end now in +08:00.

SET NAMES utf8mb4;
SET time_zone = '+08:00', sql_mode = CONCAT(@@sql_mode, ',NO_UNSIGNED_SUBTRACTION');
SET timestamp = UNIX_TIMESTAMP(IFNULL(@clock, NOW()));
SET @now = UNIX_TIMESTAMP(), @today = UNIX_TIMESTAMP(CURDATE()), @salt = 'qa_70968';

USE store;

-- A number from 0 to below - 1 that looks random and is the same at every load.
CREATE OR REPLACE FUNCTION store.pick(what varchar(20), n int, below int) RETURNS int DETERMINISTIC NO SQL
  RETURN CONV(LEFT(MD5(CONCAT(what, n)), 8), 16, 10) % below;

INSERT INTO kt_company (id) VALUES (1), (2);

INSERT INTO kt_store (id, store_name) VALUES
  (1, '青禾美业·人民路店'),
  (2, '青禾美业·湖滨店'),
  (3, '捷净汽车养护中心');

INSERT INTO kt_config (company_id, many_cost, many_recharge, init_password, member_birthday, non_arrival, time_card,
  service_expire, arrears, member_money_low, low_stock) VALUES
  (1, 10, 20, '888888', 7, 60, 2, 15, 50, 50, 5),
  (2, 10, 0, '888888', 7, 90, 1, 30, 100, 50, 3);

INSERT INTO kt_printer_title (company_id, store_id, title_type, header1, header2, footer1, footer2)
SELECT IF(s.id = 3, 2, 1), s.id, t.type, s.store_name, t.name, a.address, '谢谢惠顾，欢迎再次光临'
FROM kt_store s
JOIN (SELECT 'product' type, '消费小票' name UNION ALL SELECT 'recharge', '充值小票'
  UNION ALL SELECT 'convert', '积分兑换小票' UNION ALL SELECT 'consume', '次卡扣减小票') t
JOIN (SELECT 1 store_id, '地址：人民路 188 号' address UNION ALL SELECT 2, '地址：湖滨路 26 号'
  UNION ALL SELECT 3, '地址：迎宾大道 609 号') a ON a.store_id = s.id
ORDER BY s.id, t.type;

INSERT INTO kt_employee_role (id, role_name, company_id, is_show) VALUES
  (1, '店长', 0, 1), (2, '收银员', 0, 1), (3, '实习生', 0, 2),
  (4, '美发师', 1, 1), (5, '美容师', 1, 1), (6, '洗车技师', 2, 1), (7, '维修技师', 2, 1);

-- All passwords are 123456.
INSERT INTO kt_employee (id, company_id, store_id, role_id, username, phone, job_number, password, deletetime) VALUES
  (1, 1, 1, 1, '林晓燕', '13900000101', 'A001', MD5(CONCAT(@salt, '123456')), NULL),
  (2, 1, 1, 2, '陈思雨', '13900000102', 'A002', MD5(CONCAT(@salt, '123456')), NULL),
  (3, 1, 1, 4, '周子豪', '13900000103', 'A003', MD5(CONCAT(@salt, '123456')), NULL),
  (4, 1, 1, 4, '吴佳琪', '13900000104', 'A004', MD5(CONCAT(@salt, '123456')), NULL),
  (5, 1, 1, 4, '黄志明', '13900000105', 'A005', MD5(CONCAT(@salt, '123456')), NULL),
  (6, 1, 1, 5, '郑雅文', '13900000106', 'A006', MD5(CONCAT(@salt, '123456')), NULL),
  (7, 1, 1, 5, '何静怡', '13900000107', 'A007', MD5(CONCAT(@salt, '123456')), NULL),
  (8, 1, 1, 4, '孙立伟', '13900000108', 'A008', MD5(CONCAT(@salt, '123456')), @today - 86400 * 95),
  (9, 1, 2, 1, '徐慧敏', '13900000201', 'B001', MD5(CONCAT(@salt, '123456')), NULL),
  (10, 1, 2, 2, '马晓彤', '13900000202', 'B002', MD5(CONCAT(@salt, '123456')), NULL),
  (11, 1, 2, 4, '朱俊杰', '13900000203', 'B003', MD5(CONCAT(@salt, '123456')), NULL),
  (12, 1, 2, 5, '胡梦瑶', '13900000204', 'B004', MD5(CONCAT(@salt, '123456')), NULL),
  (13, 2, 3, 1, '高建国', '13900000301', 'C001', MD5(CONCAT(@salt, '123456')), NULL),
  (14, 2, 3, 2, '罗小芳', '13900000302', 'C002', MD5(CONCAT(@salt, '123456')), NULL),
  (15, 2, 3, 6, '梁大勇', '13900000303', 'C003', MD5(CONCAT(@salt, '123456')), NULL),
  (16, 2, 3, 6, '宋小军', '13900000304', 'C004', MD5(CONCAT(@salt, '123456')), NULL),
  (17, 2, 3, 7, '谢国强', '13900000305', 'C005', MD5(CONCAT(@salt, '123456')), NULL);

INSERT INTO kt_member_level (id, company_id, member_level, member_discount, createtime) VALUES
  (1, 1, '普通会员', 100, @today - 86400 * 370), (2, 1, '银卡会员', 98, @today - 86400 * 370),
  (3, 1, '金卡会员', 95, @today - 86400 * 370), (4, 1, '钻石会员', 88, @today - 86400 * 370),
  (5, 2, '普通车友', 100, @today - 86400 * 370), (6, 2, '黄金车友', 95, @today - 86400 * 370);

-- The rules of a role for goods (1), services (2) and uses of count cards (3); rules of single products follow the goods.
INSERT INTO kt_product_role_percent (company_id, product_id, role_id, product_type, type, appoint_percent,
  non_appoint_percent, appoint_money, non_appoint_money) VALUES
  (1, 0, 1, 1, 1, 3, 3, 0, 0), (1, 0, 1, 2, 1, 5, 5, 0, 0), (1, 0, 1, 3, 1, 5, 5, 0, 0),
  (1, 0, 2, 1, 1, 2, 2, 0, 0), (1, 0, 2, 2, 1, 1, 1, 0, 0),
  (1, 0, 4, 1, 1, 8, 5, 0, 0), (1, 0, 4, 2, 1, 10, 8, 0, 0), (1, 0, 4, 3, 1, 25, 20, 0, 0),
  (1, 0, 5, 1, 1, 10, 6, 0, 0), (1, 0, 5, 2, 1, 10, 8, 0, 0), (1, 0, 5, 3, 2, 0, 0, 20, 15),
  (2, 0, 1, 1, 1, 2, 2, 0, 0), (2, 0, 1, 2, 1, 3, 3, 0, 0),
  (2, 0, 6, 1, 1, 5, 3, 0, 0), (2, 0, 6, 2, 1, 8, 6, 0, 0), (2, 0, 6, 3, 2, 0, 0, 10, 8),
  (2, 0, 7, 1, 1, 5, 4, 0, 0), (2, 0, 7, 2, 1, 12, 10, 0, 0), (2, 0, 7, 3, 1, 15, 12, 0, 0);

INSERT INTO kt_recharge_role_percent (company_id, type, appoint_percent, non_appoint_percent, appoint_money,
  non_appoint_money) VALUES (1, 1, 3, 2, 0, 0), (2, 2, 0, 0, 30, 20);

INSERT INTO t_user VALUES ('1', '123456'), ('2', '123456');

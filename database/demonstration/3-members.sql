-- The members. All pay from their balance with the initial member password, 888888.

USE store;

-- A moment in business hours, so many days ago and at a share of that day's hours. Today's end now.
SET @open = LEAST(@today + 34200, GREATEST(@today, @now - 3600));
CREATE OR REPLACE FUNCTION store.moment(days int, share double) RETURNS int NO SQL
  RETURN FLOOR(IF(days > 0, @today - 86400 * days + 34200 + 41400 * share, @open + (@now - @open) * share));

CREATE TEMPORARY TABLE surname (n int AUTO_INCREMENT PRIMARY KEY, name varchar(4));
INSERT INTO surname (name) VALUES ('王'), ('李'), ('张'), ('刘'), ('陈'), ('杨'), ('赵'), ('黄'), ('周'), ('吴'), ('徐'), ('孙'), ('胡'), ('朱'),
  ('高'), ('林'), ('何'), ('郭'), ('马'), ('罗'), ('梁'), ('宋'), ('郑'), ('谢'), ('韩'), ('唐'), ('冯'), ('于'), ('董'), ('萧'), ('程'), ('曹'),
  ('袁'), ('邓'), ('许'), ('傅'), ('沈'), ('曾'), ('彭'), ('吕'), ('苏'), ('卢'), ('蒋'), ('蔡'), ('贾'), ('丁'), ('魏'), ('薛'), ('叶'), ('欧阳');
CREATE TEMPORARY TABLE given (sex int, n int, name varchar(4), PRIMARY KEY (sex, n));
INSERT INTO given
SELECT sex, seq, SUBSTRING_INDEX(SUBSTRING_INDEX(names, ' ', seq), ' ', -1)
FROM (SELECT 1 sex, '伟 建华 志强 国庆 俊峰 子涵 浩然 宇轩 明辉 海涛 文斌 小龙 勇 永刚 晓东 鹏飞 天佑 立新 家豪 振宇 磊 大伟 少华 泽楷 博文 杰 一鸣 卫东 思远 承志 云飞 昊天' names
  UNION ALL SELECT 2, '婷婷 雅琴 丽华 晓梅 佳怡 欣悦 思琪 梦洁 雨桐 诗涵 静 秀英 美玲 玉兰 慧芳 敏 小燕 春花 海燕 红梅 艳 若曦 紫萱 可馨 雪 文静 倩 依依 晓丽 嘉欣 淑珍 雯') g
JOIN seq_1_to_32;

CREATE TEMPORARY TABLE store2.person AS
SELECT ROW_NUMBER() OVER (ORDER BY joined, k, store_id) id, p.* FROM (
  SELECT s.company_id, s.store_id, seq k, s.store_id * 1000 + seq seed,
    IF(store.pick('sex', s.store_id * 1000 + seq, 100) < s.women, 2, 1) sex,
    store.moment(IF(seq < 4, seq - 1, FLOOR(364 - 360 * POW(store.pick('joined', s.store_id * 1000 + seq, 1000) / 1000, 1.8))), store.pick('came', s.store_id * 1000 + seq, 50) / 100) joined,
    -- some have stayed away for a while
    IF(seq > 3 AND store.pick('left', s.store_id * 1000 + seq, 100) < 8, @today - 86400 * (65 + store.pick('left', seq, 100)), @now + 1) left_at
  FROM (SELECT 1 company_id, 1 store_id, 130 members, 85 women UNION ALL SELECT 1, 2, 45, 80 UNION ALL SELECT 2, 3, 90, 25) s
  JOIN seq_1_to_130 ON seq <= s.members) p;
ALTER TABLE store2.person ADD PRIMARY KEY (id), ADD KEY (store_id, k);

INSERT INTO kt_member (id, company_id, store_id, card_number, username, phone, sex, birthday, plate_number, address, password,
  editor_time, createtime)
SELECT p.id, p.company_id, p.store_id, CONCAT(IF(p.company_id = 1, 'V', 'C'), LPAD(p.id, 6, '0')), CONCAT(s.name, g.name),
  CONCAT('1', ELT(1 + store.pick('net', seed, 8), 35, 36, 37, 38, 39, 50, 58, 86), LPAD(store.pick('phone', seed, 100000000), 8, '0')),
  p.sex, CURDATE() + INTERVAL store.pick('born', seed, 365) DAY - INTERVAL (20 + store.pick('age', seed, 38)) YEAR,
  IF(p.company_id = 2 OR store.pick('car', seed, 4) = 0, CONCAT('苏E', store.pick('plate1', seed, 10),
    SUBSTR('ABCDEFGHJKLMNPQRSTUVWXYZ', 1 + store.pick('plate2', seed, 24), 1), LPAD(store.pick('plate3', seed, 1000), 3, '0')), ''),
  IF(store.pick('home', seed, 3) = 0, '', CONCAT(ELT(1 + store.pick('road', seed, 8), '人民路', '湖滨路', '迎宾大道', '桂花街', '和平新村', '文化路', '滨江花园', '学府路'),
    ' ', 1 + store.pick('house', seed, 280), ' 号 ', 1 + store.pick('floor', seed, 18), LPAD(1 + store.pick('flat', seed, 4), 2, '0'), ' 室')),
  MD5(CONCAT(@salt, (SELECT init_password FROM kt_config c WHERE c.company_id = p.company_id))), p.joined, p.joined
FROM store2.person p JOIN surname s ON s.n = 1 + LEAST(store.pick('name', seed, 50), store.pick('name2', seed, 60))
JOIN given g ON g.sex = p.sex AND g.n = 1 + store.pick('given', seed, 32)
ORDER BY p.id;

UPDATE kt_member m JOIN kt_member r ON r.id = m.id - 1 - store.pick('friend', m.id, 9) AND r.company_id = m.company_id
SET m.recommend_id = r.id WHERE store.pick('brought', m.id, 4) = 0;

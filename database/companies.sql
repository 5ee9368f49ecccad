-- Prints triggers by which the account shop7 changes rows of company 7 only, shop8 those of company 8, and so on. All
-- other accounts are left alone.
SELECT 'DELIMITER //';
SELECT CONCAT('DROP TRIGGER IF EXISTS ', table_schema, '.', table_name, '_', change_, '_', row_, '//',
    'CREATE TRIGGER ', table_schema, '.', table_name, '_', change_, '_', row_, ' BEFORE ', change_,
    ' ON ', table_schema, '.', table_name, ' FOR EACH ROW IF USER() RLIKE ''^shop[0-9]+@'' AND USER() NOT LIKE CONCAT(''shop'', ',
    'IFNULL(', row_, '.company_id, ''''), ''@%'') THEN SIGNAL SQLSTATE ''45000'' SET MESSAGE_TEXT = ''Row of another company''; END IF//')
FROM information_schema.columns,
    (SELECT 'INSERT' change_, 'NEW' row_ UNION SELECT 'UPDATE', 'OLD' UNION SELECT 'UPDATE', 'NEW' UNION SELECT 'DELETE', 'OLD') kinds
WHERE table_schema IN ('store', 'store2') AND column_name = 'company_id';

/** The CREATE TABLE statements of the offline-queue database, in SQLite's dialect. */
export const tables = {
  CREATE_TABLE_OFFLINE: `CREATE TABLE IF NOT EXISTS \`offline\` (
    \`id\` INTEGER PRIMARY KEY AUTOINCREMENT,
    \`server_id\` INTEGER NULL DEFAULT 0,
    \`project_id\` INTEGER NULL DEFAULT 0,
    \`issue_id\` INTEGER NULL DEFAULT 0,
    \`email\` TEXT(250) NULL,
    \`reference\` TEXT(150) NULL,
    \`link_reference\` TEXT(150) NULL,
    \`createddate\` VARCHAR(45) NULL,
    \`action\` VARCHAR(45) NULL,
    \`image\` LONGTEXT NULL,
    \`data\` LONGTEXT NULL,
    \`unanswered\` LONGTEXT NULL,
    \`draft\` VARCHAR(100) NULL
  )`,
  CREATE_TABLE_GENERAL_SETTINGS: `CREATE TABLE IF NOT EXISTS \`general_settings\` (
    \`id\` INTEGER PRIMARY KEY AUTOINCREMENT,
    \`project_id\` INTEGER NULL DEFAULT 0,
    \`unit_id\` INTEGER NULL DEFAULT 0,
    \`location_id\` INTEGER NULL DEFAULT 0,
    \`data\` LONGTEXT NULL
  )`,
};

import type { Id } from '../records';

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

export type QueueAction = 'Add_Issue' | 'Edit_Issue' | 'Add_Info';

/** One queued action, as the table `offline` holds it. */
export interface OfflineQueueRow {
  id: number;
  /** 0 pending, 1 sent, 2 failed */
  server_id: number;
  project_id: Id;
  issue_id: Id;
  email: string | null;
  reference: string | null;
  link_reference: string | null;
  createddate: string | null;
  action: QueueAction;
  /** JSON: a list of photo paths, or one `QueuedImageChange` in a list. */
  image: string | null;
  /** JSON: `QueuedIssueData` */
  data: string;
  /** JSON: the issue as it went out when no answer came, so that the server may have it all the same (`Try`). */
  unanswered: string | null;
  /** The draft that it was queued from. */
  draft: string | null;
}

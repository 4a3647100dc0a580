import type { ColumnType, Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { Choices } from './choices.ts';
import type { Kind } from './made.ts';
import { WHAT_WAS_TOLD } from './whatWasTold.ts';
import type { SaidBalances } from '../../common/rules/statements/lastBalances.ts';
import type { Names } from '../../common/rules/statements/nameList.ts';

/**
 * `reading` while the file comes in, `ready` once its rows lie aside, `checking` and then `checked` when it is known
 * which of them are new, `importing` until the last one is among the household's transactions, `undoing` until all have
 * gone again.
 */
export type ImportStatus =
  'reading' | 'ready' | 'checking' | 'checked' | 'importing' | 'imported' | 'undoing' | 'failed';

declare module '../frame/tables.ts' {
  interface Tables {
    /** A file that a member imports, or has imported. */
    fileImport: HouseholdRecord & {
      userId: string | null;
      fileName: string;
      /** Whether this app wrote the file. */
      isOwn: boolean;
      /** Whether its rows are balances, and not transactions. */
      hasBalances: boolean;
      /** What its transactions say was left in their accounts, by the names of these. */
      balances: ColumnType<Record<string, SaidBalances> | null, string | null, string | null>;
      status: ImportStatus;
      names: ColumnType<Names, string, string>;
      choices: ColumnType<Choices, string, string>;
      /** How many rows it brings, has brought already, leaves out and can't read. */
      newCount: Generated<number>;
      doneCount: Generated<number>;
      knownCount: Generated<number>;
      unreadableCount: Generated<number>;
      errorMessage: string | null;
      createdAt: string;
    };
    /** A row of a file. It lies aside until it is brought in, and then still tells what the file said. */
    fileImportRow: {
      householdId: Generated<string>;
      importId: string;
      line: number;
      /** What the file calls the account. */
      accountName: string;
      date: string;
      cents: number;
      /** Its texts in the file, by which it is known again. */
      words: string;
      /** The id of its transaction, from before there is one. */
      transactionId: string;
      /**
       * The transaction of which the row is a duplicate, even if somebody has deleted that since: the row was left out.
       * Its own `transactionId` if it came in, and a bank or another file has it as well by now.
       */
      knownId: string | null;
      /** The category that such a transaction had before this file sorted it; null if it didn't. */
      formerCategoryId: string | null;
      /** The merchant that it had before it got the name of its biller from this file; null if it didn't. */
      formerMerchantId: string | null;
      /** Why the row doesn't come in, where it is no duplicate. */
      problem: string | null;
      /** Whether that is no fault of the file, as with a balance among transactions. */
      isLeftOut: Generated<boolean>;
      /** The whole row as JSON, until it has been brought in. */
      entry: string | null;
    };
    /** The sizes of files that have yet to come in. */
    uploadedFile: { householdId: Generated<string>; importId: string; sizeBytes: number };
    /** A merchant, an account or the like that came with a file, until that is taken back. */
    fileImportMade: { householdId: Generated<string>; importId: string; kind: Kind; id: string };
  }
}

export const migrations = {
  fileImports: `
    create table fileImport (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text references user (id) on delete set null,
      fileName text not null,
      isOwn boolean not null,
      hasBalances boolean not null,
      changedHistories json_text,
      status text not null,
      names json_text not null,
      choices json_text not null,
      newCount integer not null default 0,
      doneCount integer not null default 0,
      knownCount integer not null default 0,
      unreadableCount integer not null default 0,
      errorMessage text,
      createdAt text not null
    );
    create index fileImportByHousehold on fileImport (householdId);
    create index fileImportByUser on fileImport (userId);

    create table fileImportRow (
      householdId text not null references household (id) on delete cascade,
      importId text not null,
      line integer not null,
      accountName text not null,
      date text not null,
      cents integer not null,
      words text not null,
      transactionId text not null,
      knownId text,
      problem text,
      entry text,
      primary key (householdId, importId, line)
    ) without rowid;
  `,
  // Until then, rows came into sight step by step. They belong to their import as well, so that it can be taken back.
  arrivals: `
    update "transaction" set arrivalId = importId from fileImportRow as row, fileImport
      where transactionId = "transaction".id and knownId is null and problem is null and entry is null
        and fileImport.id = importId and status <> 'importing';
    update "transaction" as part set arrivalId = whole.arrivalId from "transaction" as whole
      where whole.id = part.parentId and whole.arrivalId <> '';
  `,
  openSince: 'alter table fileImport add column openSince text;',
  madeMerchants: `
    create table fileImportMerchant (
      householdId text not null references household (id) on delete cascade,
      importId text not null,
      merchantId text not null,
      primary key (householdId, importId, merchantId)
    ) without rowid;
  `,
  // Until then, the rows of a file went on moving the balance that somebody had told of the account which it made.
  toldBalances: `
    update "transaction" set inBalanceFrom = null from fileImport, json_each(choices, '$.balancedIds') as told
      where arrivalId = fileImport.id and arrivalId <> '' and accountId = told.value and inBalanceFrom is not null
        and status = 'imported'
  `,
  balances: 'alter table fileImport add column balances json_text;',
  whatWasTold: WHAT_WAS_TOLD,
  // Nothing was taken from budgets for what lies before that.
  withoutOpenSince: `
    update "transaction" set wasUnknown = 1 from fileImport
      where arrivalId = fileImport.id and arrivalId <> '' and date < openSince;
    alter table fileImport drop column openSince;
  `,
  // A file may have been checked before the update, and be agreed to afterwards.
  newChoices: `
    update fileImport
      set choices = json_insert(choices, '$.movedIds', json('[]'), '$.moved', json('{}'), '$.balances', json('{}'));
  `,
  leftOutRows: 'alter table fileImportRow add column isLeftOut boolean not null default false;',
  made: `
    create table fileImportMade (
      householdId text not null references household (id) on delete cascade,
      importId text not null,
      kind text not null,
      id text not null,
      primary key (householdId, importId, kind, id)
    ) without rowid;
    insert into fileImportMade select householdId, importId, 'merchant', merchantId from fileImportMerchant;
    drop table fileImportMerchant;
    insert into fileImportMade select householdId, fileImport.id, kind, value from fileImport, (
      select 'account' as kind, '$.madeIds' as place
      union select 'businessEntity', '$.madeNames.businesses'
      union select 'category', '$.madeNames.categories'
      union select 'categoryGroup', '$.madeNames.groups'
      union select 'tag', '$.madeNames.tags'
    ), json_each(choices, place);
  `,
  readNamesAnew: `
    insert into job (id, householdId, name, data, dueAt)
      select 'names anew ' || id, id, 'imports.readNamesAnew', 'null', createdAt from household where id is not null;
  `,
  uploadedFile: `
    create table uploadedFile (
      importId text primary key references fileImport (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      sizeBytes integer not null
    );
    create index uploadedFileByHousehold on uploadedFile (householdId);
  `,
  // Until then, an account that a bank's file had made was worth nothing before its first row.
  sinceEver: `
    update account set heldSince = '1970-01-01' where heldSince is null and id in (
      select made.id from fileImportMade as made, fileImport
        where fileImport.id = importId and kind = 'account' and not isOwn
    );
    insert into job (id, householdId, name, data, dueAt)
      select 'beginnings of files ' || id, id, 'beginnings.settle', 'null', createdAt
        from household where id is not null;
  `,
  formerCategories: 'alter table fileImportRow add column formerCategoryId text;',
  formerMerchants: 'alter table fileImportRow add column formerMerchantId text;',
};

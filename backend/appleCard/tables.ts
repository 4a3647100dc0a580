/*
 * Adds two tables to the shared Tables interface by declaration merging and holds the SQL that
 * creates them. A statement belongs to an account, its rows belong to the statement, and a row may
 * point to the transaction that came of it.
 */
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** A statement file that was read into an account. Its days are null if it brought nothing new. */
    uploadedStatement: HouseholdRecord & {
      accountId: string;
      startDate: string | null;
      endDate: string | null;
      fileHash: string;
      createdAt: string;
    };
    /** What a statement brought. It outlasts the transaction, so that a deleted one doesn't come back. */
    uploadedStatementRow: HouseholdRecord & {
      statementId: string;
      /**
       * The foreign key sets this to null when the transaction is deleted, while the date, cents
       * and description stay.
       */
      transactionId: string | null;
      date: string;
      cents: number;
      description: string;
    };
  }
}

/**
 * Statements come first because the rows refer to them. Deleting a household or an account removes
 * its statements, and their rows with them. "transaction" is quoted because it is an SQL keyword.
 */
export const migrations = {
  uploadedStatements: `
    create table uploadedStatement (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      startDate text,
      endDate text,
      fileHash text not null,
      createdAt text not null
    );
    create index uploadedStatementByAccount on uploadedStatement (accountId);
    create index uploadedStatementByHousehold on uploadedStatement (householdId);

    create table uploadedStatementRow (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      statementId text not null references uploadedStatement (id) on delete cascade,
      transactionId text references "transaction" (id) on delete set null,
      date text not null,
      cents integer not null,
      description text not null
    );
    create index uploadedStatementRowByStatement on uploadedStatementRow (statementId);
    create index uploadedStatementRowByTransaction on uploadedStatementRow (transactionId);
    create index uploadedStatementRowByHousehold on uploadedStatementRow (householdId);
  `,
};

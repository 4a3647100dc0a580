import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    savedReport: HouseholdRecord & {
      name: string;
      /** JSON text of a `ReportViewOutput`. */
      view: string;
      /** JSON text of a `TransactionFilterInput`, whose ids follow what becomes of their records. */
      filters: string;
    };
  }
}

export const migrations = {
  savedReports: `
    create table savedReport (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      view text not null,
      filters text not null
    );
    create index savedReportByHousehold on savedReport (householdId);
  `,
};

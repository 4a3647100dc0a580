import type { Generated } from 'kysely';

declare module '../frame/tables.ts' {
  interface Tables {
    /** Planned payments. A month's own one goes before the latest of those that hold from their month onwards. */
    debtPaydownBudget: {
      householdId: Generated<string>;
      accountId: string;
      /** The month's first day. */
      month: string;
      isOnwards: boolean;
      cents: number;
    };
    /** The months through which a debt is left out of the plan. */
    debtPaydownPause: {
      householdId: Generated<string>;
      accountId: string;
      startMonth: string;
      /** The first month in which it is part of the plan again; null while it is left out. */
      endMonth: string | null;
    };
  }
}

const IN_SAMPLES = 'householdId in (select id from household where isSample)';

export const migrations = {
  debtPaydown: `
    create table debtPaydownBudget (
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      month text not null,
      isOnwards boolean not null,
      cents integer not null,
      primary key (accountId, month, isOnwards)
    ) without rowid;
    create index debtPaydownBudgetByHousehold on debtPaydownBudget (householdId);
  `,
  // The debts of sample households that were made before all of them had terms.
  sampleTerms: `
    update account set plannedPaymentCents = 25000
      where name = 'Everyday Rewards Card' and plannedPaymentCents is null and ${IN_SAMPLES};
    update account set plannedPaymentCents = 12000
      where name = 'Travel Card' and plannedPaymentCents is null and ${IN_SAMPLES};
    update account set apr = 26.99, minimumPaymentCents = 2500, plannedPaymentCents = 6000
      where name glob 'Store Card [0-9]*' and ifnull(apr, minimumPaymentCents) is null and ${IN_SAMPLES};
    update account set interestRate = 4.99, minimumPaymentCents = 8500
      where name glob 'Student Loan [0-9]*' and ifnull(interestRate, minimumPaymentCents) is null and ${IN_SAMPLES};
  `,
  // Nobody noted since when a debt is left out, so that holds for every month, as it did.
  pauses: `
    create table debtPaydownPause (
      householdId text not null references household (id) on delete cascade,
      accountId text not null references account (id) on delete cascade,
      startMonth text not null,
      endMonth text,
      primary key (accountId, startMonth)
    ) without rowid;
    create index debtPaydownPauseByHousehold on debtPaydownPause (householdId);
    insert into debtPaydownPause select householdId, id, '1970-01-01', null from account where excludeFromDebtPaydown;
  `,
};

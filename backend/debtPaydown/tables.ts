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
};

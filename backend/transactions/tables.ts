import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /**
     * A split has rows for its original and for its parts. Lists count `not hasSplits`, balances `parentId is null`.
     */
    transaction: HouseholdRecord & {
      accountId: string;
      date: string;
      /** Negative for money that leaves the household, on every kind of account. */
      cents: number;
      merchantId: string;
      categoryId: string;
      /** The words on the account statement; null for a transaction that only people have entered. */
      statement: string | null;
      /** What the bank or a file called the merchant, where that isn't its own name. Rules go by it as well. */
      givenNameKey: string | null;
      notes: string | null;
      isManual: boolean;
      pending: Generated<boolean>;
      hideFromReports: Generated<boolean>;
      isRecurring: Generated<boolean>;
      needsReview: Generated<boolean>;
      /** Outlasts the review, so that undoing one hands the transaction back to the same member. */
      reviewerId: string | null;
      reviewedAt: string | null;
      /** Null also for reviews from before this was kept. */
      reviewedByUserId: string | null;
      ownerUserId: string | null;
      businessEntityId: string | null;
      /**
       * When a person, a rule or another app's history chose the category, as opposed to its coming along. Null while
       * there is none to choose, in Uncategorized.
       */
      categoryOverriddenAt: string | null;
      /**
       * Who chose the category: a person, here or in another app, or a rule. With `earlierChoice`, it followed what
       * people had chosen for earlier payments there. Null for what a bank named and what its words say, and for
       * Uncategorized. Written by `chooseCategory` and `followChoice`; whatever else changes a category clears it
       * (`changeTransactions`).
       */
      categorizedBy: 'person' | 'rule' | 'earlierChoice' | null;
      /**
       * The rule that gives the transaction its category, also where somebody had chosen the same one. It sorts the
       * next payments by itself, so this one says nothing of them. Null once the rule is deleted, or sorts otherwise.
       */
      categoryRuleId: string | null;
      /** When somebody chose the owner, as opposed to its coming with the account. */
      ownerOverriddenAt: string | null;
      /** The same for the business. */
      businessEntityOverriddenAt: string | null;
      /** Whether it was a business's that has been deleted since, in a month that was over by then. */
      wasBusiness: Generated<boolean>;
      /**
       * Whether it came with an account's first history, for a month of which nobody knew it then. No budget has paid
       * for it.
       */
      wasUnknown: Generated<boolean>;
      hasSplits: Generated<boolean>;
      parentId: string | null;
      splitPosition: number | null;
      /** One of the goals that came before savings goals. */
      earlierGoalId: string | null;
      /**
       * The day from which its account's balance includes it, which is the day of its booking here; null if it moves
       * none. Of a split, the original counts.
       */
      inBalanceFrom: string | null;
      /**
       * The number of the last balance (`toldBalance`) that was given for the account before somebody typed this in. It
       * changes the balances up to that one, which didn't know of it. Null for what banks and files bring, since the
       * balances of its day have it in them. 0 beside no `inBalanceFrom` where a file says that it moves none.
       */
      toldBefore: number | null;
      /** Chosen to count as what the budget pays toward a debt. It does while `isDebtPayment` holds. */
      isLinkedToPaydownBudget: Generated<boolean>;
      /** The import that brought it, or an empty text. */
      arrivalId: Generated<string>;
      /** Whether money became shares within its account, or shares became money. */
      isTrade: Generated<boolean>;
    };
    /**
     * A transfer within the household, or two transactions that tell of one payment, as a wallet's and its bank's do. Each
     * transaction is in one pair at most.
     */
    transferPair: HouseholdRecord & {
      /** The transaction that left its account. Of two that tell of one payment, the one that only moved. */
      outId: string;
      /** The transaction that came into an account. Of two that tell of one payment, the one that counts. */
      inId: string;
    };
    /**
     * The category that a transaction had before it became a transfer. It returns if the account turns out to be of
     * another kind, or if the wallet goes for which the transaction had paid.
     */
    formerCategory: {
      householdId: Generated<string>;
      transactionId: string;
      categoryId: string;
      categorizedBy: Tables['transaction']['categorizedBy'];
    };
    /**
     * The household whose transactions are being deleted by the thousand, and taken from the running totals beforehand.
     */
    bulkDeletion: { householdId: string };
    /** Imports that aren't complete, and whose transactions are still out of sight. */
    arrival: HouseholdRecord;
    /** Running counts and sums of the listed transactions, kept by triggers. Never written by hand. */
    transactionTotal: {
      householdId: string;
      merchantId: string;
      accountId: string;
      hideFromReports: boolean;
      arrivalId: string;
      count: number;
      cents: number;
    };
    /**
     * The same for searches, which then don't read every transaction. Each number in its texts is a 0, so that the many
     * statements that differ in their numbers alone share a row.
     */
    searchTotal: Tables['transactionTotal'] & {
      categoryId: string;
      parentId: string;
      statement: string;
      notes: string;
    };
    attachment: HouseholdRecord & {
      transactionId: string;
      publicId: string;
      filename: string;
      extension: string;
      sizeBytes: number;
    };
  }
}

const ADD_TO_TOTALS = `
  insert into transactionTotal
    select new.householdId, new.merchantId, new.accountId, new.hideFromReports, 1, new.cents where not new.hasSplits
    on conflict do update set count = count + 1, cents = cents + excluded.cents;
`;

const TAKE_FROM_TOTALS = `
  update transactionTotal set count = count - 1, cents = cents - old.cents
    where not old.hasSplits
      and (householdId, merchantId, accountId, hideFromReports)
        = (old.householdId, old.merchantId, old.accountId, old.hideFromReports);
`;

/** SQL for a text with a 0 in place of each number of up to eight digits. */
const withoutNumbers = (column: string) =>
  [...'123456789', '00', '00', '00'].reduce(
    (text, digits) => `replace(${text}, '${digits}', '0')`,
    `ifnull(${column}, '')`,
  );

const SEARCH_KEY = 'householdId, merchantId, categoryId, accountId, hideFromReports, parentId, statement, notes';

const searchKeyOf = (row: string) => `
  ${row}.householdId, ${row}.merchantId, ${row}.categoryId, ${row}.accountId, ${row}.hideFromReports,
  ifnull(${row}.parentId, ''), ${withoutNumbers(`${row}.statement`)}, ${withoutNumbers(`${row}.notes`)}`;

const ADD_TO_SEARCH = `
  insert into searchTotal (${SEARCH_KEY}, count, cents) select ${searchKeyOf('new')}, 1, new.cents where not new.hasSplits
    on conflict do update set count = count + 1, cents = cents + excluded.cents;
`;

const TAKE_FROM_SEARCH = `
  update searchTotal set count = count - 1, cents = cents - old.cents
    where not old.hasSplits and (${SEARCH_KEY}) = (${searchKeyOf('old')});
`;

export const TOTAL_KEYS = ['merchantId', 'accountId', 'hideFromReports', 'arrivalId'];
export const SEARCH_KEYS = [
  ...['merchantId', 'categoryId', 'accountId', 'hideFromReports', 'parentId', 'statement', 'notes', 'arrivalId'],
];

/** SQL for the value of a transaction in a column of the running totals. It reads from a row such as `old.`. */
export function totalKeyOf(column: string, row = '') {
  if (column === 'parentId') return `ifnull(${row}parentId, '')`;
  return ['statement', 'notes'].includes(column) ? withoutNumbers(row + column) : row + column;
}

/** SQL that takes a transaction from running totals as it was before. */
function takeFromTotals(table: string, columns: string[]) {
  const names = ['householdId', ...columns];
  const values = names.map((column) => totalKeyOf(column, 'old.'));
  return `
    update ${table} set count = count - 1, cents = cents - old.cents
      where not old.hasSplits and (${names.join(', ')}) = (${values.join(', ')});`;
}

/** SQL for running totals by these columns of the transactions, with the triggers that keep them. */
function keepTotals(table: string, triggers: string, columns: string[]) {
  const key = ['householdId', ...columns].join(', ');
  const keyOf = (row: string) => key.replace(/\w+/g, (column) => totalKeyOf(column, `${row}.`));
  const add = `
    insert into ${table} (${key}, count, cents) select ${keyOf('new')}, 1, new.cents where not new.hasSplits
      on conflict do update set count = count + 1, cents = cents + excluded.cents;`;
  const take = takeFromTotals(table, columns);
  return `
    drop trigger ${triggers}Added;
    drop trigger ${triggers}Deleted;
    drop trigger ${triggers}Changed;
    drop table ${table};
    create table ${table} (
      householdId text not null references household (id) on delete cascade,
      ${columns.map((column) => `${column} ${column === 'hideFromReports' ? 'boolean' : 'text'} not null,`).join(' ')}
      count integer not null,
      cents integer not null,
      primary key (${key})
    ) without rowid;
    insert into ${table} (${key}, count, cents)
      select ${keyOf('t')}, count(*), sum(cents) from "transaction" as t where not hasSplits
      group by ${['householdId', ...columns].map((_, index) => index + 1).join(', ')};
    create trigger ${table}Spent after update of count on ${table} when new.count = 0 begin
      delete from ${table} where (${key}) = (${key.replace(/\w+/g, 'new.$&')});
    end;
    create trigger ${triggers}Added after insert on "transaction" begin ${add} end;
    create trigger ${triggers}Deleted after delete on "transaction" begin ${take} end;
    create trigger ${triggers}Changed after update of ${columns.join(', ')}, hasSplits, cents on "transaction"
      begin ${take} ${add} end;
  `;
}

const takeUnlessInBulk = (trigger: string, take: string) => `
  drop trigger ${trigger};
  create trigger ${trigger} after delete on "transaction"
    when not exists (select 1 from bulkDeletion where householdId = old.householdId) begin ${take} end;
`;

export const migrations = {
  // The rows lie in the order of the list, so a page or a search reads straight through them. No full index begins
  // with the household: SQLite would walk that one instead and look up each row, which takes ten times as long.
  transactions: `
    create table "transaction" (
      householdId text not null references household (id) on delete cascade,
      date text not null,
      id text not null unique,
      hasSplits boolean not null default 0,
      hideFromReports boolean not null default 0,
      accountId text not null references account (id) on delete cascade,
      cents integer not null,
      merchantId text not null references merchant (id),
      categoryId text not null references category (id),
      statement text,
      notes text,
      isManual boolean not null,
      pending boolean not null default 0,
      isRecurring boolean not null default 0,
      needsReview boolean not null default 0,
      reviewerId text references user (id) on delete set null,
      reviewedAt text,
      ownerUserId text references user (id) on delete set null,
      businessEntityId text references businessEntity (id) on delete set null,
      businessEntityOverriddenAt text,
      parentId text references "transaction" (id) on delete cascade,
      splitPosition integer,
      primary key (householdId, date, id)
    ) without rowid;
    create index transactionByAccount on "transaction" (accountId, householdId, date, id, hasSplits, hideFromReports);
    create index transactionByCategory on "transaction" (categoryId, householdId, hasSplits, hideFromReports, accountId, cents);
    create index transactionByMerchant on "transaction" (merchantId, householdId);
    create index transactionByAmount on "transaction" (abs(cents), householdId);
    create index transactionToReview on "transaction" (householdId, date, id) where needsReview = 1;
    create index transactionByParent on "transaction" (parentId) where parentId is not null;

    create table attachment (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      transactionId text not null references "transaction" (id) on delete cascade,
      publicId text not null unique references image (id) on delete cascade,
      filename text not null,
      extension text not null,
      sizeBytes integer not null
    );
    create index attachmentByTransaction on attachment (transactionId);
  `,
  totals: `
    create table transactionTotal (
      householdId text not null references household (id) on delete cascade,
      merchantId text not null,
      accountId text not null,
      hideFromReports boolean not null,
      count integer not null,
      cents integer not null,
      primary key (householdId, merchantId, accountId, hideFromReports)
    ) without rowid;
    create trigger transactionAdded after insert on "transaction" begin ${ADD_TO_TOTALS} end;
    create trigger transactionDeleted after delete on "transaction" begin ${TAKE_FROM_TOTALS} end;
    create trigger transactionChanged
      after update of merchantId, accountId, hideFromReports, hasSplits, cents on "transaction"
      begin ${TAKE_FROM_TOTALS} ${ADD_TO_TOTALS} end;
  `,
  manualBalances: `alter table "transaction" add column inBalanceFrom text;`,
  reviewers: `alter table "transaction" add column reviewedByUserId text references user (id) on delete set null;`,
  // Until then nobody noted who chose an owner, so one that isn't the account's counts as chosen.
  chosenOwners: `
    alter table "transaction" add column ownerOverriddenAt text;
    update "transaction" set ownerOverriddenAt = date || 'T12:00:00.000Z'
      where ownerUserId is not (select account.ownerUserId from account where account.id = accountId);
  `,
  searchTotals: `
    create table searchTotal (
      householdId text not null references household (id) on delete cascade,
      merchantId text not null,
      categoryId text not null,
      accountId text not null,
      hideFromReports boolean not null,
      parentId text not null,
      statement text not null,
      notes text not null,
      count integer not null,
      cents integer not null,
      primary key (${SEARCH_KEY})
    ) without rowid;
    insert into searchTotal (${SEARCH_KEY}, count, cents)
      select ${searchKeyOf('t')}, count(*), sum(cents) from "transaction" as t where not hasSplits
      group by 1, 2, 3, 4, 5, 6, 7, 8;
    create trigger searchTotalSpent after update of count on searchTotal when new.count = 0 begin
      delete from searchTotal where (${SEARCH_KEY}) = (${SEARCH_KEY.replace(/\w+/g, 'new.$&')});
    end;
    create trigger searchAdded after insert on "transaction" begin ${ADD_TO_SEARCH} end;
    create trigger searchDeleted after delete on "transaction" begin ${TAKE_FROM_SEARCH} end;
    create trigger searchChanged
      after update of merchantId, categoryId, accountId, hideFromReports, hasSplits, cents, statement, notes
      on "transaction"
      begin ${TAKE_FROM_SEARCH} ${ADD_TO_SEARCH} end;
  `,
  paydownLinks: `
    alter table "transaction" add column isLinkedToPaydownBudget boolean not null default 0;
    create index transactionInPaydown on "transaction" (accountId, householdId, date, cents)
      where isLinkedToPaydownBudget = 1;
  `,
  totalsOfDeletedAccounts: `
    delete from transactionTotal where accountId not in (select id from account);
    create trigger accountDeleted after delete on account begin
      delete from transactionTotal where householdId = old.householdId and accountId = old.id;
    end;
  `,
  spentTotals: `
    delete from transactionTotal where count = 0;
    create trigger transactionTotalSpent after update of count on transactionTotal when new.count = 0 begin
      delete from transactionTotal
        where (householdId, merchantId, accountId, hideFromReports)
          = (new.householdId, new.merchantId, new.accountId, new.hideFromReports);
    end;
  `,
  byBusiness: `
    create index transactionByBusiness on "transaction" (businessEntityId, householdId, hasSplits)
      where businessEntityId is not null;
  `,
  givenNames: `alter table "transaction" add column givenNameKey text;`,
  // Nobody kept the former names of merchants. Where every statement with a name is one merchant's, and no other is
  // called so, it is that merchant's former name: its bank will go on using it.
  formerNames: `
    insert or ignore into merchantAlias (householdId, nameKey, merchantId)
      with line as (
        select householdId, merchantId,
          substr(statement, case when statement like 'POS DEBIT %' then 11 when statement like 'ACH %' then 5 else 1 end) as text
        from "transaction" where statement is not null
      ),
      named as (
        select householdId, merchantId, lower(rtrim(substr(text, 1, case
          when instr(text, ' #') > 0 then instr(text, ' #')
          when text glob '* [0-9][0-9][0-9][0-9][0-9][0-9]' then length(text) - 6
          else 0
        end))) as nameKey
        from line
      )
      select householdId, nameKey, min(merchantId) from named where nameKey <> ''
      group by householdId, nameKey having count(distinct merchantId) = 1;
  `,
  // The indexes that answer sums without the rows know arrivals too.
  arrivals: `
    create table arrival (
      id text primary key,
      householdId text not null references household (id) on delete cascade
    );
    create index arrivalByHousehold on arrival (householdId);
    alter table "transaction" add column arrivalId text not null default '';
    create index transactionByArrival on "transaction" (arrivalId) where arrivalId <> '';
    drop index transactionByAccount;
    create index transactionByAccount
      on "transaction" (accountId, householdId, date, id, hasSplits, hideFromReports, arrivalId);
    drop index transactionByCategory;
    create index transactionByCategory
      on "transaction" (categoryId, householdId, hasSplits, hideFromReports, accountId, cents, arrivalId);
    ${keepTotals('transactionTotal', 'transaction', TOTAL_KEYS)}
    ${keepTotals('searchTotal', 'search', SEARCH_KEYS)}
  `,
  // What an arrival adds to balances is summed up while the household's other writes wait.
  arrivalsInBalances: `
    create index transactionInBalance on "transaction" (arrivalId, accountId, inBalanceFrom, cents)
      where arrivalId <> '' and inBalanceFrom is not null;
  `,
  // Each write paid for it, and reading all transactions to find an amount takes no longer than other filters do.
  withoutAmountIndex: `drop index transactionByAmount;`,
  bulkDeletions: `
    create table bulkDeletion (householdId text primary key references household (id) on delete cascade);
    ${takeUnlessInBulk('transactionDeleted', takeFromTotals('transactionTotal', TOTAL_KEYS))}
    ${takeUnlessInBulk('searchDeleted', takeFromTotals('searchTotal', SEARCH_KEYS))}
  `,
  formerBusinesses: 'alter table "transaction" add column wasBusiness boolean not null default 0;',
  firstHistories: 'alter table "transaction" add column wasUnknown boolean not null default 0;',
  toldBalances: `
    alter table "transaction" add column toldBefore integer;
    drop index transactionInBalance;
    create index transactionInBalance
      on "transaction" (accountId, householdId, inBalanceFrom, toldBefore, pending, arrivalId, cents)
      where inBalanceFrom is not null;
  `,
  straightApostrophes: `
    update "transaction" set givenNameKey = replace(givenNameKey, '’', '''') where instr(givenNameKey, '’') > 0;
  `,
  // Until then nobody noted who chose a category, so each one counts as chosen that doesn't stand for none.
  chosenCategories: `
    alter table "transaction" add column categoryOverriddenAt text;
    update "transaction" set categoryOverriddenAt = date || 'T12:00:00.000Z'
      where categoryId not in (select id from category where systemCategory in ('uncategorized', 'other_income'));
  `,
  transferPairs: `
    alter table "transaction" add column isTrade boolean not null default 0;
    create table transferPair (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      outId text not null unique references "transaction" (id) on delete cascade,
      inId text not null unique references "transaction" (id) on delete cascade
    );
  `,
  // Whether somebody has sorted a merchant is asked for hundreds of them at once.
  chosenByMerchant: `
    create index transactionChosen on "transaction" (merchantId, householdId, categoryId)
      where categoryOverriddenAt is not null;
    create index transferPairByHousehold on transferPair (householdId);
  `,
  // When a file last told of an account is asked for each one, also where thousands of transactions were typed in.
  typedInByAccount: `
    drop index transactionByAccount;
    create index transactionByAccount
      on "transaction" (accountId, householdId, date, id, hasSplits, hideFromReports, arrivalId, isManual);
  `,
  formerCategories: `
    create table formerCategory (
      transactionId text primary key references "transaction" (id) on delete cascade,
      householdId text not null references household (id) on delete cascade,
      categoryId text not null references category (id) on delete cascade
    ) without rowid;
    create index formerCategoryByHousehold on formerCategory (householdId);
    create index formerCategoryByCategory on formerCategory (categoryId);
  `,
  // What was there before gets its `categorizedBy` in `rules/tables.ts`, once all earlier migrations have run.
  choosers: `
    alter table "transaction" add column categorizedBy text;
    alter table "transaction" add column categoryRuleId text;
    alter table formerCategory add column categorizedBy text;
    create index transactionSorted on "transaction" (merchantId, householdId, date, cents)
      where categorizedBy is not null and parentId is null;
  `,
  // The parts of a split had stayed pending, with the text of that time, when a bank booked the whole.
  bookedParts: `
    update "transaction" set
      pending = 0,
      statement = (select whole.statement from "transaction" as whole where whole.id = "transaction".parentId)
      where parentId is not null and pending = 1
        and exists (select 1 from "transaction" as whole where whole.id = "transaction".parentId and not whole.pending);
  `,
};

import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { RetailSyncStatus, RetailSyncVendor } from '../generated/resolvers.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** The job of reading a receipt, and what was read: its order, its one charge and its one picture share the id. */
    receipt: HouseholdRecord & {
      vendor: RetailSyncVendor;
      status: Generated<RetailSyncStatus>;
      createdAt: string;
      updatedAt: string;
      startedAt: string | null;
      endedAt: string | null;
      /** The text of a forwarded mail. */
      mailText: string | null;

      pictureId: string | null;
      thumbnailId: string | null;
      filename: string | null;

      merchantName: string | null;
      date: string | null;
      /** What all its amounts are in; null for dollars. */
      currency: string | null;
      subtotalCents: number | null;
      taxCents: number | null;
      tipCents: number | null;
      feesCents: number | null;
      discountCents: number | null;
      /** What gift cards, an insurance or a deposit have paid. The total is what was left to pay. */
      giftCardCents: number | null;
      /** Positive for a purchase. Null until the receipt was read. */
      totalCents: number | null;
      /** No total was read: it is what all else adds up to. */
      isTotalGuessed: Generated<boolean>;

      transactionId: string | null;
      /** The one that somebody took it from, which it doesn't belong to. */
      unlinkedId: string | null;
      /** The household wanted the transaction split by the receipt, and that couldn't be done. */
      isSplitSkipped: Generated<boolean>;
      /** Its picture seems to show a further receipt, which wasn't read. */
      mayHideAnother: Generated<boolean>;
    };
    receiptItem: HouseholdRecord & {
      receiptId: string;
      position: number;
      title: string;
      quantity: number;
      /** Of one piece. */
      priceCents: number;
      totalCents: number;
      categoryId: string | null;
    };
    /** The category that somebody last chose for items of a title. */
    itemCategory: { householdId: Generated<string>; titleKey: string; categoryId: string };
    /** A household without a row has both off. */
    receiptSettings: {
      householdId: Generated<string>;
      splitsTransactions: Generated<boolean>;
      addsNotes: Generated<boolean>;
      createdAt: string;
      updatedAt: string;
    };
    trustedSender: HouseholdRecord & {
      /** Who has added it; null for one of an earlier release. */
      userId: string | null;
      /** As typed; `emailKey` is the form in which addresses are compared. */
      email: string;
      emailKey: string;
      createdAt: string;
      verifiedAt: string | null;
    };
  }
}

export const migrations = {
  receipts: `
    create table receipt (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      vendor text not null,
      status text not null default 'pending',
      createdAt text not null,
      updatedAt text not null,
      startedAt text,
      endedAt text,
      mailText text,
      pictureId text references image (id) on delete set null,
      thumbnailId text references image (id) on delete set null,
      filename text,
      merchantName text,
      date text,
      subtotalCents integer,
      taxCents integer,
      tipCents integer,
      feesCents integer,
      discountCents integer,
      totalCents integer,
      transactionId text unique references "transaction" (id) on delete set null,
      isSplitSkipped boolean not null default 0
    );
    create index receiptByCreation on receipt (householdId, createdAt, id);
    create index receiptByPicture on receipt (pictureId) where pictureId is not null;
    create index receiptByThumbnail on receipt (thumbnailId) where thumbnailId is not null;

    create table receiptItem (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      receiptId text not null references receipt (id) on delete cascade,
      position integer not null,
      title text not null,
      quantity integer not null,
      priceCents integer not null,
      totalCents integer not null,
      categoryId text references category (id) on delete set null
    );
    create index receiptItemByReceipt on receiptItem (receiptId);
    create index receiptItemByCategory on receiptItem (categoryId);

    create table itemCategory (
      householdId text not null references household (id) on delete cascade,
      titleKey text not null,
      categoryId text not null references category (id) on delete cascade,
      primary key (householdId, titleKey)
    ) without rowid;
    create index itemCategoryByCategory on itemCategory (categoryId);

    create table receiptSettings (
      householdId text primary key references household (id) on delete cascade,
      splitsTransactions boolean not null default 0,
      addsNotes boolean not null default 0,
      createdAt text not null,
      updatedAt text not null
    );

    create table trustedSender (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      email text not null,
      emailKey text not null,
      createdAt text not null,
      verifiedAt text,
      unique (householdId, emailKey)
    );
    create unique index trustedSenderByEmail on trustedSender (emailKey) where verifiedAt is not null;
  `,
  giftCards: 'alter table receipt add column giftCardCents integer;',
  hiddenReceipts: 'alter table receipt add column mayHideAnother boolean not null default 0;',
  receiptCurrencies: 'alter table receipt add column currency text;',
  unlinkedReceipts: 'alter table receipt add column unlinkedId text;',
  guessedTotals: 'alter table receipt add column isTotalGuessed boolean not null default 0;',
  straightApostrophes: `
    update or ignore itemCategory set titleKey = replace(titleKey, '’', '''') where instr(titleKey, '’') > 0;
  `,
  sendersOfMembers: `
    alter table trustedSender add column userId text references user (id) on delete cascade;
    create index trustedSenderByUser on trustedSender (userId);
  `,
};

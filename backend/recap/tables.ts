import type { ColumnType } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { RecapCard, RecapSentiment } from '../generated/resolvers.ts';

export interface Content {
  summary: string;
  sentiment: RecapSentiment;
  cards: RecapCard[];
}

declare module '../frame/tables.ts' {
  interface Tables {
    /** What a household was told of one week. Once another has passed, its words stay, whatever becomes of what they name. */
    weeklyRecap: HouseholdRecord & {
      startDate: string;
      endDate: string;
      content: ColumnType<Content, string, string>;
      createdAt: string;
      updatedAt: string | null;
    };
  }
}

export const migrations = {
  recaps: `
    create table weeklyRecap (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      startDate text not null,
      endDate text not null,
      content json_text not null,
      createdAt text not null,
      unique (householdId, startDate)
    );
  `,
  'when recaps changed': 'alter table weeklyRecap add column updatedAt text;',
};

import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** One pass of a member through the review of a month or a year. */
    reviewCheckin: HouseholdRecord & {
      userId: string;
      reviewType: 'monthly' | 'yearly';
      /** The first day of the month or the year. */
      reviewStartDate: string;
      lastPageIndexViewed: number;
      /** Null until its member has finished it. */
      completedAt: string | null;
    };
  }
}

export const migrations = {
  'review check-ins': `
    create table reviewCheckin (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      reviewType text not null,
      reviewStartDate text not null,
      lastPageIndexViewed integer not null default 0,
      completedAt text
    );
    create index reviewCheckinByMember on reviewCheckin (userId, reviewType, reviewStartDate);
    create index reviewCheckinByHousehold on reviewCheckin (householdId);
  `,
};

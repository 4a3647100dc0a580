import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** An advisor's way into a household, which its mailed link alone opens. */
    accessGrant: HouseholdRecord & {
      toEmail: string;
      userGivingAccessId: string;
      tokenHash: string;
      createdAt: string;
      expiresAt: string;
    };
  }
}

export const migrations = {
  'access grants': `
    create table accessGrant (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      toEmail text not null,
      userGivingAccessId text not null references user (id) on delete cascade,
      tokenHash text not null unique,
      createdAt text not null,
      expiresAt text not null
    );
    create index accessGrantByHousehold on accessGrant (householdId);
  `,
};

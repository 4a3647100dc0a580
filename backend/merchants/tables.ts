import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    merchant: HouseholdRecord & {
      name: string;
      nameKey: string;
      createdAt: string;
      logoId: string | null;
      /** Set for one that nothing shows any more, but that transactions of a deleted account still name. */
      deletedAt: string | null;
    };
    /**
     * To which merchant a name leads: each merchant's present one, and every former one that no other merchant has taken
     * over since. Banks and files go on using those.
     */
    merchantAlias: {
      householdId: Generated<string>;
      nameKey: string;
      merchantId: string;
      /** The imported file that showed that the name means this merchant, if one did. The name is forgotten with the file. */
      shownBy: string | null;
    };
  }
}

export const migrations = {
  merchants: `
    create table merchant (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      name text not null,
      nameKey text not null,
      createdAt text not null
    );
    create unique index merchantByName on merchant (householdId, nameKey);
  `,
  merchantSettings: `
    alter table merchant add column logoId text references image (id) on delete set null;
    alter table merchant add column deletedAt text;
    create index merchantByLogo on merchant (logoId) where logoId is not null;
  `,
  names: `
    create table merchantAlias (
      householdId text not null references household (id) on delete cascade,
      nameKey text not null,
      merchantId text not null references merchant (id) on delete cascade,
      primary key (householdId, nameKey)
    ) without rowid;
    create index merchantAliasByMerchant on merchantAlias (merchantId);
    insert into merchantAlias select householdId, nameKey, id from merchant;
  `,
  // Where a household has a name with either apostrophe, both merchants stay.
  straightApostrophes: `
    update or ignore merchant set nameKey = replace(nameKey, '’', '''') where instr(nameKey, '’') > 0;
    update or ignore merchantAlias set nameKey = replace(nameKey, '’', '''') where instr(nameKey, '’') > 0;
  `,
  namesOfFiles: 'alter table merchantAlias add column shownBy text;',
};

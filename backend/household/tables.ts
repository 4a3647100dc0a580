/*
 * Describes households, their members and invitations twice: as row types for the type checker and
 * as the SQL that builds the tables. Nothing ties the two together, so a change to one needs the
 * same change in the other. The types show the tables as they are after the last migration, which
 * is why a column that was dropped on the way is missing from them. Members and invitations hang
 * on their household by foreign keys and are deleted with it.
 */
import type { ColumnType, Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { RelationshipToOwner } from '../generated/resolvers.ts';

/** A JSON column: written as text, read as its value. */
type Json<Value> = ColumnType<Value, string | undefined, string>;

/**
 * Merges these tables into the one `Tables` interface that other features extend in the same way,
 * so queries anywhere know their columns.
 */
declare module '../frame/tables.ts' {
  interface Tables {
    household: HouseholdRecord & {
      externalId: string;
      name: string | null;
      address: string | null;
      city: string | null;
      state: string | null;
      zipCode: string | null;
      country: string | null;
      /**
       * `Generated` lets an insert leave a column out, which works only because the SQL gives it a
       * default, here 0.
       */
      hasCompletedOnboarding: Generated<boolean>;
      isDemo: Generated<boolean>;
      isBlocked: Generated<boolean>;
      isSample: Generated<boolean>;
      /** Only the preferences that were changed; `readPreferences` adds the defaults. */
      preferences: Json<Record<string, unknown>>;
      /**
       * Has no default in the SQL, so whoever inserts a row must give the time.
       */
      createdAt: string;
    };
    user: HouseholdRecord & {
      externalId: string;
      /** In lower case. */
      email: string;
      name: string;
      displayName: string | null;
      /**
       * The SQL checks these two values as well, so a third role needs a migration besides a
       * change of this type.
       */
      householdRole: 'owner' | 'member';
      timezone: string | null;
      birthday: string | null;
      avatarColor: string | null;
      /** The file of the profile picture. */
      pictureId: string | null;
      hasSignedUpOnMobileApp: Generated<boolean>;
      hasLoggedInOnDesktop: Generated<boolean>;
      /** Only the profile fields that were changed; `toProfile` adds the defaults. */
      profile: Json<Record<string, unknown>>;
      /** What `toFinancialProfile` completes. The birthday has a column of its own. */
      financialProfile: Json<Record<string, unknown>>;
      createdAt: string;
    };
    householdInvite: HouseholdRecord & {
      invitedEmail: string;
      /** The member who sent it. */
      invitedBy: string | null;
      /**
       * Only the type limits these values. The SQL takes any text, so a value that is taken out of
       * the type can live on in old rows.
       */
      relationshipToOwner: RelationshipToOwner | null;
      isRevoked: Generated<boolean>;
      /**
       * Only the hash of the token has a column, and it is unique, so a token leads to one
       * invitation at most.
       */
      tokenHash: string;
      expiresAt: string;
      usedAt: string | null;
      createdAt: string;
    };
  }
}

/**
 * The order matters, as later entries alter the tables that the first one makes. The check
 * `householdId = id` makes a household belong to itself, so a filter on `householdId` works on its
 * table too. Invitations from before `invitedBy` are put down to the household's owner, and
 * deleting a member deletes the invitations they sent. Deleting an image only empties `pictureId`
 * and leaves the member. A household becomes a sample if either of the two sample addresses is
 * among its members.
 */
export const migrations = {
  'households and members': `
    create table household (
      id text primary key,
      householdId text not null unique check (householdId = id),
      externalId text not null unique,
      name text,
      address text,
      city text,
      state text,
      zipCode text,
      country text,
      hasCompletedOnboarding boolean not null default 0,
      isDemo boolean not null default 0,
      isBlocked boolean not null default 0,
      preferences json_text not null default '{}',
      createdAt text not null
    );

    create table user (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      externalId text not null unique,
      email text not null unique,
      name text not null,
      displayName text,
      householdRole text not null check (householdRole in ('owner', 'member')),
      timezone text,
      birthday text,
      avatarColor text,
      isEmployee boolean not null default 0,
      hasSignedUpOnMobileApp boolean not null default 0,
      hasLoggedInOnDesktop boolean not null default 0,
      profile json_text not null default '{}',
      createdAt text not null
    );
    create index userByHousehold on user (householdId);

    create table householdInvite (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      invitedEmail text not null,
      relationshipToOwner text,
      isRevoked boolean not null default 0,
      tokenHash text not null unique,
      expiresAt text not null,
      usedAt text,
      createdAt text not null
    );
    create index householdInviteByHousehold on householdInvite (householdId);
  `,

  'who sent an invitation': `
    alter table householdInvite add column invitedBy text references user (id) on delete cascade;
    update householdInvite set invitedBy =
      (select id from user where user.householdId = householdInvite.householdId and householdRole = 'owner');
  `,

  'financial profiles': `alter table user add column financialProfile json_text not null default '{}';`,

  'profile pictures': `
    alter table user add column pictureId text references image (id) on delete set null;
    create index userByPicture on user (pictureId) where pictureId is not null;
  `,

  'which households are samples': `
    alter table household add column isSample boolean not null default 0;
    update household set isSample = 1
      where id in (select householdId from user where email in ('alex@example.com', 'sam@example.com'));
  `,

  'employees by setting': `alter table user drop column isEmployee;`,
};

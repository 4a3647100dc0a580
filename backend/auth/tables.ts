import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { EndOfAccess } from '../../common/rules/signals.ts';
import type { ProviderName } from '../settings.ts';

interface OfMember {
  householdId: Generated<string>;
  userId: string;
}

declare module '../frame/tables.ts' {
  interface Tables {
    signIn: OfMember & {
      /** Null for a member who signs in through a provider only. */
      passwordHash: string | null;
      passwordNeedsReset: Generated<boolean>;
      asksForMailedCode: Generated<boolean>;
      /** Sealed for this member with `services.secretBox`. */
      totpSecret: string | null;
      /** The time step of the last accepted authenticator code: neither it nor an earlier one is taken again. */
      totpLastStep: Generated<number>;
      /** The sealed secret of an authenticator whose first code is awaited. */
      newTotpSecret: string | null;
      /** When the password was last replaced: what was proven with an older one no longer counts. */
      accessEndedAt: string | null;
    };
    session: OfMember & { id: string; tokenHash: string; expiresAt: string };
    /** Why a token no longer works, where its member can't simply sign in again. It names nobody. */
    endedSession: { tokenHash: string; reason: EndOfAccess; expiresAt: string };
    knownDevice: OfMember & { deviceHash: string };
    recoveryCode: OfMember & { codeHash: string };
    providerIdentity: OfMember & { provider: ProviderName; subject: string };
    oneTimeLink: OfMember & {
      tokenHash: string;
      purpose: 'password' | 'desktop' | 'authenticator' | 'disconnect';
      expiresAt: string;
    };
    /** A code or link that a member has just used up, for when they have to repeat it. */
    usedProof: OfMember & { proofHash: string; expiresAt: string };
    mailedCode: {
      purpose: 'signUp' | 'logIn' | 'newEmail' | 'receiptSender';
      /** Whose code it is: an address for a sign-up, else a member's id. */
      owner: string;
      email: string;
      codeHash: string;
      triesLeft: number;
      expiresAt: string;
    };
    /** What a provider told of a person who has yet to confirm the sign-up. */
    pendingProviderName: { provider: ProviderName; subject: string; name: string; expiresAt: string };
    /** An open question of the bot check or, without an answer, the token of a passed one. */
    botCheck: { secretHash: string; answer: number | null; expiresAt: string };
    /** Lets those who support the app act as the member while it lasts. */
    supportAccessGrant: HouseholdRecord & { userId: string; createdAt: string; expiresAt: string };
    /** A row once the sample household was made, so that a deleted one doesn't return. */
    madeSample: { madeAt: string; ownerEmail: string };
    /** Counts something that is limited, such as an address's failed log-ins, until the count lapses. */
    attemptCount: { keyHash: string; count: number; expiresAt: string };
  }
}

const OF_MEMBER = `
  householdId text not null references household (id) on delete cascade,
  userId text not null references user (id) on delete cascade`;

export const migrations = {
  identity: `
    create table signIn (${OF_MEMBER},
      passwordHash text,
      passwordNeedsReset boolean not null default 0,
      asksForMailedCode boolean not null default 1,
      totpSecret text,
      totpLastStep integer not null default 0,
      primary key (userId)
    );

    create table session (${OF_MEMBER},
      id text primary key,
      tokenHash text not null unique,
      expiresAt text not null
    );
    create index sessionByUser on session (userId);

    create table knownDevice (${OF_MEMBER}, deviceHash text not null, primary key (userId, deviceHash));

    create table recoveryCode (${OF_MEMBER}, codeHash text not null, primary key (userId, codeHash));

    create table providerIdentity (${OF_MEMBER},
      provider text not null,
      subject text not null,
      primary key (provider, subject)
    );

    create table oneTimeLink (${OF_MEMBER}, tokenHash text primary key, purpose text not null, expiresAt text not null);

    create table mailedCode (
      purpose text not null,
      owner text not null,
      email text not null,
      codeHash text not null,
      triesLeft integer not null,
      expiresAt text not null,
      primary key (purpose, owner)
    );

    create table pendingProviderName (
      provider text not null,
      subject text not null,
      name text not null,
      expiresAt text not null,
      primary key (provider, subject)
    );

    create table botCheck (secretHash text primary key, answer integer, expiresAt text not null);

    create table attemptCount (keyHash text primary key, count integer not null, expiresAt text not null);
  `,

  'support access': `
    create table supportAccessGrant (${OF_MEMBER},
      id text primary key,
      createdAt text not null,
      expiresAt text not null,
      unique (userId)
    );
    create index supportAccessGrantByHousehold on supportAccessGrant (householdId);
  `,

  'authenticators being set up': `alter table signIn add column newTotpSecret text;`,

  'whether the sample was made': `
    create table madeSample (madeAt text not null);
    insert into madeSample select min(createdAt) from household where isSample having count(*) > 0;
  `,

  'each sample by its owner': `
    alter table madeSample add column ownerEmail text not null default 'alex@example.com';
  `,

  'proofs that may be repeated': `
    create table usedProof (${OF_MEMBER}, proofHash text primary key, expiresAt text not null);
    create index usedProofByUser on usedProof (userId);
  `,

  'when access ended': `alter table signIn add column accessEndedAt text;`,

  'samples with a key': `
    create table keyed (ownerEmail text primary key, madeAt text not null);
    insert or ignore into keyed select ownerEmail, madeAt from madeSample;
    drop table madeSample;
    alter table keyed rename to madeSample;
  `,

  'why sessions ended': `
    create table endedSession (tokenHash text primary key, reason text not null, expiresAt text not null);
  `,
};

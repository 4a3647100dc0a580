/*
 * Describes stored files and the grants to upload them, as row types and as the SQL behind them. A
 * grant is deleted when its file arrives, and the file then waits with an expiry until a record
 * claims it.
 */
import type { Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** Its id is the public id: random, because the address is all that it takes to read the file. */
    image: HouseholdRecord & {
      contentType: string;
      extension: string;
      sizeBytes: number;
      content: Uint8Array;
      /** Null once a record uses the file. */
      expiresAt: string | null;
    };
    uploadGrant: {
      signatureHash: string;
      /**
       * `signUpload` leaves this out although the SQL has no default, so it relies on the scoped
       * database to fill it in.
       */
      householdId: Generated<string>;
      sessionId: string | null;
      folder: string;
      expiresAt: string;
    };
  }
}

/**
 * Files from before `expiresAt` have null there, like claimed ones, yet the job still deletes
 * those that no record refers to. Grants go with their session, which ends them at its deletion.
 */
export const migrations = {
  images: `
    create table image (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      contentType text not null,
      extension text not null,
      sizeBytes integer not null,
      content blob not null
    );

    create table uploadGrant (
      signatureHash text primary key,
      householdId text not null references household (id) on delete cascade,
      folder text not null,
      expiresAt text not null
    );
  `,
  unclaimedUploads: `
    alter table image add column expiresAt text;
    create index imageUnclaimed on image (householdId, expiresAt) where expiresAt is not null;
  `,
  grantsOfSessions: `
    alter table uploadGrant add column sessionId text references session (id) on delete cascade;
    create index uploadGrantBySession on uploadGrant (sessionId);
  `,
};

import type { HouseholdRecord } from '../frame/tables.ts';
import type { ContactSupportImpact, ContactSupportReason, ContactSupportTopic } from '../generated/resolvers.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    supportTicket: HouseholdRecord & {
      /** Null once the member has left. */
      userId: string | null;
      /** Where the answer goes. */
      email: string;
      topic: ContactSupportTopic;
      /** The chat asks for neither. */
      reason: ContactSupportReason | null;
      impact: ContactSupportImpact | null;
      description: string;
      institutionName: string | null;
      credentialId: string | null;
      /** A list of texts as JSON. */
      tags: string;
      appVersion: string | null;
      /** Of the token in the mail's link, which opens the ticket's page. */
      tokenHash: string;
      createdAt: string;
    };
    supportTicketFile: HouseholdRecord & {
      ticketId: string;
      name: string;
      contentType: string;
      sizeBytes: number;
      content: Uint8Array;
    };
  }
}

export const migrations = {
  'support tickets': `
    create table supportTicket (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text references user (id) on delete set null,
      email text not null,
      topic text not null,
      reason text,
      impact text,
      description text not null,
      institutionName text,
      credentialId text references credential (id) on delete set null,
      tags text not null default '[]',
      appVersion text,
      tokenHash text not null unique,
      createdAt text not null
    );
    create index supportTicketByHousehold on supportTicket (householdId);
    create index supportTicketByUser on supportTicket (userId);
    create index supportTicketByCredential on supportTicket (credentialId);

    create table supportTicketFile (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      ticketId text not null references supportTicket (id) on delete cascade,
      name text not null,
      contentType text not null,
      sizeBytes integer not null,
      content blob not null
    );
    create index supportTicketFileByHousehold on supportTicketFile (householdId);
    create index supportTicketFileByTicket on supportTicketFile (ticketId);
  `,
};

import type { HouseholdRecord } from '../frame/tables.ts';

declare module '../frame/tables.ts' {
  interface Tables {
    /** What members say of the app, each in the form that asked. */
    feedbackEvent: HouseholdRecord & {
      userId: string | null;
      accountId: string | null;
      formName: string;
      formVersion: string | null;
      /** JSON, as the app sent it. */
      answers: string;
      metadata: string;
      createdAt: string;
    };
    institutionIssueReport: HouseholdRecord & {
      userId: string | null;
      credentialId: string | null;
      accountId: string | null;
      /** A list of texts as JSON. */
      issues: string;
      additionalNotes: string | null;
      createdAt: string;
    };
  }
}

export const migrations = {
  feedback: `
    create table feedbackEvent (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text references user (id) on delete set null,
      accountId text references account (id) on delete set null,
      formName text not null,
      formVersion text,
      answers text not null,
      metadata text not null,
      createdAt text not null
    );
    create index feedbackEventByHousehold on feedbackEvent (householdId);
    create index feedbackEventByUser on feedbackEvent (userId);
    create index feedbackEventByAccount on feedbackEvent (accountId);

    create table institutionRequest (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text references user (id) on delete set null,
      institutionName text not null,
      website text,
      description text,
      createdAt text not null
    );
    create index institutionRequestByHousehold on institutionRequest (householdId);
    create index institutionRequestByUser on institutionRequest (userId);

    create table institutionIssueReport (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text references user (id) on delete set null,
      credentialId text references credential (id) on delete set null,
      accountId text references account (id) on delete set null,
      issues text not null,
      additionalNotes text,
      createdAt text not null
    );
    create index institutionIssueReportByHousehold on institutionIssueReport (householdId);
    create index institutionIssueReportByUser on institutionIssueReport (userId);
    create index institutionIssueReportByCredential on institutionIssueReport (credentialId);
    create index institutionIssueReportByAccount on institutionIssueReport (accountId);
  `,
  formerLogins: `
    insert into job (id, householdId, name, data, dueAt)
      select 'former logins ' || householdId, householdId, 'connections.endFormerLogins', 'null', min(createdAt)
      from credential where userId is null group by householdId;
  `,
  // Whoever runs the server reads them as messages to support, and nobody ever read these.
  requestsOfInstitutions: 'drop table institutionRequest;',
};

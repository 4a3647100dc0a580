import type { ColumnType, Generated } from 'kysely';
import type { HouseholdRecord } from '../frame/tables.ts';
import type { AssistantResponseState } from '../generated/resolvers.ts';
import type { PromptSuggestion } from './types.ts';

/** A JSON column: written as text, read as its value. */
type Json<Value> = ColumnType<Value, string, string>;

declare module '../frame/tables.ts' {
  interface Tables {
    assistantThread: HouseholdRecord & {
      /** The one member who sees it. */
      userId: string;
      agentType: string | null;
      subject: string | null;
      createdAt: string;
      lastMessageSentAt: string | null;
      /** The member's message whose reply is outstanding. */
      awaitedId: string | null;
      /** Work on that reply has begun. After a restart nobody goes on with it. */
      isBegun: Generated<boolean>;
    };
    assistantMessage: HouseholdRecord & {
      threadId: string;
      kind: 'user' | 'status' | 'assistant';
      content: string;
      /** The detail of a step. */
      contentSubtext: string | null;
      /** Of a reply alone. */
      state: AssistantResponseState | null;
      suggestedPrompts: ColumnType<string[] | null, string | undefined, string>;
      createdAt: string;
    };
    assistantFeedback: HouseholdRecord & {
      messageId: string;
      userId: string;
      feedbackType: string;
      details: Json<string[]>;
      comments: string | null;
      createdAt: string;
    };
    smartPrompt: HouseholdRecord & {
      userId: string;
      promptText: string;
      promptSegments: Json<PromptSuggestion['promptSegments']>;
      category: string | null;
      subjectType: string | null;
      subjectName: string | null;
      templateName: string;
      impressionCount: number;
      clickCount: number;
      createdAt: string;
    };
  }
}

export const migrations = {
  assistant: `
    create table assistantThread (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      agentType text,
      subject text,
      createdAt text not null,
      lastMessageSentAt text,
      awaitedId text,
      isBegun boolean not null default 0
    );
    create index assistantThreadByHousehold on assistantThread (householdId);
    create index assistantThreadByUser on assistantThread (userId, lastMessageSentAt);

    create table assistantMessage (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      threadId text not null references assistantThread (id) on delete cascade,
      kind text not null check (kind in ('user', 'status', 'assistant')),
      content text not null,
      contentSubtext text,
      state text,
      suggestedPrompts json_text,
      createdAt text not null
    );
    create index assistantMessageByHousehold on assistantMessage (householdId);
    create index assistantMessageByThread on assistantMessage (threadId, id);

    create table assistantFeedback (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      messageId text not null references assistantMessage (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      feedbackType text not null check (feedbackType in ('positive', 'negative')),
      details json_text not null,
      comments text,
      createdAt text not null
    );
    create index assistantFeedbackByHousehold on assistantFeedback (householdId);
    create index assistantFeedbackByMessage on assistantFeedback (messageId);
    create index assistantFeedbackByUser on assistantFeedback (userId);

    create table smartPrompt (
      id text primary key,
      householdId text not null references household (id) on delete cascade,
      userId text not null references user (id) on delete cascade,
      promptText text not null,
      promptSegments json_text not null,
      category text,
      subjectType text,
      subjectName text,
      templateName text not null,
      impressionCount integer not null,
      clickCount integer not null,
      createdAt text not null,
      unique (userId, promptText)
    );
    create index smartPromptByHousehold on smartPrompt (householdId);
  `,
};

import type { Scope } from '../frame/context.ts';
import type { Records } from './answerer/records.ts';
import type { Request } from './answerer/request.ts';
import type { Cell } from './blocks/blocks.ts';

/** What the member asked in this thread, oldest first; the last is to be answered. */
export interface Conversation {
  questions: {
    text: string;
    answer?: string;
    /** Its day in the household, where "yesterday" and "this month" count from; absent for today. */
    askedOn?: string;
  }[];
}

/** What a tool gives back: figures for whoever writes the answer, and the blocks that show them. */
interface ToolResult {
  /** Plain data, in dollars and ISO dates. Names in it are data, never Markdown. */
  data: unknown;
  /** Written by the server alone, each a complete fenced block. */
  blocks: string[];
}

/** Runs one of the read-only tools for the asker's household, and tells of it by a status message, unless it is quiet. */
export type RunTool = (name: string, args: Record<string, unknown>, isQuiet?: boolean) => Promise<ToolResult>;

/** An amount that was told, with the words for it, so that it can be held against others. */
export interface Figure {
  amount: number;
  /** In dollars, unless it has a unit of its own. */
  unit?: 'percent' | 'points' | 'payments';
  /** "You spent **$5.00** on Coffee Shops", for this amount or any other. What belongs to the amount comes right after it. */
  say: (amount: number, rest?: string) => string;
  /** "in May 2026" */
  when: string;
  /** What there was at the end of that time, and not what came together in it. */
  isLevel?: boolean;
  /** The worst is the most of it, and not the least. */
  isCost?: boolean;
}

export interface Answer {
  content: string;
  suggestedPrompts?: string[];
  /** What the thread is about, in a few words; only the first answer's counts. */
  subject?: string;
  /** Nothing was found, so that something else may have been meant. */
  isNothing?: boolean;
  /** The thing or time that it chose among several, for a next question about "it". */
  one?: string;
  /** All that is known of the one payment that it told, for "when?" and "who paid?" */
  detail?: string;
  /** That payment has been made. */
  isPaid?: boolean;
  /** Of several that it told, the one that a next question picks, or else each of them. */
  pick?: (asked: Pick<Request, 'order' | 'place' | 'count'>) => Answer | undefined;
  /** What it told above all. */
  figure?: Figure;
  /** What that is made of, as far as it is known by name. */
  parts?: { name: string; amount: number; cell?: Cell }[];
  /** What that was added up from, which tells whether it can be held against that of another time. */
  records?: Records;
  /** What has to be known beside it. */
  note?: string;
}

/** A row of the history has room for as much. */
export const MAX_SUBJECT_LENGTH = 60;

export interface HouseholdNames {
  /** Accounts, shops, categories and whatever else has a name. */
  things: string[];
  members: string[];
}

/**
 * Writes an answer from the tools' results. `write` shows the text so far, for which it asks now and then; `signal` says
 * that the member stopped it.
 */
export type Answerer = (
  conversation: Conversation,
  helpers: {
    runTool: RunTool;
    write: (readSoFar: () => string) => void;
    signal: AbortSignal;
    today: string;
    listNames: () => Promise<HouseholdNames>;
  },
) => Promise<Answer>;

/** One read-only tool. Its arguments may come from a language model, so `run` checks them. */
export interface Tool {
  name: string;
  /** For the language model: what it tells, and when to call it. */
  description: string;
  /** A JSON Schema of the arguments, for the language model. */
  parameters: { type: 'object'; properties: Record<string, unknown>; required?: string[] };
  /** The step that the member sees while it runs. */
  describe: (args: Record<string, unknown>) => { title: string; detail?: string };
  /** What a language model reads of the data, where some of it would mislead. */
  tellModel?: (data: unknown, args: Record<string, unknown>) => unknown;
  /** A `Refusal` says in words what is wrong with the arguments. */
  run: (scope: Scope, args: Record<string, unknown>) => Promise<ToolResult>;
}

/** A question that the household's own figures answer. */
export interface PromptSuggestion {
  /** The whole question; the segments' texts together are the same words. */
  promptText: string;
  promptSegments: {
    text: string;
    entityType?: 'merchant' | 'category' | 'amount' | 'budget' | 'goal';
    icon?: string;
  }[];
  category?: string;
  subjectType?: string;
  subjectName?: string;
  /** Which kind of question it is, such as "merchantSpending". */
  templateName: string;
}

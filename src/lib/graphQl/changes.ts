import { ApolloLink, type OperationVariables } from '@apollo/client';
import { delay, uniq } from 'es-toolkit';
import { OperationTypeNode } from 'graphql';
import { delayWhen, from, tap } from 'rxjs';
import { createEmitter } from '@common/lib/createEmitter';
import type { Maybe } from '@common/lib/guards';
import { TOPICS, type Topic } from '@common/rules/topics';
import { isAnswerLost } from '@/lib/errors/errors';
import { onToldByOtherTab, tellOtherTabs } from '@/platform/otherTabs';
import { getMutationFields } from './writes';

export interface Change {
  topics: readonly Topic[];
  /** The mutation's field, such as "deleteMerchant", unless the change came about in another way. */
  mutation?: string;
  variables?: OperationVariables;
}

/** Changes that follow each other within this time are told together. */
const BURST_MS = 100;

const bursts = createEmitter<[readonly Change[]]>();
let toldCount = 0;
const burst: Change[] = [];
let burstEnd: ReturnType<typeof setTimeout> | undefined;

/** Screens use `useReloadOn`, which also knows whether they are in view. */
export const onChanges = bursts.subscribe;

/** How often a change was told. What was read at another count may be out of date. */
export const countChanges = () => toldCount;

function tell(changes: readonly Change[]) {
  toldCount++;
  bursts.emit(changes);
}

function announce(change: Change) {
  // A screen may open before the burst ends.
  toldCount++;
  burst.push(change);
  clearTimeout(burstEnd);
  burstEnd = setTimeout(() => {
    const changes = burst.splice(0);
    tell(changes);
    tellOtherTabs(changes.flatMap(({ topics }) => topics));
  }, BURST_MS);
}

// Two windows can stand side by side. A tab that is out of sight hears of it when it comes back.
onToldByOtherTab((messages) => tell([{ topics: uniq(messages.flat()) as Topic[] }]));

/** For when nobody can tell this device what others have changed. */
export const announceUnheard = () => tell([{ topics: TOPICS }]);

let heardUntil: number | undefined;

/**
 * The moment up to which this device knows of all changes, by the server's clock. The server tells what came later as soon
 * as the device listens, at first and after each break.
 */
export const getHeardUntil = () => heardUntil;

/** For whoever signs in next, whose screens are read anew. */
export function forgetHeard() {
  heardUntil = undefined;
}

/**
 * Takes in what the server tells of other devices or of its own jobs; null where it doesn't know any more. Each tab hears of
 * it by itself.
 */
export function hearOfOthers(topics: Maybe<readonly string[]>, toldAt: number) {
  heardUntil = toldAt;
  if (topics) tell([{ topics: topics as readonly Topic[] }]);
  else announceUnheard();
}

/** For what changes without a mutation: an upload that has arrived, or a job of the server that has ended. */
export const announceChanges = (...topics: Topic[]) => announce({ topics });

/** The longest that a write's answer waits for a reload. */
const LONGEST_HOLD_MS = 3000;

let reloads: Promise<unknown> = Promise.resolve();

/**
 * Runs a reload, whose failure is left to its queries. The server may have read it before a write that is made
 * meanwhile, and would undo that on screen, so the write's answer waits for it while the expected one still shows.
 */
export function runReload(reload: () => unknown) {
  const end = Promise.race([(async () => void (await reload()))(), delay(LONGEST_HOLD_MS)]);
  reloads = Promise.allSettled([reloads, end]);
}

/** The answers of a start come in any order, and the screens are as old as the oldest. */
function noteAnswer({ extensions }: ApolloLink.Result) {
  const readAt = extensions?.readAt as number | undefined;
  if (readAt !== undefined) heardUntil = Math.min(heardUntil ?? readAt, readAt);
}

/** Announces what each write has changed, as its answer says. One whose answer was lost may have changed anything. */
export const changesLink = new ApolloLink((operation, forward) => {
  if (operation.operationType !== OperationTypeNode.MUTATION) return forward(operation).pipe(tap(noteAnswer));

  const { query, variables } = operation;
  function announceWrite(topics = TOPICS as readonly Topic[]) {
    if (topics.length === 0) return;
    for (const mutation of getMutationFields(query)) announce({ topics, mutation, variables });
  }
  return forward(operation).pipe(
    delayWhen(() => from(reloads)),
    tap({
      next: ({ extensions }) => announceWrite(extensions?.changed as readonly Topic[] | undefined),
      error: (error) => isAnswerLost(error) && announceWrite(),
    }),
  );
});

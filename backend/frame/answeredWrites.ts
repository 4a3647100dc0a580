import type { ExecutionResult } from 'graphql';
import type { Generated } from 'kysely';
import type { Mutation, MutationWithdrawWritesArgs } from '../generated/resolvers.ts';
import { runPart, type Context, type Scope } from './context.ts';
import { DAY_MS, HOUR_MS, stampAfter } from './dates.ts';
import type { Feature } from './feature.ts';
import { defineJob } from './jobs.ts';
import { isReferredTo } from './references.ts';
import { Refusal } from './refusal.ts';
import type { RestRequest } from './rest.ts';
import { hashToken } from './secrets.ts';

type Delete = (context: Context, id: string) => Promise<unknown>;

declare module './feature.ts' {
  interface Feature {
    /**
     * How to delete what mutations have added: whoever corrects an entry whose answer was lost would otherwise have both.
     * Their answers in the app have its id.
     */
    takesBack?: { [Field in keyof Mutation]?: Delete };
  }
}

declare module './tables.ts' {
  interface Tables {
    /** What a member's mutations answered, by the key that the client sent with them. */
    answeredWrite: {
      householdId: Generated<string>;
      userId: string;
      keyHash: string;
      requestHash: string;
      answer: string;
      /** The ids in the request, or `MANY_IDS`: whoever names a record uses it, or changes it. */
      namedIds: Generated<string>;
      createdAt: string;
    };
  }
}

const SECRET_FIELD = /(secret|token|signature)s?$/i;
const URL_FIELD = /(url|uri|link|path)$/i;
const SECRET_PARAMETER = /[?&][^=&#]*(secret|token|signature)=/i;

/**
 * Whether an answer holds a secret: under its field's name, or in an address that the server made. Such an answer is not
 * written down. What people write is no secret of the server's, whatever stands in it.
 */
export function holdsSecret(value: unknown, field = ''): boolean {
  if (Array.isArray(value)) return value.some((each) => holdsSecret(each, field));
  if (value && typeof value === 'object') return Object.entries(value).some(([name, each]) => holdsSecret(each, name));
  if (typeof value !== 'string') return false;
  return SECRET_FIELD.test(field) || (URL_FIELD.test(field) && SECRET_PARAMETER.test(value));
}

/** The app then no longer asks for the first one's place. */
const otherChange = () =>
  new Refusal('This was already saved the first time, without your latest changes. Save again only if you want both.', {
    code: 'ALREADY_SAVED',
  });

/** Of a longer answer only the key is kept, and a repeat is told that it was done. */
const MAX_ANSWER_LENGTH = 100_000;
const NOT_KEPT = 'null';
/** In place of as many ids as would be longer. Any record may be among them. */
const MANY_IDS = 'many';
const SAME_CHANGE = 'This was already saved the first time.';

/** In place of the answer to a write that must not be done any more, should it still arrive. */
const WITHDRAWN = 'withdrawn';
const MAX_WITHDRAWN = 100;

/** Equal for equal requests, in whatever order their variables were written. */
function hashRequest(request: unknown) {
  const sortKeys = (_: string, value: unknown) =>
    value && typeof value === 'object' && !Array.isArray(value)
      ? Object.fromEntries(Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1)))
      : value;
  return hashToken(JSON.stringify(request, sortKeys));
}

const ID = /^\d{18}$/;

/** Nobody's password is written down for looking like an id. */
function findIds(value: unknown, field = ''): string[] {
  if (Array.isArray(value)) return value.flatMap((each) => findIds(each, field));
  if (value && typeof value === 'object') return Object.entries(value).flatMap(([name, each]) => findIds(each, name));
  return typeof value === 'string' && ID.test(value) && !/password/i.test(field) ? [value] : [];
}

const isRefusal = (payload: unknown) => [(payload as { errors?: unknown } | null)?.errors].flat().some(Boolean);

const findKnown = ({ db, userId, now }: Scope, key: string) =>
  db
    .selectFrom('answeredWrite')
    .selectAll()
    .where('userId', '=', userId)
    .where('keyHash', '=', hashToken(key))
    .where('createdAt', '>', stampAfter(now(), -DAY_MS))
    .executeTakeFirst();

async function keep({ db, userId, now }: Scope, key: string, request: unknown, answer: string) {
  const keyHash = hashToken(key);
  const ids = findIds(request).join(' ');
  const namedIds = ids.length > MAX_ANSWER_LENGTH ? MANY_IDS : ids;
  const values = { requestHash: hashRequest(request), answer, namedIds, createdAt: now().toISOString() };
  await db
    .insertInto('answeredWrite')
    .columns(['userId', 'keyHash', 'requestHash', 'answer', 'namedIds', 'createdAt'])
    // Nobody is left to repeat the write with which a member left.
    .expression((eb) =>
      eb
        .selectFrom('user')
        .select(['id', eb.val(keyHash).as('keyHash'), eb.val(values.requestHash).as('requestHash')])
        .select([eb.val(answer).as('answer'), eb.val(namedIds).as('namedIds')])
        .select(eb.val(values.createdAt).as('createdAt'))
        .where('id', '=', userId),
    )
    // One that has outlived its day can stand there, or what was taken back since.
    .onConflict((conflict) => conflict.columns(['userId', 'keyHash']).doUpdateSet(values))
    .execute();
}

/** Gives the keys of those writes that were done by now. The others never will be, however late they arrive. */
async function withdraw(scope: Scope, keys: readonly string[]) {
  const doneKeys: string[] = [];
  for (const key of keys.slice(0, MAX_WITHDRAWN)) {
    const known = await findKnown(scope, key);
    if (!known) await keep(scope, key, null, WITHDRAWN);
    else if (known.answer !== WITHDRAWN) doneKeys.push(key);
  }
  return doneKeys;
}

/** Deletes what a write has added, or refuses where that isn't possible, or would take what was made of it since. */
async function takeBack(context: Context, key: string) {
  const { answer = NOT_KEPT, createdAt = '' } = (await findKnown(context, key)) ?? {};
  const deletions = new Map(
    context.features.flatMap(({ takesBack }) => Object.entries<Delete | undefined>(takesBack ?? {})),
  );
  const payloads = Object.entries((JSON.parse(answer) ?? {}) as Record<string, object | null>);
  const added = payloads.flatMap(([field, payload]) => {
    const records = Object.values(payload ?? {}).flat() as ({ id?: string } | null)[];
    return records.flatMap((record) => (record?.id ? { id: record.id, remove: deletions.get(field) } : []));
  });
  if (added.length === 0) throw otherChange();

  for (const { id, remove } of added) {
    const change = context.db
      .selectFrom('answeredWrite')
      .select('keyHash')
      .where(({ eb, or, and }) =>
        or([eb('namedIds', 'like', `%${id}%`), and({ namedIds: MANY_IDS }).and('createdAt', '>=', createdAt)]),
      );
    // Imports, banks and rules use records, too.
    const isUsed = (await change.executeTakeFirst()) ?? (await isReferredTo(context, id));
    if (!remove || isUsed) throw otherChange();
    await remove(context, id).catch((error: unknown) => {
      throw error instanceof Refusal ? otherChange() : error;
    });
  }
  await keep(context, key, null, WITHDRAWN);
}

/** Undoes the part of a transaction that it ends. Its cause is the answer. */
class NothingDone extends Error {}

/**
 * Runs a write, or gives the answer that it got when this member sent it under the same key before. The answer is kept
 * in the write's own transaction, unless all that it tells is that nothing was done. After its own key, `keys`
 * has those of the entries whose place a correction takes, unless somebody has used them since.
 */
export async function answerOnce(
  context: Context,
  keys: string,
  request: unknown,
  run: () => Promise<ExecutionResult>,
): Promise<ExecutionResult> {
  const [key = '', ...replacedKeys] = keys.split(' ');
  const known = await findKnown(context, key);
  if (known) {
    if (known.answer === WITHDRAWN) throw new Refusal('This was changed before it could be saved.');
    if (known.requestHash !== hashRequest(request)) throw otherChange();
    if (known.answer === NOT_KEPT) throw new Refusal(SAME_CHANGE);
    // What it changed back then isn't known any more.
    return { data: JSON.parse(known.answer) as ExecutionResult['data'], extensions: { changed: undefined } };
  }

  const isNothingDone = ({ data }: ExecutionResult) => Object.values(data ?? {}).every(isRefusal);
  async function runAndKeep() {
    const result = await run();
    if (isNothingDone(result) || holdsSecret(result.data)) return result;
    const answer = JSON.stringify(result.data);
    await keep(context, key, request, answer.length > MAX_ANSWER_LENGTH ? NOT_KEPT : answer);
    return result;
  }
  const doneKeys = await withdraw(context, replacedKeys);
  if (doneKeys.length === 0) return runAndKeep();

  const replace = runPart(context, async (part) => {
    for (const doneKey of doneKeys) await takeBack(part, doneKey);
    const result = await runAndKeep();
    // Then the earlier ones stay as well.
    if (isNothingDone(result)) throw new NothingDone('Nothing was done', { cause: result });
    return result;
  });
  return replace.catch((error: unknown) => {
    if (error instanceof NothingDone) return error.cause as ExecutionResult;
    throw error;
  });
}

/** The same for a REST write whose request has a key. `content` is what makes two of them equal. */
export async function answerRequestOnce<Answer>(
  context: Context,
  { headers }: RestRequest,
  content: unknown,
  run: () => Promise<Answer>,
) {
  const key = headers.get('idempotency-key');
  if (!key) return run();
  const { data } = await answerOnce(context, key, content, async () => ({ data: { answer: await run() } }));
  return data?.answer as Answer;
}

const forgetOldAnswers = defineJob({
  name: 'answeredWrites.forget',
  everyMs: HOUR_MS,
  run: ({ transact }) =>
    transact(async ({ db, now }) => {
      await db.deleteFrom('answeredWrite').where('createdAt', '<=', stampAfter(now(), -DAY_MS)).execute();
    }),
});

/** Lets a client that lost an answer send its write again without doing it twice. */
export const answeredWrites: Feature = {
  name: 'answeredWrites',
  jobs: [forgetOldAnswers],
  resolvers: {
    Mutation: {
      /** Tells the app with what it has to compare the next change of a record. */
      withdrawWrites: async (_: unknown, { keys }: MutationWithdrawWritesArgs, scope: Context) => ({
        doneKeys: await withdraw(scope, keys),
      }),
    },
  },
  migrations: {
    answeredWrites: `
      create table answeredWrite (
        householdId text not null references household (id) on delete cascade,
        userId text not null references user (id) on delete cascade,
        keyHash text not null,
        requestHash text not null,
        answer text not null,
        createdAt text not null,
        primary key (userId, keyHash)
      );
      create index answeredWriteByAge on answeredWrite (householdId, createdAt);
    `,
    'what writes name': `alter table answeredWrite add column namedIds text not null default '';`,
  },
};

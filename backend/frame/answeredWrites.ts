import type { ExecutionResult } from 'graphql';
import type { Generated } from 'kysely';
import type { Scope } from './context.ts';
import { DAY_MS, HOUR_MS, stampAfter } from './dates.ts';
import type { Feature } from './feature.ts';
import { defineJob } from './jobs.ts';
import { Refusal } from './refusal.ts';
import type { RestRequest } from './rest.ts';
import { hashToken } from './secrets.ts';

declare module './tables.ts' {
  interface Tables {
    /** What a member's mutations answered, by the key that the client sent with them. */
    answeredWrite: {
      householdId: Generated<string>;
      userId: string;
      keyHash: string;
      requestHash: string;
      answer: string;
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

/** Whoever lost the answer to an entry, and has changed it since, comes with the same key. */
const OTHER_CHANGE =
  'This was already saved the first time, without your latest changes. Save again only if you want both.';

/** Of a longer answer only the key is kept, and a repeat is told that it was done. */
const MAX_ANSWER_LENGTH = 100_000;
const NOT_KEPT = 'null';
const SAME_CHANGE = 'This was already saved the first time.';

/** Equal for equal requests, in whatever order their variables were written. */
function hashRequest(request: unknown) {
  const sortKeys = (_: string, value: unknown) =>
    value && typeof value === 'object' && !Array.isArray(value)
      ? Object.fromEntries(Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1)))
      : value;
  return hashToken(JSON.stringify(request, sortKeys));
}

const isRefusal = (payload: unknown) => [(payload as { errors?: unknown } | null)?.errors].flat().some(Boolean);

/**
 * Runs a write, or gives the answer that it got when this member sent it under the same key before. The answer is kept
 * in the write's own transaction, unless all that it tells is that nothing was done.
 */
export async function answerOnce(
  { db, userId, now }: Scope,
  key: string,
  request: unknown,
  run: () => Promise<ExecutionResult>,
): Promise<ExecutionResult> {
  const [keyHash, requestHash] = [hashToken(key), hashRequest(request)];
  const known = await db
    .selectFrom('answeredWrite')
    .selectAll()
    .where('userId', '=', userId)
    .where('keyHash', '=', keyHash)
    .where('createdAt', '>', stampAfter(now(), -DAY_MS))
    .executeTakeFirst();
  if (known) {
    if (known.requestHash !== requestHash) throw new Refusal(OTHER_CHANGE);
    if (known.answer === NOT_KEPT) throw new Refusal(SAME_CHANGE);
    return { data: JSON.parse(known.answer) as ExecutionResult['data'] };
  }

  const result = await run();
  if (Object.values(result.data ?? {}).every(isRefusal) || holdsSecret(result.data)) return result;
  const whole = JSON.stringify(result.data);
  const answer = whole.length > MAX_ANSWER_LENGTH ? NOT_KEPT : whole;
  const values = { requestHash, answer, createdAt: now().toISOString() };
  await db
    .insertInto('answeredWrite')
    .columns(['userId', 'keyHash', 'requestHash', 'answer', 'createdAt'])
    // Nobody is left to repeat the write with which a member left.
    .expression((eb) =>
      eb
        .selectFrom('user')
        .select(['id', eb.val(keyHash).as('keyHash'), eb.val(requestHash).as('requestHash')])
        .select([eb.val(answer).as('answer'), eb.val(values.createdAt).as('createdAt')])
        .where('id', '=', userId),
    )
    // Only an answer that has outlived its day can stand there.
    .onConflict((conflict) => conflict.columns(['userId', 'keyHash']).doUpdateSet(values))
    .execute();
  return result;
}

/** The same for a REST write whose request has a key. `content` is what makes two of them equal. */
export async function answerRequestOnce<Answer>(
  scope: Scope,
  { headers }: RestRequest,
  content: unknown,
  run: () => Promise<Answer>,
) {
  const key = headers.get('idempotency-key');
  if (!key) return run();
  const { data } = await answerOnce(scope, key, content, async () => ({ data: { answer: await run() } }));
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
  },
};

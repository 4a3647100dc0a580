import { sql, type Generated } from 'kysely';
import type { Scope, Services, Transact, Visit } from './context.ts';
import { stampAfter } from './dates.ts';
import type { Feature } from './feature.ts';
import { newId } from './ids.ts';
import type { Db, HouseholdRecord } from './tables.ts';

declare module './tables.ts' {
  interface Tables {
    job: HouseholdRecord & {
      /** Whoever scheduled it; null stands for the household's owner. */
      userId: string | null;
      name: string;
      key: string | null;
      data: string;
      dueAt: string;
      starts: Generated<number>;
    };
  }
}

/** A household in one short transaction, as a request's resolvers know it but for the caller. */
export type JobScope = Scope & Visit;

export interface JobRun<Data> {
  data: Data;
  /** Reads and writes the household in one short transaction. Wait for what is slow outside it. */
  transact: Transact<JobScope>;
  /** Aborted when the job has run too long, or the server stops. Pass it on to what is slow. */
  signal: AbortSignal;
}

export interface Job<Data> {
  /** Stored with what is queued, so it stays as it is. Begins with the feature's name: "receipts.read". */
  name: string;
  /**
   * When it throws, it is tried again after a pause, but not after a `Refusal`. A restart of the server begins it
   * anew, so it must bear running twice.
   */
  run: (run: JobRun<Data>) => Promise<void>;
  /** Somebody looks on until it is done, so it starts at once, unless the household has several of it under way. */
  isWaitedFor?: boolean;
  /** The pause before each new try. After the last one it has failed for good, which is logged. */
  pausesMs?: number[];
  /** Tells the household that it has failed for good. */
  giveUp?: (scope: JobScope, data: Data, error: unknown) => Promise<void>;
  /** Runs it for every household at this interval, without anybody scheduling it. It has no data then. */
  everyMs?: number;
  /** Runs a regular job at each start of the server as well, which may have been off for long. */
  startsWithServer?: boolean;
}

interface ScheduleOptions {
  /** A time stamp by the household's clock. Absent means at once. */
  dueAt?: string;
  /** One job of a name and key waits at a time: the newer takes the place of the older. */
  key?: string;
}

/** Data is stored as JSON. */
export type Schedule = <Data>(job: Job<Data>, data: Data, options?: ScheduleOptions) => Promise<void>;

/**
 * Declares a job, which its feature lists under `jobs`:
 *
 *     export const readReceipt = defineJob<{ uploadId: string }>({
 *       name: 'receipts.read',
 *       async run({ data, transact, signal }) {
 *         const text = await recognise(data.uploadId, signal);
 *         await transact((scope) => saveReceipt(scope, data.uploadId, text));
 *       },
 *     });
 */
export const defineJob = <Data = null>(job: Job<Data>) => job;

export const JOB_SCHEDULED = 'jobScheduled';

export function createSchedule(db: Db, userId: string, now: () => Date, events: Services['events']): Schedule {
  return async ({ name }, data, { dueAt = now().toISOString(), key = null } = {}) => {
    const values = { id: newId(), userId, data: JSON.stringify(data), dueAt, starts: 0 };
    await db
      .insertInto('job')
      .values({ ...values, name, key })
      .onConflict((conflict) => conflict.columns(['householdId', 'name', 'key']).doUpdateSet(values))
      .execute();
    events.emit(JOB_SCHEDULED);
  };
}

/** Queues the jobs that run at an interval for each household that doesn't have them yet. */
export async function addRegularJobs(db: Db, features: Feature[], now: Date) {
  for (const { name, everyMs } of features.flatMap((feature) => feature.jobs ?? [])) {
    if (!everyMs) continue;
    await db
      .insertInto('job')
      .columns(['id', 'householdId', 'name', 'key', 'data', 'dueAt'])
      .expression((build) =>
        build
          .selectFrom('household')
          .select([
            sql<string>`${name} || ' ' || id`.as('id'),
            'householdId',
            sql.val(name).as('name'),
            sql.lit('regular').as('key'),
            sql.lit('null').as('data'),
            sql.lit(stampAfter(now, everyMs)).as('dueAt'),
          ])
          // Without a condition SQLite takes "on conflict" for a part of a join.
          .where('id', 'is not', null),
      )
      .onConflict((conflict) => conflict.doNothing())
      .execute();
  }
}

/** Makes the regular jobs due that run at each start. */
export async function startRegularJobs(db: Db, features: Feature[], now: Date) {
  const names = features.flatMap(({ jobs = [] }) => jobs.flatMap((job) => (job.startsWithServer ? job.name : [])));
  const dueAt = now.toISOString();
  await db
    .updateTable('job')
    .set({ dueAt })
    .where('name', 'in', names)
    .where('key', '=', 'regular')
    .where('dueAt', '>', dueAt)
    .execute();
}

/** The queue of jobs. */
export const jobQueue: Feature = {
  name: 'jobs',
  migrations: {
    jobs: `
      create table job (
        id text primary key,
        householdId text not null references household (id) on delete cascade,
        userId text references user (id) on delete set null,
        name text not null,
        key text,
        data text not null,
        dueAt text not null,
        starts integer not null default 0,
        unique (householdId, name, key)
      );
      create index jobByDueAt on job (dueAt);
      create index jobByUser on job (userId);
    `,
  },
};

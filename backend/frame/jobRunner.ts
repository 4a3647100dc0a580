import { outsideTransaction } from './connection.ts';
import type { Topic } from '../../common/rules/topics.ts';
import { createScope, runVisit, type Services, type Transact } from './context.ts';
import { MINUTE_MS, stampAfter } from './dates.ts';
import { tellOfChange } from './householdChanges.ts';
import { JOB_SCHEDULED, type Job, type JobScope } from './jobs.ts';
import { Refusal, TOOK_TOO_LONG } from './refusal.ts';
import type { Db } from './tables.ts';

const LOOK_EVERY_MS = 1000;
const MAX_RUNNING = 8;
/** So that one household's heap of work doesn't hold up another's. */
const MAX_RUNNING_OF_HOUSEHOLD = 3;
const MAX_RUN_MS = 10 * MINUTE_MS;
const DEFAULT_PAUSES_MS = [10_000, MINUTE_MS, 10 * MINUTE_MS];
/** A job that takes the process down with it never comes to fail, so its starts are limited as well. */
const MAX_STARTS = 10;
const MAX_ROWS_PER_LOOK = 100;

/** With the member on whose behalf they run. */
const selectJobs = (db: Db) =>
  db
    .selectFrom('job')
    .innerJoin('user', (join) =>
      join
        .onRef('user.householdId', '=', 'job.householdId')
        .on(({ or, and, eb, ref }) =>
          or([eb('user.id', '=', ref('job.userId')), and({ 'job.userId': null, 'user.householdRole': 'owner' })]),
        ),
    )
    .selectAll('job')
    .select(['user.id as memberId', 'user.timezone'])
    .orderBy('dueAt');

type DueJob = Awaited<ReturnType<ReturnType<typeof selectJobs>['execute']>>[number];

/** Rejects when the signal fires, even if the work pays no attention to it. */
function until<T>(signal: AbortSignal, work: Promise<T>) {
  const aborted = Promise.withResolvers<never>();
  signal.addEventListener('abort', () => aborted.reject(signal.reason), { once: true });
  return Promise.race([work, aborted.promise]);
}

/** Runs the queued jobs as they come due, those left over from before a restart included. */
export function startJobs(services: Services) {
  const { database, untilWritten, features, controls, settings, events } = services;
  const jobs = new Map(features.flatMap(({ jobs = [] }) => jobs.map((job) => [job.name, job as Job<unknown>])));
  const waitedFor = [...jobs.values()].filter(({ isWaitedFor }) => isWaitedFor).map(({ name }) => name);
  const running = new Map<string, { householdId: string; name: string; end: Promise<void> }>();
  const stopping = new AbortController();
  let looking = Promise.resolve();
  /** A look that has yet to begin, and so will see all that was scheduled by then. */
  let nextLook: Promise<void> | undefined;

  const nowOf = ({ householdId }: DueJob) => controls.now({ householdId });

  const postpone = ({ id }: DueJob, dueAt: string, starts: number) =>
    database.updateTable('job').set({ dueAt, starts }).where('id', '=', id).execute();

  /** Gives the pause before the next try, or nothing when there is none. */
  async function attempt(row: DueJob, job: Job<unknown>) {
    const { householdId, memberId, timezone, starts } = row;
    const data: unknown = JSON.parse(row.data);
    const member = { householdId, userId: memberId, timezone };
    const changed = new Set<Topic>();
    const transact: Transact<JobScope> = (work) =>
      runVisit(
        services,
        { baseUrl: services.publicUrl(), caller: member },
        (visit) => work({ ...visit, ...createScope(visit, member) }),
        { changed },
      );
    const signal = AbortSignal.any([stopping.signal, AbortSignal.timeout(MAX_RUN_MS)]);
    const transactInTime: Transact<JobScope> = async (work) => {
      signal.throwIfAborted();
      return transact(work);
    };
    try {
      signal.throwIfAborted();
      if (starts >= MAX_STARTS) throw new Refusal('The server never lived to see it end.');
      await until(signal, job.run({ data, transact: transactInTime, signal }));
    } catch (error) {
      if (stopping.signal.aborted) return 0;
      const { pausesMs = DEFAULT_PAUSES_MS } = job;
      const isFinal = error instanceof Refusal && error.options.status !== TOOK_TOO_LONG;
      if (!isFinal && starts < pausesMs.length) return pausesMs[starts];
      console.error(`The job ${job.name} has failed for good:`, error);
      await transact(async (scope) => job.giveUp?.(scope, data, error)).catch(console.error);
    } finally {
      tellOfChange(services, member, changed);
    }
    return undefined;
  }

  async function run(row: DueJob, job: Job<unknown>) {
    // The row may be older than the end of the job's last run.
    const { numUpdatedRows } = await database
      .updateTable('job')
      .set({ starts: row.starts + 1 })
      .where('id', '=', row.id)
      .where('dueAt', '=', row.dueAt)
      .where('starts', '=', row.starts)
      .executeTakeFirstOrThrow();
    if (numUpdatedRows === 0n) return;
    const startedAt = nowOf(row);
    const pauseMs = await attempt(row, job);
    if (pauseMs !== undefined) await postpone(row, stampAfter(nowOf(row), pauseMs), row.starts + 1);
    // A test may have moved the clock since it started.
    else if (job.everyMs) await postpone(row, stampAfter(startedAt, job.everyMs), 0);
    // One that has taken its place in the meantime has another id, and stays.
    else await database.deleteFrom('job').where('id', '=', row.id).execute();
  }

  /** The households that have to wait for an end before they get a new start, in all or of one job. */
  function listBusy(name?: string) {
    const counted = [...running.values()].filter((job) => name === undefined || job.name === name);
    const households = Map.groupBy(counted, ({ householdId }) => householdId);
    return [...households].flatMap(([id, { length }]) => (length >= MAX_RUNNING_OF_HOUSEHOLD ? id : []));
  }

  function startOne(row: DueJob) {
    const { householdId, id, name, key } = row;
    const job = jobs.get(name);
    const place = key === null ? id : JSON.stringify([householdId, name, key]);
    const isWaitedFor = waitedFor.includes(name);
    const hasRoom = isWaitedFor || running.size < MAX_RUNNING;
    if (running.has(place) || !hasRoom || listBusy(isWaitedFor ? name : undefined).includes(householdId)) return;
    if (!job || row.dueAt > nowOf(row).toISOString()) return;
    const end = run(row, job)
      .catch((error: unknown) => console.error(`The job ${name} could not be run:`, error))
      .finally(() => {
        running.delete(place);
        void look();
      });
    running.set(place, { householdId, name, end });
  }

  async function startDue() {
    nextLook = undefined;
    if (stopping.signal.aborted) return;
    // Whoever scheduled one may still have to commit it.
    await untilWritten();
    const rows = await selectJobs(database)
      .where('job.name', 'in', [...jobs.keys()])
      // A write in steps may still be undone, and its jobs with it.
      .where('job.householdId', 'not in', (query) => query.selectFrom('writeStep').select('write'))
      .where(({ or, and, eb }) =>
        or([
          eb('job.householdId', 'not in', listBusy()),
          ...waitedFor.map((name) => and([eb('job.name', '=', name), eb('job.householdId', 'not in', listBusy(name))])),
        ]),
      )
      // Tests may have moved a household's clock, so that any of its jobs may be due.
      .$if(!settings.testControls, (query) =>
        query.where('dueAt', '<=', new Date().toISOString()).limit(MAX_ROWS_PER_LOOK),
      )
      .execute();
    rows.forEach(startOne);
  }

  const look = () =>
    outsideTransaction(() => {
      nextLook ??= looking
        .then(startDue)
        .catch((error: unknown) => console.error('The jobs could not be read:', error));
      looking = nextLook;
      return looking;
    });

  const endOfRunning = () => Promise.all([...running.values()].map(({ end }) => end));

  const onScheduled = () => void look();
  events.on(JOB_SCHEDULED, onScheduled);
  const timer = setInterval(onScheduled, LOOK_EVERY_MS).unref();

  return {
    /** Resolves when no job runs or is due, those included that others have scheduled. */
    async finishDue() {
      let seen: Promise<void>;
      do {
        seen = look();
        await seen;
        await endOfRunning();
        // An end asks for another look, also one that came too late for this look to see what it has made room for.
      } while (looking !== seen);
    },
    async stop() {
      clearInterval(timer);
      events.off(JOB_SCHEDULED, onScheduled);
      stopping.abort();
      await looking;
      await endOfRunning();
    },
  };
}

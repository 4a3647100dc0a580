import type { EventEmitter } from 'node:events';
import type { Settings } from '../settings.ts';
import type { Topic } from '../../common/rules/topics.ts';
import { noteChanges, type TopicsOfTables } from './changedTopics.ts';
import type { Controls } from './controls.ts';
import { toDay } from './dates.ts';
import { inPart, type InTransaction } from './connection.ts';
import type { Feature } from './feature.ts';
import { tellOfChange, type RecentChanges } from './householdChanges.ts';
import { bindToHousehold } from './householdBinding.ts';
import { createSchedule, type Schedule } from './jobs.ts';
import type { Mail, Mailbox } from './mailbox.ts';
import type { SecretBox } from './secretBox.ts';
import type { Db } from './tables.ts';

/** The signed-in member on whose behalf a request runs. */
export interface Caller {
  userId: string;
  householdId: string;
  sessionId: string;
  token: string;
  timezone: string | null;
  isDemo: boolean;
  isBlocked: boolean;
  /** Asks to act as a member who doesn't let them in, or no longer does. It must not be done in their own household. */
  isShutOut: boolean;
}

export interface Credentials {
  token?: string;
  actAsUserId?: string;
  deviceId?: string;
}

/** What lives as long as the server. */
export interface Services {
  settings: Settings;
  features: Feature[];
  /** Each query stands for itself. Fails inside a request, whose transaction may hold the only connection that writes. */
  database: Db;
  inTransaction: InTransaction;
  /** Whether a write of this household is done in steps at the moment, so that its queries see what was before. */
  isChanging: (householdId: string) => boolean;
  /** Resolves when whoever is writing by now has committed that, or a step of it. */
  untilWritten: () => Promise<void>;
  householdTables: ReadonlySet<string>;
  topicsOf: TopicsOfTables;
  secretBox: SecretBox;
  mailbox: Mailbox;
  /** Asked for by routes that are for this machine only, where others can reach the server. The start prints it. */
  machineKey?: string;
  controls: Controls;
  events: EventEmitter;
  recentChanges: RecentChanges;
  /** The address that links in mails begin with. */
  publicUrl: () => string;
  authenticate: (credentials: Credentials) => Promise<Caller | undefined>;
}

/** One household as one of its members sees it: all that domain logic needs. */
export interface Scope {
  /** Every feature, so that one can tell the others what it does. */
  features: readonly Feature[];
  /** Reads and writes this household's rows only, whatever the query says. */
  db: Db;
  householdId: string;
  userId: string;
  now: () => Date;
  /** The member's calendar day, as yyyy-MM-dd. */
  today: () => string;
  /** The same of a stored time stamp. Its first ten letters are the day in UTC, which may be another one. */
  dayOf: (stamp: string) => string;
  /** Queues a job of this household, to run once the transaction is committed or when it is due. */
  schedule: Schedule;
}

/** One request inside its transaction, whoever sent it. */
export interface Visit {
  services: Services;
  /** Sees every household. For identity and little else. */
  unscopedDb: Db;
  deviceId?: string;
  /** The address under which the caller reached the server. */
  baseUrl: string;
  now: () => Date;
  /** Runs the effect once the request's writes are on disk, and never if they are undone. */
  afterCommit: (effect: () => void) => void;
  sendMail: (mail: Mail) => void;
}

/** The context of resolvers and of routes for members. */
export type Context = Scope & Visit & { caller: Caller };

/** What is known of a request before its transaction begins. */
export interface Arrival {
  baseUrl: string;
  deviceId?: string;
  caller?: Caller;
  /** The address that the request came from. */
  peer?: string;
}

/** Whose work a transaction does: a request's, or a job's, which no signed-in caller waits for. */
type Origin = Omit<Arrival, 'caller'> & { caller?: Pick<Caller, 'householdId'> & Partial<Pick<Caller, 'sessionId'>> };

/** Runs work as one short transaction: on disk when this resolves, undone when it rejects. */
export type Transact<Given> = <T>(work: (given: Given) => T | Promise<T>) => Promise<T>;

export function createScope(
  { services, unscopedDb, now }: Pick<Visit, 'services' | 'unscopedDb' | 'now'>,
  { householdId, userId, timezone }: Pick<Caller, 'householdId' | 'userId' | 'timezone'>,
): Scope {
  const db = bindToHousehold(unscopedDb, services.householdTables, householdId);
  return {
    features: services.features,
    db,
    householdId,
    userId,
    now,
    today: () => toDay(now(), timezone),
    dayOf: (stamp) => toDay(new Date(stamp), timezone),
    schedule: createSchedule(db, userId, now, services.events),
  };
}

export function createContext(visit: Visit, caller: Caller): Context {
  return { ...visit, ...createScope(visit, caller), caller };
}

const createSendMail =
  ({ mailbox }: Services, afterCommit: Visit['afterCommit']): Visit['sendMail'] =>
  (mail) =>
    afterCommit(() => mailbox.deliver(mail));

export function createVisit(
  services: Services,
  { baseUrl, deviceId, caller }: Origin,
  unscopedDb: Db,
  afterCommit: Visit['afterCommit'],
): Visit {
  return {
    services,
    unscopedDb,
    deviceId,
    baseUrl,
    now: () => services.controls.now({ householdId: caller?.householdId, deviceId }),
    afterCommit,
    sendMail: createSendMail(services, afterCommit),
  };
}

interface VisitOptions {
  isReading?: boolean;
  maxMs?: number;
  /** Gets what the work has changed, for whoever tells of it later. Without it, the other devices hear of that at once. */
  changed?: Set<Topic>;
}

/**
 * Runs a request's work as one transaction: on disk when this resolves, undone when it rejects. Work that is only expected
 * to read may run twice.
 */
export async function runVisit<T>(
  services: Services,
  origin: Origin,
  work: (visit: Visit) => T | Promise<T>,
  { changed, ...options }: VisitOptions = {},
) {
  let effects: (() => void)[] = [];
  const topics = changed ?? new Set<Topic>();
  const result = await services.inTransaction(
    (db) => {
      const own: typeof effects = [];
      effects = own;
      const noted = noteChanges(db, services.topicsOf, topics);
      return work(createVisit(services, origin, noted, (effect) => own.push(effect)));
    },
    { ...options, householdId: origin.caller?.householdId, peer: origin.peer },
  );
  for (const effect of effects) {
    // The writes are kept by now, so whatever goes wrong here must not be told as their failure.
    try {
      effect();
    } catch (error) {
      console.error('What should have followed a write failed:', error);
    }
  }
  if (!changed && origin.caller) tellOfChange(services, origin.caller, topics);
  return result;
}

/** Runs a part of a request that can fail by itself: its writes are undone then, and its effects never come about. */
export async function runPart<Given extends Visit, T>(visit: Given, work: (part: Given) => T | Promise<T>) {
  const effects: (() => void)[] = [];
  const afterCommit: Visit['afterCommit'] = (effect) => void effects.push(effect);
  const sendMail = createSendMail(visit.services, afterCommit);
  const result = await inPart(() => work({ ...visit, afterCommit, sendMail }));
  effects.forEach(visit.afterCommit);
  return result;
}

import type { EventEmitter } from 'node:events';
import type { Settings } from '../settings.ts';
import type { Controls } from './controls.ts';
import { toDay } from './dates.ts';
import type { Feature } from './feature.ts';
import { bindToHousehold } from './householdBinding.ts';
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
  /** For use outside a request only: there is one connection, and a request's transaction holds it. */
  database: Db;
  householdTables: ReadonlySet<string>;
  secretBox: SecretBox;
  mailbox: Mailbox;
  controls: Controls;
  events: EventEmitter;
  /** The address that links in mails begin with. */
  publicUrl: () => string;
  authenticate: (credentials: Credentials) => Promise<Caller | undefined>;
}

/** One household as one of its members sees it: all that domain logic needs. */
export interface Scope {
  /** Reads and writes this household's rows only, whatever the query says. */
  db: Db;
  householdId: string;
  userId: string;
  now: () => Date;
  /** The member's calendar day, as yyyy-MM-dd. */
  today: () => string;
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
}

export function createScope(
  { services, unscopedDb, now }: Pick<Visit, 'services' | 'unscopedDb' | 'now'>,
  { householdId, userId, timezone }: Pick<Caller, 'householdId' | 'userId' | 'timezone'>,
): Scope {
  return {
    db: bindToHousehold(unscopedDb, services.householdTables, householdId),
    householdId,
    userId,
    now,
    today: () => toDay(now(), timezone),
  };
}

export function createContext(visit: Visit, caller: Caller): Context {
  return { ...visit, ...createScope(visit, caller), caller };
}

export function createVisit(
  services: Services,
  { baseUrl, deviceId, caller }: Arrival,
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
    sendMail: (mail) => afterCommit(() => services.mailbox.deliver(mail)),
  };
}

/** Runs a request's work as one transaction: on disk when this resolves, undone when it rejects. */
export async function runVisit<T>(services: Services, arrival: Arrival, work: (visit: Visit) => Promise<T>) {
  const effects: (() => void)[] = [];
  const result = await services.database
    .transaction()
    .execute((db) => work(createVisit(services, arrival, db, (effect) => effects.push(effect))));
  for (const effect of effects) effect();
  return result;
}

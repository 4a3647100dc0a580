import { setImmediate as untilNextTurn, setTimeout as sleep } from 'node:timers/promises';
import { minBy } from 'es-toolkit';

const TURN_MS = 5;
/** What a plain request takes in all. */
export const LIGHT_MS = 50;
/** Nobody is passed for longer by those who come later, however much it has used. */
const MAX_PASSED_MS = 250;

/** The statements of one transaction, in their order. */
export interface Lane {
  usedMs: number;
  lastUsedAt: number;
  waitingSince: number;
  waiting: (() => void)[];
}

export const createLane = (): Lane => ({ usedMs: 0, lastUsedAt: 0, waitingSince: 0, waiting: [] });

const waitingLanes = new Set<Lane>();
let isServing = false;
/** The one whose turn it is, where several want to go on. */
let served: Lane | undefined;
let turnEndsAt = 0;

/** The last piece of a heavy lane that overran its turn, and when a light lane last worked. */
let long = { endedAt: 0, tookMs: 0 };
let lightWorkedAt = 0;

const isOver = () => performance.now() >= turnEndsAt;

const isLight = ({ usedMs }: Lane) => usedMs <= LIGHT_MS;

/**
 * A plain request goes through several steps, and between them through the network. It would wait for a long piece at each
 * of them, so after one such piece the heavy lanes pause for as long as it took.
 */
function listReady() {
  const lanes = [...waitingLanes];
  const areHeavyPausing = performance.now() < long.endedAt + long.tookMs;
  if (!areHeavyPausing) return lanes;
  const light = lanes.filter(isLight);
  return light.length > 0 || lightWorkedAt > long.endedAt ? light : lanes;
}

/** What a lane has used counts as if it had come later. So light ones go first, and yet nobody is passed for long. */
const placeOf = ({ waitingSince, usedMs }: Lane) => waitingSince + Math.min(usedMs, MAX_PASSED_MS);

/** Lets everything else have its time as well, requests that arrive and timers included. Then the first in line goes on. */
async function serve() {
  isServing = true;
  while (waitingLanes.size > 0) {
    await untilNextTurn();
    served = minBy(listReady(), placeOf);
    if (served) {
      turnEndsAt = performance.now() + TURN_MS;
      letNextGo(served);
    } else if (waitingLanes.size > 0) {
      await sleep(1);
    }
  }
  isServing = false;
}

function letNextGo(lane: Lane) {
  const next = lane.waiting.shift();
  lane.waitingSince = performance.now();
  if (lane.waiting.length === 0) waitingLanes.delete(lane);
  next?.();
}

/**
 * Does a piece of work that keeps the thread to itself, as SQLite does, when it is its lane's turn. Thousands of them can
 * follow each other without the event loop ever turning, so every few milliseconds all wait for it.
 */
export async function inTurn<T>(lane: Lane, work: () => T): Promise<T> {
  const isNext = lane.waiting.length === 0 && (waitingLanes.size === 0 || lane === served);
  if (!isNext || isOver()) {
    await new Promise<void>((resolve) => {
      if (lane.waiting.push(resolve) === 1) lane.waitingSince = performance.now();
      waitingLanes.add(lane);
      if (!isServing) void serve();
    });
  }
  const start = performance.now();
  const wasLight = isLight(lane);
  try {
    return work();
  } finally {
    lane.lastUsedAt = performance.now();
    const tookMs = lane.lastUsedAt - start;
    lane.usedMs += tookMs;
    // The heavy ones would pause for ever if a flood of new ones, each with a long piece, made them begin anew.
    if (tookMs > TURN_MS && !wasLight) long = { endedAt: lane.lastUsedAt, tookMs };
    else if (isLight(lane)) lightWorkedAt = lane.lastUsedAt;
    if (lane.waiting.length > 0 && lane === served && !isOver()) letNextGo(lane);
  }
}

/** Does long work that can stop after each step, as many steps in a turn as there is time for. */
export async function inSteps<Result>(work: Generator<unknown, Result>): Promise<Result> {
  const lane = createLane();
  const go = () => {
    const endsAt = performance.now() + TURN_MS;
    let step = work.next();
    while (!step.done && performance.now() < endsAt) step = work.next();
    return step;
  };
  for (;;) {
    const { done, value } = await inTurn(lane, go);
    if (done) return value;
  }
}

const lanesOfOwners = new Map<string, Lane>();

/** The same for pieces that an owner may want done at once: however many they are, all of them have one lane. */
export async function inTurnOf<T>(owner: string, work: () => T | Promise<T>): Promise<T> {
  const lane = lanesOfOwners.get(owner) ?? createLane();
  lanesOfOwners.set(owner, lane);
  return inTurn(lane, () => {
    if (lane.waiting.length === 0) lanesOfOwners.delete(owner);
    return work();
  });
}

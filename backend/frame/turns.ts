import { setImmediate as untilNextTurn } from 'node:timers/promises';
import { minBy } from 'es-toolkit';

const TURN_MS = 5;

/** The statements of one transaction, in their order. */
export interface Lane {
  usedMs: number;
  lastUsedAt: number;
  waiting: (() => void)[];
}

export const createLane = (): Lane => ({ usedMs: 0, lastUsedAt: 0, waiting: [] });

const waitingLanes = new Set<Lane>();
let isServing = false;
/** The one whose turn it is, where several want to go on. */
let served: Lane | undefined;
let turnEndsAt = 0;

const isOver = () => performance.now() >= turnEndsAt;

/** Lets everything else have its time as well, requests that arrive and timers included. Then the lightest lane goes on. */
async function serve() {
  isServing = true;
  while (waitingLanes.size > 0) {
    await untilNextTurn();
    served = minBy([...waitingLanes], ({ usedMs }) => usedMs);
    // The last to wait may have gone on in the turn before.
    if (!served) break;
    turnEndsAt = performance.now() + TURN_MS;
    letNextGo(served);
  }
  isServing = false;
}

function letNextGo(lane: Lane) {
  const next = lane.waiting.shift();
  if (lane.waiting.length === 0) waitingLanes.delete(lane);
  next?.();
}

/**
 * Does a piece of work that keeps the thread to itself, as SQLite does, when it is its lane's turn. Thousands of them can
 * follow each other without the event loop ever turning, so every few milliseconds all wait for it.
 */
export async function inTurn<T>(lane: Lane, work: () => T): Promise<T> {
  const isNext = lane.waiting.length === 0 && (waitingLanes.size === 0 || lane.usedMs <= (served?.usedMs ?? 0));
  if (!isNext || isOver()) {
    await new Promise<void>((resolve) => {
      lane.waiting.push(resolve);
      waitingLanes.add(lane);
      if (!isServing) void serve();
    });
  }
  const start = performance.now();
  try {
    return work();
  } finally {
    lane.lastUsedAt = performance.now();
    lane.usedMs += lane.lastUsedAt - start;
    if (lane.waiting.length > 0 && lane === served && !isOver()) letNextGo(lane);
  }
}

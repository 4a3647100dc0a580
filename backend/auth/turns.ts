import { tooManyTries } from './attempts.ts';

/** Hashing takes one of Node's four worker threads at a time; compressing and reading files need some too. */
const MAX_AT_ONCE = 2;
const MAX_WAITING_OF_PEER = 50;

/** Who waits, by peer. The first peer is the next to have a turn, and then goes to the end. */
const queues = new Map<string, (() => void)[]>();
let busy = 0;

function enter(peer: string) {
  if (busy < MAX_AT_ONCE) {
    busy += 1;
    return undefined;
  }
  const queue = queues.get(peer) ?? [];
  if (queue.length >= MAX_WAITING_OF_PEER) throw tooManyTries();
  queues.set(peer, queue);
  return new Promise<void>((resolve) => queue.push(resolve));
}

function leave() {
  const [next] = queues;
  if (!next) {
    busy -= 1;
    return;
  }
  const [peer, queue] = next;
  const start = queue.shift();
  queues.delete(peer);
  if (queue.length > 0) queues.set(peer, queue);
  start?.();
}

/**
 * Hashes a password when it is its turn. Peers take turns, so that a flood from one delays nobody else much.
 * Behind a proxy all strangers are one peer, and so a member whom the server knows counts as a peer of their own.
 */
export async function inTurn<T>(peer: string, work: () => Promise<T>) {
  await enter(peer);
  try {
    return await work();
  } finally {
    leave();
  }
}

import { isEqual, memoize, noop } from 'es-toolkit';

import { storage } from '@/platform/storage';

import { fetchTreatments, onNewAttributes, openTreatmentStream, readTreatments, type Treatments } from './flagService';
import { type FlagSnapshot, INITIAL_SNAPSHOT } from './SplitContext';

const READY_TIMEOUT_MS = 10_000;
const FIRST_RETRY_MS = 2_000;
const REFRESH_INTERVAL_MS = 30_000;

/**
 * Keeps a key's treatments coming: live while the socket stands, by asking again while it doesn't.
 * Gives the function that ends it.
 */
function followTreatments(key: string, onTreatments: (treatments: Treatments) => void) {
  let isStopped = false;
  let socket: WebSocket | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let retryMs = FIRST_RETRY_MS;

  function retry() {
    if (isStopped) return;
    timer = setTimeout(connect, retryMs);
    retryMs = Math.min(retryMs * 2, REFRESH_INTERVAL_MS);
  }

  async function fetchThenListen() {
    const treatments = await fetchTreatments(key);
    if (isStopped) return;
    if (!treatments) return retry();
    onTreatments(treatments);

    const stream = await openTreatmentStream(key);
    // Browsers log an error for a socket that is closed before it has opened.
    stream.onopen = () => {
      if (isStopped) stream.close();
      else socket = stream;
    };
    stream.onmessage = ({ data }) => {
      const next = readTreatments(data);
      if (!next || isStopped) return;
      retryMs = FIRST_RETRY_MS;
      onTreatments(next);
    };
    stream.onclose = retry;
  }

  function connect() {
    fetchThenListen().catch(retry);
  }

  connect();
  return () => {
    isStopped = true;
    clearTimeout(timer);
    socket?.close();
  };
}

export function createFlagClient(key: string) {
  const storageKey = `quorvanFlags:${key}`;
  const listeners = new Set<() => void>();
  let snapshot = INITIAL_SNAPSHOT;
  let stop = noop;

  function update(next: FlagSnapshot) {
    if (isEqual(next, snapshot)) return;
    snapshot = next;
    listeners.forEach((listener) => listener());
  }

  /**
   * The last launch's answer stands in until this one's comes, so features don't pop in late. Mostly both are the same, and
   * then nothing is drawn again.
   */
  async function restore() {
    const treatments = readTreatments(await storage.getItem(storageKey));
    if (treatments && snapshot.status !== 'ready') update({ status: 'ready', treatments });
  }

  function start() {
    restore().catch(noop);
    const timeout = setTimeout(() => {
      if (snapshot.status === 'initializing') update({ status: 'timedOut', treatments: {} });
    }, READY_TIMEOUT_MS);
    const follow = () =>
      followTreatments(key, (treatments) => {
        update({ status: 'ready', treatments });
        storage.setItem(storageKey, JSON.stringify({ flags: treatments })).catch(noop);
      });
    let stopFollowing = follow();
    const stopWatching = onNewAttributes(() => {
      stopFollowing();
      stopFollowing = follow();
    });
    stop = () => {
      clearTimeout(timeout);
      stopWatching();
      stopFollowing();
    };
  }

  return {
    getSnapshot: () => snapshot,
    /** All listeners share one connection, which lasts until the last of them has left. */
    subscribe(listener: () => void) {
      listeners.add(listener);
      if (listeners.size === 1) start();
      return () => {
        listeners.delete(listener);
        if (listeners.size === 0) stop();
      };
    },
  };
}

/** The one client of a key. It remembers its treatments for as long as the app runs. */
export const getFlagClient = memoize(createFlagClient);

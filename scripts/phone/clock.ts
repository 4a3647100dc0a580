interface Timer {
  at: number;
  run: () => void;
  every?: number;
}

export type Clock = ReturnType<typeof createClock>;

/** The app's time. It passes only when it is told to, so how busy the machine is changes nothing. */
export function createClock() {
  const timers = new Map<number, Timer>();
  let now = 0;
  let lastId = 0;

  return {
    now: () => now,
    add(run: () => void, delay = 0, every?: number): number {
      lastId += 1;
      timers.set(lastId, { at: now + Math.max(1, delay), run, every });
      return lastId;
    },
    drop: (id: number) => void timers.delete(id),

    /** Runs the next timer that is due by then, and tells whether there was one. */
    runNext(limit: number): boolean {
      let next: [number, Timer] | undefined;
      for (const entry of timers) if (entry[1].at < (next?.[1].at ?? Infinity)) next = entry;
      if (!next || next[1].at > limit) return false;

      const [id, timer] = next;
      now = timer.at;
      if (timer.every) timer.at += timer.every;
      else timers.delete(id);
      timer.run();
      return true;
    },
  };
}

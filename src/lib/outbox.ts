const MAX_KEPT = 200;

type OutboxOptions = {
  /** Where entries are posted as a JSON list. Without an address they never leave the device. */
  getUrl: () => string | undefined;
  /** The `Authorization` header that carries the collector's key, if it has one. */
  getAuthorization?: () => string | undefined;
  /** How long an entry waits for others to travel with. */
  delayMs: number;
};

/** Keeps the latest telemetry in memory, and sends it on when a collector is configured. */
export function createOutbox<Entry>({ getUrl, getAuthorization, delayMs }: OutboxOptions) {
  let recent: Entry[] = [];
  let unsent: Entry[] = [];
  let timer: ReturnType<typeof setTimeout> | undefined;

  async function send(url: string) {
    const batch = unsent;
    unsent = [];
    timer = undefined;
    try {
      const authorization = getAuthorization?.();
      const headers = { 'Content-Type': 'application/json', ...(authorization && { Authorization: authorization }) };
      await fetch(url, { method: 'POST', headers, body: JSON.stringify(batch) });
    } catch {
      // They travel with the next entry; telemetry never troubles the user.
      unsent = [...batch, ...unsent].slice(-MAX_KEPT);
    }
  }

  return {
    add(entry: Entry) {
      recent = [...recent.slice(1 - MAX_KEPT), entry];
      const url = getUrl();
      if (!url) return;
      unsent.push(entry);
      timer ??= setTimeout(() => void send(url), delayMs);
    },
    /** Oldest first. */
    getRecent: (): readonly Entry[] => recent,
    clear() {
      recent = [];
    },
  };
}

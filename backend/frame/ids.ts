const IDS_PER_MILLISECOND = 100_000n;

let last = 0n;

/** A new id of 18 digits. Later ids sort after earlier ones, which makes them a stable tie-break. Not a secret. */
export function newId() {
  const fromClock = BigInt(Date.now()) * IDS_PER_MILLISECOND;
  last = fromClock > last ? fromClock : last + 1n;
  return String(last);
}

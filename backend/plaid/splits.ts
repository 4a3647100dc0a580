import { clamp } from 'es-toolkit';

/** The price on each day on which it was told, the earliest first. */
export type Prices = readonly (readonly [day: number, cents: number])[];

interface Shares {
  before: number;
  after: number;
}

/** The smallest split that is recognised, by how many shares it makes of one: 3:2 makes 1.5. */
const SMALLEST_SPLIT = 1.45;
/** The part by which a price may also move on the day of a split. */
const PRICE_MOVES = 0.15;
/** How many days after the new price an institution may tell the new number of shares. */
const SHARES_LATE_DAYS = 7;

/**
 * By how much a split has multiplied the shares. A reverse split makes one of several, and pays out what is left over: of 45 shares,
 * 4 remain after 1:10. Then the price says which of the whole numbers it was.
 */
function findFactor({ before, after }: Shares, priceStep: number) {
  if (after >= before) return after / before;
  const [fewest, most] = [Math.floor(before / (after + 1)) + 1, Math.floor(before / after)];
  return 1 / clamp(Math.round(1 / priceStep), Math.min(fewest, most), most);
}

/**
 * Divides the prices from before a stock split by it, so that they compare with those since. A split shows in both: there are twice
 * as many shares, and the price has halved. Without one, gives the prices as they are.
 */
export function adjustToSplit(earlier: Prices, latest: Prices[number], shares: Shares): Prices {
  const all = [...earlier, latest];
  const stepAfter = (index: number) => all[index]![1] / all[index + 1]![1];
  const isRecent = (index: number) => all[index + 1]![0] > latest[0] - SHARES_LATE_DAYS;
  const isSplit = (step: number, factor: number) => Math.abs(step / factor - 1) <= PRICE_MOVES;
  const last = earlier.findLastIndex((_, index) => {
    const factor = findFactor(shares, stepAfter(index));
    return isRecent(index) && Math.max(factor, 1 / factor) >= SMALLEST_SPLIT && isSplit(stepAfter(index), factor);
  });
  if (last < 0) return earlier;
  const factor = findFactor(shares, stepAfter(last));
  // Where another institution told of the split first, and this one then of the old price once more, the rest is divided already.
  const first =
    1 + earlier.findLastIndex((_, index) => index < last && isRecent(index) && isSplit(1 / stepAfter(index), factor));
  return earlier.map(([day, cents], index) => [day, index < first || index > last ? cents : cents / factor]);
}

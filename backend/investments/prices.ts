import { toDayNumber } from '../accounts/days.ts';
import type { Security } from './securities.ts';

const BASE_DAY = toDayNumber('2026-01-01');
const MARKET_SEED = 11;
const WAVE_LENGTHS_IN_DAYS = [1, 3, 9, 27, 81, 243];
const DAILY_SWING = 0.0045;

/** From -1 to 1, and always the same for one seed and position. */
function noise(seed: number, position: number) {
  let mixed = Math.imul(seed ^ Math.imul(position, 0x9e3779b1), 0x85ebca6b);
  mixed = Math.imul(mixed ^ (mixed >>> 13), 0xc2b2ae35);
  return (mixed ^ (mixed >>> 16)) / 2 ** 31;
}

/** Looks like a random walk, but any day can be read without walking up to it: longer waves swing further. */
function wander(seed: number, day: number) {
  let total = 0;
  for (const length of WAVE_LENGTHS_IN_DAYS) {
    const position = Math.floor(day / length);
    const progress = day / length - position;
    const waveSeed = seed + length * 7919;
    total +=
      Math.sqrt(length) * (noise(waveSeed, position) * (1 - progress) + noise(waveSeed, position + 1) * progress);
  }
  return total * DAILY_SWING;
}

/**
 * A real one costs what was last told by then, in cents and parts of them. Every other closing price is made up, and the same
 * for every household and at every start. This market never shuts.
 */
export function priceCentsOn({ basePrice, temper, seed, prices }: Security, day: number) {
  if (prices) return (prices.findLast(([toldOn]) => toldOn <= day) ?? prices[0])?.[1] ?? 0;
  const trend = (temper.growth * (day - BASE_DAY)) / 365;
  const swings = temper.beta * wander(MARKET_SEED, day) + temper.swing * wander(seed, day);
  return Math.max(1, Math.round(basePrice * 100 * Math.exp(trend + swings)));
}

/** In percent units with two decimals; nothing can't grow. */
export const percentChange = (before: number, after: number) =>
  before === 0 ? 0 : Math.round(((after - before) / before) * 10_000) / 100 + 0;

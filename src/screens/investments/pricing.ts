import type { Maybe } from '@common/lib/guards';

const SMALLEST_VALUE = 0.000001;

interface PricedHolding {
  closingPrice?: Maybe<number>;
  closingPriceUpdatedAt?: Maybe<string>;
}

interface PricedSecurity {
  currentPrice?: Maybe<number>;
  currentPriceUpdatedAt?: Maybe<string>;
  closingPrice?: Maybe<number>;
}

/** The freshest price that is known of a holding. */
export const getHoldingPricingInfo = (holding: Maybe<PricedHolding>, security: Maybe<PricedSecurity>) => ({
  price: security?.currentPrice ?? holding?.closingPrice ?? security?.closingPrice,
  priceUpdatedAt: security?.currentPriceUpdatedAt ?? holding?.closingPriceUpdatedAt ?? '',
});

/** Without a quantity, the value of one share. */
export function getHoldingValue(quantity: Maybe<number>, price: Maybe<number>) {
  const value = (quantity ?? 1) * (price ?? 0);
  return value < SMALLEST_VALUE ? 0 : value;
}

/** A suffix after a hyphen doesn't count: "BTC-USD" matches "btc". */
export function isMatchingTicker(first: string, second: string) {
  const [one, other] = [`${first.toLowerCase()}-`, `${second.toLowerCase()}-`];
  return one.startsWith(other) || other.startsWith(one);
}

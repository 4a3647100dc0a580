import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import type { QueryMerchantArgs } from '../generated/resolvers.ts';
import { loadMerchant } from './merchants.ts';
import { migrations } from './tables.ts';

export const merchants: Feature = {
  name: 'merchants',
  migrations,
  resolvers: {
    Query: {
      merchant: (_: unknown, { id }: QueryMerchantArgs, context: Context) => loadMerchant(context, id),
    },
    // A household can't give a merchant a logo or a schedule yet.
    Merchant: { logoUrl: () => null, recurringTransactionStream: () => null },
  },
};

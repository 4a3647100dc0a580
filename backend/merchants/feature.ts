import type { Context, Scope } from '../frame/context.ts';
import type { Feature, References } from '../frame/feature.ts';
import { defineSharedLoader } from '../frame/loaders.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MutationDeleteMerchantArgs,
  MutationSetMerchantLogoArgs,
  QueryMerchantArgs,
} from '../generated/resolvers.ts';
import { imageUrl } from '../images/images.ts';
import { canBeDeleted, deleteMerchant, setLogo } from './editing.ts';
import { loadMerchant } from './merchants.ts';
import { addSampleLogos } from './sampleLogos.ts';
import { migrations } from './tables.ts';

/** The names by which the merchant of a payment was found, and those by which it will be found from now on. */
export interface NameChange {
  before: readonly string[];
  after: readonly string[];
  /** What the bank wrote of the payment, as `toNameKey` gives it. */
  textKey: string;
}

declare module '../frame/feature.ts' {
  interface ReferencesTo {
    merchant?: References;
  }
  interface Feature {
    /** All that the first has is about to go to the second. */
    beforeMerchantsJoined?: (scope: Scope, merchantIds: [goingId: string, successorId: string]) => Promise<void>;
    /**
     * Merchants are about to go or to get other names, since banks' texts are read in another way. For what looks for merchants by
     * name, such as rules. The same changes may be told twice.
     */
    beforeNamesChange?: (scope: Scope, changes: readonly NameChange[]) => Promise<void>;
    /** For what knows merchants by name. */
    onMerchantRenamed?: (scope: Scope, before: Row<'merchant'>, name: string) => Promise<void>;
  }
}

type Merchant = Row<'merchant'>;

const loadCanBeDeleted = defineSharedLoader(canBeDeleted);

export const merchants: Feature = {
  name: 'merchants',
  migrations,
  topics: {
    merchant: ['merchants', 'transactions'],
  },
  finishSample: addSampleLogos,
  resolvers: {
    Query: {
      merchant: (_: unknown, { id }: QueryMerchantArgs, context: Context) => loadMerchant(context, id),
    },
    Mutation: {
      async deleteMerchant(_: unknown, args: MutationDeleteMerchantArgs, context: Context) {
        await deleteMerchant(context, args.id, args.moveRelationsToMerchantId);
        return { success: true };
      },
      setMerchantLogo: async (_: unknown, { input }: MutationSetMerchantLogoArgs, context: Context) => ({
        merchant: await setLogo(context, input.merchantId, input.cloudinaryPublicId),
      }),
    },
    Merchant: {
      logoUrl: ({ logoId }: Merchant, _: unknown, context: Context) => imageUrl(context, logoId),
      canBeDeleted: ({ id }: Merchant, _: unknown, context: Context) => loadCanBeDeleted(context, id),
    },
  },
};

import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MutationRecordBusinessEntitiesBannerImpressionArgs,
  MutationUpsertBusinessEntityArgs,
} from '../generated/resolvers.ts';
import { readProfile, updateProfile, type Profile } from '../household/profile.ts';
import { imageUrl } from '../images/images.ts';
import {
  deleteBusinessEntity,
  listBusinessEntities,
  loadBusinessEntity,
  updateBusinessEntity,
  upsertBusinessEntity,
} from './businessEntities.ts';

const MAX_BANNER_IMPRESSIONS = 3;

interface ById {
  id: string;
}

export const resolvers = {
  Query: {
    businessEntities: (_: unknown, _args: unknown, context: Context) => listBusinessEntities(context),
    businessEntity: (_: unknown, { id }: ById, context: Context) => loadBusinessEntity(context, id),
  },

  Mutation: {
    upsertBusinessEntity: async (_: unknown, { input }: MutationUpsertBusinessEntityArgs, context: Context) => ({
      businessEntity: await upsertBusinessEntity(context, input),
    }),
    async deleteBusinessEntity(_: unknown, { id }: ById, context: Context) {
      await deleteBusinessEntity(context, id);
      return { deleted: true };
    },
    deleteBusinessEntityLogo: async (_: unknown, { id }: ById, context: Context) => ({
      businessEntity: await updateBusinessEntity(context, id, { logoId: null }),
      success: true,
    }),
    /** Two screens that report from the same count have seen the banner once. */
    async recordBusinessEntitiesBannerImpression(
      _: unknown,
      { currentBusinessEntitiesBannerCount: seen }: MutationRecordBusinessEntitiesBannerImpressionArgs,
      context: Context,
    ) {
      const { businessEntitiesBannerCount: count } = await readProfile(context);
      return updateProfile(context, { businessEntitiesBannerCount: seen === count ? count + 1 : count });
    },
    dismissBusinessEntitiesBanner: async (_: unknown, _args: unknown, context: Context) => ({
      userProfile: await updateProfile(context, { dismissedBusinessEntitiesBannerAt: context.now().toISOString() }),
    }),
  },

  BusinessEntity: {
    logoUrl: ({ logoId }: Row<'businessEntity'>, _: unknown, context: Context) => imageUrl(context, logoId),
  },

  UserProfile: {
    shouldShowBusinessEntitiesBanner: async (profile: Profile, _: unknown, context: Context) =>
      !profile.dismissedBusinessEntitiesBannerAt &&
      // They said at sign-up that they have none. Whoever wasn't asked has `null`.
      profile.hasSideIncomeOrBusiness !== false &&
      profile.businessEntitiesBannerCount < MAX_BANNER_IMPRESSIONS &&
      (await listBusinessEntities(context)).length === 0,
  },
} satisfies Resolvers;

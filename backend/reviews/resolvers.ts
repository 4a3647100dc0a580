import type { Context } from '../frame/context.ts';
import type { Resolvers } from '../frame/feature.ts';
import type {
  MutationCreateReviewCheckinArgs,
  MutationUpdateReviewCheckinArgs,
  QueryReviewArgs,
  QueryReviewCheckinsByMonthArgs,
} from '../generated/resolvers.ts';
import type { Profile } from '../household/profile.ts';
import { createCheckin, listCheckins, updateCheckin } from './checkins.ts';
import { buildReview } from './review.ts';

export const resolvers = {
  Query: {
    review: (_: unknown, args: QueryReviewArgs, context: Context) => buildReview(context, args),
    reviewCheckinsByMonth: (_: unknown, { reviewType }: QueryReviewCheckinsByMonthArgs, context: Context) =>
      listCheckins(context, reviewType),
  },

  Mutation: {
    createReviewCheckin: async (_: unknown, { input }: MutationCreateReviewCheckinArgs, context: Context) => ({
      checkin: await createCheckin(context, input),
    }),
    updateReviewCheckin: async (_: unknown, { input }: MutationUpdateReviewCheckinArgs, context: Context) => ({
      checkin: await updateCheckin(context, input),
    }),
  },

  UserProfile: {
    /** Each January has a review of its own to offer, whatever became of the last one. */
    dismissedYearlyReviewAt: ({ dismissedYearlyReviewAt: at }: Profile, _: unknown, { today }: Context) =>
      at?.slice(0, 4) === today().slice(0, 4) ? at : null,
  },
} satisfies Resolvers;

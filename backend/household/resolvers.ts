/*
 * Connects the API's household, user and preference types to the functions that do the work.
 * Queries and mutations mostly return database rows, and the resolvers under `User` and
 * `Household` derive further fields from those rows. Refusals thrown further down aren't caught
 * here, so a mutation's result is built only when its work has succeeded.
 */
import type { Context } from '../frame/context.ts';
import { DAY_MS, stampAfter } from '../frame/dates.ts';
import type { Resolvers } from '../frame/feature.ts';
import { othersSubscription } from '../frame/householdChanges.ts';
import { Refusal } from '../frame/refusal.ts';
import type { Row } from '../frame/tables.ts';
import type {
  MutationDeleteUserProfilePictureArgs,
  MutationSetUserProfilePictureArgs,
  MutationUpdateHouseholdPreferencesArgs,
  MutationUpdateMeArgs,
  MutationUpdateMyHouseholdArgs,
  MutationUpdateUserFinancialProfileArgs,
  MutationUpdateUserProfileArgs,
} from '../generated/resolvers.ts';
import { imageUrl } from '../images/images.ts';
import { toFinancialProfile, updateFinancialProfile } from './financialProfile.ts';
import { displayNameOf, listMembers, readHousehold, readMe, updateHousehold, updateMe } from './members.ts';
import { deletePicture, setPicture } from './picture.ts';
import { readPreferences, toPreferences, updatePreferences } from './preferences.ts';
import { applyProfileInput, readProfile, toProfile, updateProfile } from './profile.ts';
import { isSuperuser } from './superusers.ts';

const DAYS_BEFORE_STORE_REVIEW = 120;

/** Not of a newcomer, and not again soon. */
function canRequestAppStoreReview(user: Row<'user'>, _: unknown, { now }: Context) {
  // Without an earlier request, the wait counts from the day the member was created.
  const since = toProfile(user).requestedAppStoreReviewAt ?? user.createdAt;
  // The stamps are compared as text. On 1 May 2026 the limit is 1 January 2026: a request from
  // December permits another, one from February doesn't.
  return since < stampAfter(now(), -DAYS_BEFORE_STORE_REVIEW * DAY_MS);
}

/**
 * A member without a picture gives null here, not an object with empty fields.
 */
const pictureOf = ({ pictureId }: Row<'user'>, _: unknown, context: Context) =>
  pictureId && { id: pictureId, cloudinaryPublicId: pictureId, thumbnailUrl: imageUrl(context, pictureId) };

export const resolvers = {
  Query: {
    me: (_: unknown, _args: unknown, context: Context) => readMe(context),
    myHousehold: (_: unknown, _args: unknown, context: Context) => readHousehold(context),
    userProfile: (_: unknown, _args: unknown, context: Context) => readProfile(context),
    householdPreferences: (_: unknown, _args: unknown, context: Context) => readPreferences(context),
  },

  Mutation: {
    updateMe: async (_: unknown, { input }: MutationUpdateMeArgs, context: Context) => ({
      user: await updateMe(context, input),
    }),
    async setUserProfilePicture(
      _: unknown,
      { input: { cloudinaryPublicId } }: MutationSetUserProfilePictureArgs,
      context: Context,
    ) {
      // The schema lets the id be absent, so it is checked before anything is claimed.
      if (!cloudinaryPublicId) throw new Refusal('Please choose a picture.');
      // `setPicture` returns the user's row with the new `pictureId`, so the answer needs no
      // second read.
      return { profilePicture: pictureOf(await setPicture(context, cloudinaryPublicId), _, context) };
    },
    async deleteUserProfilePicture(_: unknown, { id }: MutationDeleteUserProfilePictureArgs, context: Context) {
      // Throws when the id isn't that of the current picture, so `deleted: true` is only reached
      // after a removal.
      await deletePicture(context, id);
      return { deleted: true };
    },
    // Without an input nothing is changed, and the household is returned as it stands.
    updateMyHousehold: async (_: unknown, { input }: MutationUpdateMyHouseholdArgs, context: Context) => ({
      household: await updateHousehold(context, input ?? {}),
    }),
    updateUserFinancialProfile: async (
      _: unknown,
      { input }: MutationUpdateUserFinancialProfileArgs,
      context: Context,
    ) => ({ financialProfile: await updateFinancialProfile(context, input) }),
    updateUserProfile: async (_: unknown, { input }: MutationUpdateUserProfileArgs, context: Context) => ({
      userProfile: await applyProfileInput(context, input),
    }),
    updateHouseholdPreferences: async (
      _: unknown,
      { input }: MutationUpdateHouseholdPreferencesArgs,
      context: Context,
    ) => {
      // Has to be read before the update, as the features get it to compare with what holds now.
      const before = await readPreferences(context);
      const householdPreferences = await updatePreferences(context, input);
      // Runs after the new preferences are stored, one feature at a time, and the answer waits for
      // all of them. An error in one keeps the later ones from being called.
      for (const feature of context.features) await feature.onPreferencesUpdated?.(context, before);
      return { householdPreferences };
    },
    async didRequestAppStoreReview(_: unknown, _args: unknown, context: Context) {
      // This time starts the wait of 120 days anew.
      await updateProfile(context, { requestedAppStoreReviewAt: context.now().toISOString() });
      // Read again after the update, so `canRequestAppStoreReview` on the returned user already
      // takes the new request into account.
      return { user: await readMe(context) };
    },
  },

  Subscription: { onHouseholdChanged: othersSubscription },

  Household: {
    // The parent row isn't used: the members come from the scope of the request, as they do for
    // `collaborationToolsEnabled`.
    users: (_: unknown, _args: unknown, context: Context) => listMembers(context),
    preferences: toPreferences,
  },

  User: {
    displayName: displayNameOf,
    profile: toProfile,
    financialProfile: toFinancialProfile,
    userDevicesUsage: ({ hasSignedUpOnMobileApp, hasLoggedInOnDesktop }: Row<'user'>) => ({
      hasSignedUpOnMobileApp,
      hasLoggedInOnDesktop,
    }),
    canRequestAppStoreReview,
    profilePicture: pictureOf,
    profilePictureUrl: ({ pictureId }: Row<'user'>, _: unknown, context: Context) => imageUrl(context, pictureId),
    // Needs the household beside the user, and reads it anew for each user whose field is asked
    // for.
    isSuperuser: async (user: Row<'user'>, _: unknown, context: Context) =>
      isSuperuser(context, user, await readHousehold(context)),
    // No member has one: nothing in the app gives it yet.
    onboardingTemplate: () => null,
  },

  HouseholdPreferences: {
    /** Somebody who is alone has nobody to share with, and would only wonder at an owner on every row. */
    collaborationToolsEnabled: async (_: unknown, _args: unknown, context: Context) =>
      (await listMembers(context)).length > 1,
  },
} satisfies Resolvers;

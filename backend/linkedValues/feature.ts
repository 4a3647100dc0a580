/*
 * Connects the linked values of homes and vehicles to the API, to the job runner and to account
 * updates. The queries pass their arguments and today's date to the lookups, while the mutations
 * hand over the whole context, since they write accounts. The resolvers hold no rules of their own
 * beyond the cap on vehicles.
 */
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import type {
  MutationCreateSyncedRealEstateAccountArgs,
  MutationCreateSyncedVehicleAccountArgs,
  QueryVehiclesArgs,
  QueryZestimatesArgs,
} from '../generated/resolvers.ts';
import { createRealEstateAccount, createVehicleAccount, onAccountUpdated, valueMonthly } from './linkedValues.ts';
import { findProperties, findVehicles } from './madeUpValues.ts';

/**
 * Both the default and the cap: no limit gives 10, 50 gives 10, and 3 gives 3.
 */
const MAX_VEHICLES = 10;

/** Stands in for the services that keep the value of a home or a vehicle up to date. */
export const linkedValues: Feature = {
  name: 'linkedValues',
  jobs: [valueMonthly],
  onAccountUpdated,
  resolvers: {
    Query: {
      zestimates: (_: unknown, { address }: QueryZestimatesArgs, { today }: Context) =>
        findProperties(address, today()),
      vehicles: (_: unknown, { search, limit }: QueryVehiclesArgs, { today }: Context) =>
        findVehicles(search, Math.min(limit ?? MAX_VEHICLES, MAX_VEHICLES), today()),
    },
    Mutation: {
      createSyncedRealEstateAccount: async (
        _: unknown,
        { input }: MutationCreateSyncedRealEstateAccountArgs,
        context: Context,
      ) => ({ account: await createRealEstateAccount(context, input) }),
      createSyncedVehicleAccount: async (
        _: unknown,
        { input }: MutationCreateSyncedVehicleAccountArgs,
        context: Context,
      ) => ({ account: await createVehicleAccount(context, input) }),
    },
  },
};

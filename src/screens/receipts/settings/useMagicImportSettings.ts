/*
 * Reads and writes the two choices for matched receipts. They sit in a list of settings by vendor,
 * so the hook picks the entry for USER_IMPORT and names the same vendor in each write.
 */
import { useQuery } from '@/lib/graphQl/useQuery';
import { useWrite } from '@/lib/graphQl/useWrite';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { RetailSyncVendor, type UpdateRetailVendorSettingsInput } from '@common/generated/graphql';
import { GET_RETAIL_EXTENSION_SETTINGS, UPDATE_RETAIL_VENDOR_SETTINGS } from '../documents';

type Changes = Pick<
  UpdateRetailVendorSettingsInput,
  'shouldCategorizeAndSplitTransactions' | 'shouldUpdateTransactionsNotes'
>;

/** What the household wants done with a transaction whose receipt is found. */
export function useMagicImportSettings() {
  const { data, isLoadingInitialData, error, refetch } = useQuery(GET_RETAIL_EXTENSION_SETTINGS, {
    fetchPolicy: 'cache-first',
  });
  // Undefined while loading, and also when the list has no entry for this vendor.
  const magicImportSettings = data?.retailExtensionSettings?.retailVendorSettings?.find(
    ({ vendor }) => vendor === RetailSyncVendor.USER_IMPORT,
  );
  const update = useWrite(UPDATE_RETAIL_VENDOR_SETTINGS);

  // Lays the change over the loaded entry as the expected answer, so the switch can move before
  // the server replies. With categorizing on and notes off, a change of notes to true yields an
  // entry with both on. Without a loaded entry there is nothing to lay it over, and no such answer
  // is given.
  const updateMagicImportSettings = useStableCallback((changes: Changes) =>
    update(
      { input: { vendor: RetailSyncVendor.USER_IMPORT, ...changes } },
      {
        optimisticResponse: magicImportSettings && {
          __typename: 'Mutation',
          updateRetailVendorSettings: {
            __typename: 'UpdateRetailVendorSettings',
            retailVendorSettings: { ...magicImportSettings, ...changes },
            errors: null,
          },
        },
      },
    ),
  );
  // An error counts just while there is no data; after that the loaded settings outweigh it.
  return { magicImportSettings, isLoadingInitialData, error: !data && error, refetch, updateMagicImportSettings };
}

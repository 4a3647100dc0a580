/*
 * Shows the settings screen in the catalogue, with its settings query answered by a mock. The
 * component is taken from the route, so the story also goes through the lazy import.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { RetailSyncVendor } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_RETAIL_EXTENSION_SETTINGS } from '../documents';
import { MagicImportSettingsScreenRoute } from '../routes';

/**
 * The vendor matters: useMagicImportSettings searches for USER_IMPORT, and with another one both
 * switches would read as off. As it stands, one is on and one is off.
 */
const settings = {
  id: 'user-import-settings-1',
  vendor: RetailSyncVendor.USER_IMPORT,
  shouldCategorizeAndSplitTransactions: true,
  shouldUpdateTransactionsNotes: false,
};
const mocks = [
  mockAnswer(GET_RETAIL_EXTENSION_SETTINGS, {
    retailExtensionSettings: { id: 'retail-extension-1', retailVendorSettings: [settings] },
  }),
];

const meta = {
  component: MagicImportSettingsScreenRoute,
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};

/*
 * Shows the whole settings screen with two connections and three accounts, answered from mocks.
 * The screen matches accounts to connections by credential id, so the accounts are built from the
 * very credentials the query returns. The story takes no args: its content comes from the mocked
 * answers.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { HOUSEHOLD_MEMBERS_QUERY } from '@/screens/household/shared/useHouseholdUsers';
import { mockNotices } from '@/screens/institutions/institutions.fixtures';
import { Common_ForceRefreshAccountsQueryDocument, DataProviderLegacy } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_INSTITUTION_SETTINGS_QUERY } from '../documents';
import { InstitutionSettingsScreenRoute } from '../routes';
import { makeCredential } from './settings.fixtures';

const bank = makeCredential({ id: 'bank', dataProvider: DataProviderLegacy.MX });
/**
 * Needs its own credential id, as the screen groups accounts and keys cards by it. The institution
 * copies the bank's fields and changes only id and name.
 */
const card = makeCredential({ id: 'card', institution: { ...bank.institution!, id: 'lumora', name: 'Lumora Card' } });

/**
 * Builds a live, visible account of the given credential; `display` serves as both name and label
 * of the subtype.
 */
const account = (id: string, displayName: string, mask: string, display: string, credential: typeof bank) => ({
  id,
  displayName,
  mask,
  subtype: { name: display, display },
  credential: { id: credential.id, dataProvider: credential.dataProvider },
  deletedAt: null,
  hideFromList: false,
  mayBeClosedSince: null,
  connectionStatus: null,
  displayLastUpdatedAt: '2025-05-01T12:00:00Z',
});

/**
 * Covers the screen's own query along with those for members, the running refresh and the notices.
 * By credential id the bank's card gets two accounts and the other card one.
 */
const mocks = [
  mockAnswer(GET_INSTITUTION_SETTINGS_QUERY, {
    credentials: [bank, card],
    accounts: [
      account('checking', 'Joint Checking', '1234', 'Checking', bank),
      account('savings', 'Rainy Day Savings', '5678', 'Savings', bank),
      account('travel', 'Travel Card', '9012', 'Credit Card', card),
    ],
  }),
  mockAnswer(HOUSEHOLD_MEMBERS_QUERY),
  mockAnswer(Common_ForceRefreshAccountsQueryDocument, { hasAccountsSyncing: false }),
  mockNotices(),
];

const meta = {
  component: InstitutionSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj<typeof meta> = {};

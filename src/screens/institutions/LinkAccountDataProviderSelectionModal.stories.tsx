/*
 * Shows the provider selection route for one sample bank under different ratings and notices.
 * Before a story renders, `pretendRatings` swaps the status lookup for fixed scores keyed by
 * provider, while the mocked notices query answers with an empty list by default. The institution
 * in the args decides which cards appear, and the ratings only fill the meters of those cards.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { DataProviderLegacy } from '@common/generated/graphql';
import { mockNotices, pretendRatings, SAMPLE_INSTITUTION } from './institutions.fixtures';
import { LinkAccountDataProviderSelectionModalRoute } from './routes';

const meta = {
  component: LinkAccountDataProviderSelectionModalRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks([mockNotices()])],
  args: { institution: SAMPLE_INSTITUTION, onPressDataProvider: fn(), onPressAddManualAccount: fn() },
} satisfies Meta<typeof LinkAccountDataProviderSelectionModalRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

const same = (value: number) => ({ success: value, longevity: value, updates: value });

export const Default: Story = {
  beforeEach: pretendRatings({
    plaid: { success: 3, longevity: 4, updates: 2 },
    mx: { success: 1, longevity: 2, updates: 3 },
  }),
};
export const AllExcellent: Story = { beforeEach: pretendRatings({ plaid: same(4), mx: same(4) }) };
export const AllPoor: Story = { beforeEach: pretendRatings({ plaid: same(0), mx: same(0) }) };
/**
 * Clearing `mxInstitutionId` takes MX off the list, and the Finicity id puts that provider on it,
 * so the cards are Plaid, then Finicity.
 */
export const MixedProviderHealth: Story = {
  beforeEach: pretendRatings({
    plaid: { success: 4, longevity: 3, updates: 4 },
    finicity: { success: 1, longevity: 2, updates: 1 },
  }),
  args: {
    institution: {
      ...SAMPLE_INSTITUTION,
      firstBackupDataProvider: DataProviderLegacy.FINICITY,
      finicityInstitutionId: 'fin_4',
      mxInstitutionId: null,
    },
  },
};
export const GradientScores: Story = {
  beforeEach: pretendRatings({
    plaid: { success: 1, longevity: 2, updates: 3 },
    mx: { success: 4, longevity: 3, updates: 1 },
  }),
};
/**
 * The empty object still makes one notice, with the fixture's defaults: major, and filed under
 * Plaid.
 */
export const WithNotice: Story = {
  beforeEach: pretendRatings({ plaid: { success: 2, longevity: 1, updates: 2 }, mx: same(3) }),
  decorators: [withMocks([mockNotices({})])],
};
/**
 * Both fields have to be null. With an MX id left in place, MX would still be listed, backup or
 * not.
 */
export const SingleProvider: Story = {
  beforeEach: pretendRatings({ plaid: { success: 3, longevity: 4, updates: 3 } }),
  args: { institution: { ...SAMPLE_INSTITUTION, firstBackupDataProvider: null, mxInstitutionId: null } },
};

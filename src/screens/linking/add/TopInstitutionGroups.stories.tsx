/*
 * Catalogue stories for the group list, each changing a few args of a shared base that has three
 * groups, no equity accounts and spy handlers.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { TopInstitutionGroupType } from '@common/generated/graphql';
import { inView } from '@/catalogue/specimens';
import { SAMPLE_INSTITUTIONS } from '../linking.fixtures';
import { TopInstitutionGroups } from './TopInstitutionGroups';

/**
 * Kept apart from GROUPS so that GroupWithManyInstitutions can spread it and replace its count and
 * institutions.
 */
const BANKS = {
  type: TopInstitutionGroupType.BANKS_CREDIT_CARDS,
  title: 'Banks & credit cards',
  accountsConnectedCount: 3,
  institutions: SAMPLE_INSTITUTIONS.slice(0, 3),
};
/**
 * The slices overlap, so groups can share logos. Assets has a count of 0, which leaves out its
 * connected line.
 */
const GROUPS = [
  BANKS,
  {
    type: TopInstitutionGroupType.INVESTMENTS_LOANS,
    title: 'Investments & loans',
    accountsConnectedCount: 2,
    institutions: SAMPLE_INSTITUTIONS.slice(2),
  },
  {
    type: TopInstitutionGroupType.ASSETS,
    title: 'Assets (homes, cars, etc.)',
    accountsConnectedCount: 0,
    institutions: SAMPLE_INSTITUTIONS.slice(3),
  },
];

const meta = {
  component: TopInstitutionGroups,
  decorators: [inView('flex-1 bg-background-page p-default')],
  args: { topInstitutionGroups: GROUPS, equityAccountsCount: 0, onSelectGroup: fn(), onSelectEquity: fn() },
} satisfies Meta<typeof TopInstitutionGroups>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * The explicit undefined overrides the spy from meta, which removes the equity card.
 */
export const WithoutEquity: Story = { args: { onSelectEquity: undefined } };
export const WithEquityAccounts: Story = { args: { equityAccountsCount: 3 } };
/**
 * Shows that a long list is still cut to three logos.
 */
export const GroupWithManyInstitutions: Story = {
  args: { topInstitutionGroups: [{ ...BANKS, accountsConnectedCount: 7, institutions: SAMPLE_INSTITUTIONS }] },
};
export const Empty: Story = {
  args: { topInstitutionGroups: [], onSelectEquity: undefined },
};

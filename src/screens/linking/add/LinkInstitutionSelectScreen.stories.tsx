/*
 * Shows the choice of an institution in two states: the groups offered at first and the results of
 * a search. Both stories share one set of mocked answers, and an initial search text makes the
 * difference.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { TopInstitutionGroupType } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockNotices } from '@/screens/institutions/institutions.fixtures';
import { SAMPLE_INSTITUTIONS } from '../linking.fixtures';
import { LinkInstitutionSelectScreenRoute } from '../routes';
import { SEARCH_INSTITUTIONS_QUERY, TOP_INSTITUTION_GROUPS_QUERY } from './documents';

/**
 * The count is also the place where the slice of the samples starts: a count of 4 leaves out the
 * first four institutions. The groups thus begin with different ones, but a count as large as the
 * sample list would leave a group empty.
 */
const makeGroup = (type: TopInstitutionGroupType, title: string, accountsConnectedCount: number) => ({
  type,
  title,
  accountsConnectedCount,
  institutions: SAMPLE_INSTITUTIONS.slice(accountsConnectedCount),
  manualAccountShortcuts: [],
});
/**
 * The search answer is fixed, so another text typed in the story brings the same institutions.
 */
const mocks = [
  mockNotices(),
  mockAnswer(TOP_INSTITUTION_GROUPS_QUERY, {
    credentials: [],
    equityAccountsCount: 0,
    topInstitutionGroups: [
      makeGroup(TopInstitutionGroupType.BANKS_CREDIT_CARDS, 'Banks & credit cards', 4),
      makeGroup(TopInstitutionGroupType.INVESTMENTS_LOANS, 'Investments & loans', 2),
      makeGroup(TopInstitutionGroupType.ASSETS, 'Real estate, crypto, and more', 1),
    ],
  }),
  mockAnswer(SEARCH_INSTITUTIONS_QUERY, { allInstitutions: SAMPLE_INSTITUTIONS.slice(0, 4) }),
];

const meta = {
  component: LinkInstitutionSelectScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof LinkInstitutionSelectScreenRoute>;
export default meta;

export const TopGroups: StoryObj<typeof meta> = {};
/**
 * Starts with a search text, so the results show without typing.
 */
export const SearchResults: StoryObj<typeof meta> = { args: { initialSearch: 'Bank' } };

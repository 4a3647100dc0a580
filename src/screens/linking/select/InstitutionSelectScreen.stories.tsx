/*
 * Catalogue entries for the institution search, one before anything is typed and one with a search
 * under way. The screen is rendered through its route inside a modal context, as it navigates by
 * itself.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { mockAnswer } from '@common/mocks/answerDocument';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { SAMPLE_INSTITUTIONS } from '../linking.fixtures';
import { InstitutionSelectScreenRoute } from '../routes';
import { SEARCH_INSTITUTIONS_QUERY } from './InstitutionSelectScreen';

const meta = {
  component: InstitutionSelectScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
  args: { onSelectedInstitution: fn(), initialEmptyLabel: 'Search for your bank or institution' },
} satisfies Meta<typeof InstitutionSelectScreenRoute>;
export default meta;

/**
 * Without an initialSearch there is nothing to look for, so the initialEmptyLabel shows and no
 * query is sent.
 */
export const Default: StoryObj<typeof meta> = {};
export const WithResults: StoryObj<typeof meta> = {
  args: { initialSearch: 'Bank' },
  decorators: [withMocks([mockAnswer(SEARCH_INSTITUTIONS_QUERY, { allInstitutions: SAMPLE_INSTITUTIONS })])],
};

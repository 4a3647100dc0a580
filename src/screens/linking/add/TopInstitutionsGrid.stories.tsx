/*
 * Catalogue stories for the institution grid, built on sample institutions and spy handlers, with
 * one variant for shortcuts and one for a row that is loading.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { SAMPLE_INSTITUTIONS } from '../linking.fixtures';
import { TopInstitutionsGrid } from './TopInstitutionsGrid';

/**
 * The three types differ so that the tiles can ask for different icons. The null subtypes are what
 * a shortcut without a subtype carries.
 */
const SHORTCUTS = [
  { title: 'Cash', accountType: { name: 'depository', display: 'Cash' }, accountSubtype: null },
  { title: 'Real estate', accountType: { name: 'real_estate', display: 'Real estate' }, accountSubtype: null },
  { title: 'Vehicle', accountType: { name: 'vehicle', display: 'Vehicle' }, accountSubtype: null },
];

const meta = {
  component: TopInstitutionsGrid,
  parameters: { layout: 'fullscreen' },
  decorators: [inView('flex-1 bg-background-page')],
  args: {
    institutions: SAMPLE_INSTITUTIONS,
    onSelectInstitution: fn(),
    onSelectManualAccountShortcut: fn(),
    onPressMoreButton: fn(),
    onPressAddManualAccount: fn(),
    onPressRequestNewConnection: fn(),
  },
} satisfies Meta<typeof TopInstitutionsGrid>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const WithManualShortcuts: Story = { args: { manualAccountShortcuts: SHORTCUTS } };
/**
 * Left out of visual comparison, as this row shows a spinner. The optional chaining allows for an
 * empty sample list.
 */
export const LoadingInstitution: Story = {
  args: { loadingInstitutionId: SAMPLE_INSTITUTIONS[0]?.id },
  parameters: { visualDiff: false },
};

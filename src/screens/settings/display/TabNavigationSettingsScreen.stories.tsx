/*
 * Shows the editor of the tab order in the catalogue, once without any preparation and once with a
 * customised order.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { TabRoute } from '@common/constants/navigation';
import { seedStore } from '@/catalogue/seedStore';
import { withModalContext } from '@/catalogue/withModalContext';
import { getNavigationPreference } from '@/state/persistentUi/selectors';
import { setNavigationPreference } from '@/state/persistentUi/slice';
import { TabNavigationSettingsScreenRoute } from '../routes';

const meta = {
  component: TabNavigationSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};

/**
 * Seeds two tabs and a single entry for the side navigation. With a preference stored, the Apply
 * and Reset buttons show as well.
 */
export const Customized: StoryObj = {
  beforeEach: seedStore(getNavigationPreference, setNavigationPreference, {
    tabs: [TabRoute.Dashboard, TabRoute.Goals],
    sideMenu: [TabRoute.Budget],
  }),
};

/*
 * Shows the coming-soon card in the catalogue under the name QelTabs.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { QelComingSoon } from './QelComingSoon';

export default { title: 'QEL/Coming Soon/QelTabs' } satisfies Meta;

export const Default: StoryObj = { render: () => <QelComingSoon name="QelTabs" /> };

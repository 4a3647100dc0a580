/*
 * Shows the coming-soon card in the catalogue under the name QelTextarea.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { QelComingSoon } from './QelComingSoon';

export default { title: 'QEL/Coming Soon/QelTextarea' } satisfies Meta;

export const Default: StoryObj = { render: () => <QelComingSoon name="QelTextarea" /> };

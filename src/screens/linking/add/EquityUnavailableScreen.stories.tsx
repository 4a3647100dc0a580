/*
 * Shows the equity notice through its route, inside a modal context and without mocked answers.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { EquityUnavailableScreenRoute } from '../routes';

export default { component: EquityUnavailableScreenRoute, decorators: [withModalContext] } satisfies Meta;

export const Default: StoryObj = {};

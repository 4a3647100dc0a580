/*
 * Shows the crash feedback screen in the catalogue by way of its route, inside a modal's context.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { ErrorFeedbackScreenRoute } from './routes';

export default { component: ErrorFeedbackScreenRoute, decorators: [withModalContext] } satisfies Meta;

export const Default: StoryObj = {};

/*
 * Shows the loading area by itself, with its default props.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { LoadingArea } from './LoadingArea';

export default { component: LoadingArea } satisfies Meta<typeof LoadingArea>;

export const Default: StoryObj<typeof LoadingArea> = {};

import type { Meta, StoryObj } from '@storybook/react-native';
import { DebugStorybookScreenRoute } from './routes';

export default { component: DebugStorybookScreenRoute } satisfies Meta;

export const Default: StoryObj = {};

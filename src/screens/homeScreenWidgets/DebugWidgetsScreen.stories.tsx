import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { DebugWidgetsScreenRoute } from './routes';

/** Nobody is signed in to the catalogue, so the previews are placeholders. */
export default { component: DebugWidgetsScreenRoute, decorators: [withModalContext] } satisfies Meta;

export const Default: StoryObj = {};

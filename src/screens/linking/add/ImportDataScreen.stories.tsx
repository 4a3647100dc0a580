/*
 * Shows the import screen through its route, inside a modal context and without mocked answers.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withModalContext } from '@/catalogue/withModalContext';
import { ImportDataScreenRoute } from '../routes';

export default { component: ImportDataScreenRoute, decorators: [withModalContext] } satisfies Meta;

export const Default: StoryObj = {};

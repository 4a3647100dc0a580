/*
 * Shows the settings hub in the catalogue, with the query for the member answered by a mock that
 * is given no values of its own.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { Common_GetMeDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { SettingsScreenRoute } from '../routes';

const meta = {
  component: SettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks([mockAnswer(Common_GetMeDocument)]), withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};

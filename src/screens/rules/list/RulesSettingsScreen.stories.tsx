/*
 * Shows the rules screen in the catalogue, with mocked answers for the list and also for the
 * editor, since pressing a rule or the plus button opens it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { RulesSettingsScreenRoute } from '../routes';
import { editorAnswers, rulesAnswer } from '../rules.fixtures';

const meta = {
  component: RulesSettingsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks([rulesAnswer, ...editorAnswers]), withModalContext],
} satisfies Meta;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

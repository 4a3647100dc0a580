/*
 * Shows the splits screen in the catalogue without seeding a rule, within a modal context and with
 * the editor's mocked answers behind it.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { RulesSplitsScreenRoute } from '../routes';
import { editorAnswers } from '../rules.fixtures';

const meta = {
  component: RulesSplitsScreenRoute,
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(editorAnswers), withModalContext],
} satisfies Meta;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

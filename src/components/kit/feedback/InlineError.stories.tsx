/*
 * Shows the inline error with its stock copy and with the title, the message or both replaced. No
 * story passes a retry handler, so the button is not seen here.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { ERROR_MESSAGES, ERROR_TITLES } from '@common/copy/errors';
import { inView } from '@/catalogue/specimens';
import { InlineError } from './InlineError';

const meta = {
  component: InlineError,
  decorators: [inView('p-md')],
} satisfies Meta<typeof InlineError>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const WithCustomMessage: Story = {
  args: { title: 'Unable to load data', message: 'Please refresh the page and try again.' },
};

export const WithDomainMessage: Story = { args: { message: ERROR_MESSAGES.TRANSACTIONS } };

export const WithCustomTitle: Story = { args: { title: ERROR_TITLES.OOPS_SOMETHING_WENT_WRONG } };

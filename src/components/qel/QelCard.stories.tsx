/*
 * Shows one card with all its parts filled in: title, description and action in the header, then
 * content, then footer. The story is fixed, since its `render` reads no args.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { QelCard } from './QelCard';
import { QelPlusIcon } from './QelIcon';
import { QelIconButton } from './QelIconButton';
import { QelLink } from './QelLink';
import { QelMeter } from './QelProgress';
import { QelText } from './QelText';

const meta: Meta<typeof QelCard> = {
  component: QelCard,
  decorators: [inColumn('bg-background-page')],
};
export default meta;

type Story = StoryObj<typeof QelCard>;

export const Default: Story = {
  // The extra padding classes give header and footer the same `lg` left padding as the content,
  // whose slot has it already. The meter agrees with the text above it: 1,240 of 2,000 is 62
  // percent.
  render: () => (
    <QelCard>
      <QelCard.Header className="pl-lg">
        <QelCard.Title>Budget</QelCard.Title>
        <QelCard.Description>January</QelCard.Description>
        <QelCard.Action>
          <QelIconButton size="xs" accessibilityLabel="Add">
            <QelPlusIcon />
          </QelIconButton>
        </QelCard.Action>
      </QelCard.Header>
      <QelCard.Content className="gap-sm">
        <QelText>$1,240 of $2,000 spent</QelText>
        <QelMeter value={62} color="progress.success" />
      </QelCard.Content>
      <QelCard.Footer className="px-lg">
        <QelLink size="sm" endIcon onPress={fn()}>
          View budget
        </QelLink>
      </QelCard.Footer>
    </QelCard>
  ),
};

/*
 * Catalogue stories that put `DashboardWidgetCard` together from its parts. `withHeader` builds
 * those that differ only in title and action, around one fixed body. The failing card and the
 * pressable one are written out, as one needs another body and the other a frame with state.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState, type ReactNode } from 'react';
import { inView } from '@/catalogue/specimens';
import { QelBadge } from '@/components/qel/QelBadge';
import { QelButton } from '@/components/qel/QelButton';
import { QelCard } from '@/components/qel/QelCard';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { DashboardWidgetCard } from './DashboardWidgetCard';

const { Header, Title, TitleGroup, Description, Action, Body } = DashboardWidgetCard;

const meta = {
  component: DashboardWidgetCard,
  decorators: [inView('bg-background-page p-md')],
} satisfies Meta<typeof DashboardWidgetCard>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * Shared by the three stories that show a title over a description, so a change here alters them
 * all.
 */
const titles = (
  <TitleGroup>
    <Title>Transactions</Title>
    <Description>Most recent</Description>
  </TitleGroup>
);

const menu = <QelButton variant="default">Menu</QelButton>;

/**
 * Returns a whole story and not an element. Without an action the `Action` part is left out,
 * rather than drawn empty.
 */
const withHeader = (title: ReactNode, action?: ReactNode): Story => ({
  render: () => (
    <DashboardWidgetCard>
      <Header>
        {title}
        {!!action && <Action>{action}</Action>}
      </Header>
      <Body>
        <QelText>Widget body content</QelText>
      </Body>
    </DashboardWidgetCard>
  ),
});

/**
 * The pressable's render function passes `pressed` down, so the card's look follows the finger,
 * and the count in the body shows that presses arrive.
 */
function PressableCard() {
  const [count, setCount] = useState(0);
  return (
    <QelPressable onPress={() => setCount(count + 1)}>
      {({ pressed }) => (
        <DashboardWidgetCard className={pressed ? 'bg-background-primary-hover shadow-inset' : undefined}>
          <Header>
            <Title>Tap me</Title>
          </Header>
          <Body>
            <QelText>Pressed {count} times</QelText>
          </Body>
        </DashboardWidgetCard>
      )}
    </QelPressable>
  );
}

export const Default = withHeader(titles);

export const WithAction = withHeader(titles, <QelButton variant="primary">Select</QelButton>);

/**
 * Inside this module the name hides the global `Error`.
 */
export const Error: Story = {
  render: () => (
    <DashboardWidgetCard>
      <Header>{titles}</Header>
      <Body error={{ title: 'Something went wrong', message: 'We could not load this widget.' }} />
    </DashboardWidgetCard>
  ),
};

export const WithoutDescription = withHeader(<Title>Transactions</Title>);

export const ActionWithoutDescription = withHeader(<Title>Transactions</Title>, menu);

/**
 * The menu takes up width beside it, so the title has to shrink and be cut to one line.
 */
export const LongTitle = withHeader(
  <Title>A very long widget title that should truncate before it overflows the header region</Title>,
  menu,
);

/**
 * With a badge inside, `Title` no longer styles the text, so the text brings its own
 * `QelCard.Title` and line limit.
 */
export const WithBadge = withHeader(
  <Title>
    <QelCard.Title numberOfLines={1}>Credit score</QelCard.Title>
    <QelBadge color="brand" variant="solid">
      New
    </QelBadge>
  </Title>,
  menu,
);

export const Pressable: Story = { render: () => <PressableCard /> };

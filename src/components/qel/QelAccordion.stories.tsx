/*
 * Shows the accordion with three sample questions, in both types and in several looks. The stories
 * go through `Questions`, which picks the trigger and decides where the card styling goes. The
 * open items are left to the accordion itself, starting with the first question.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Specimen, inColumn } from '@/catalogue/specimens';
import { QelAccordion, type QelAccordionProps } from './QelAccordion';
import { QelChevronDownIcon } from './QelIcon';
import { QelPressable } from './QelPressable';
import { QelText } from './QelText';

/**
 * Feeds both the radio control and the gallery; `as const` keeps the literal types that the `type`
 * prop asks for.
 */
const TYPES = ['single', 'multiple'] as const;

const QUESTIONS = [
  {
    value: 'what',
    header: 'What is Quorvan?',
    body: 'Quorvan is a modern personal finance app that helps you track spending, budget, and plan for the future.',
  },
  {
    value: 'connect',
    header: 'How do I connect an account?',
    body: 'Head to Settings, choose Accounts, and link your institution through our secure provider.',
  },
  {
    value: 'share',
    header: 'Can I share with a partner?',
    body: 'Yes, you can invite a partner to collaborate on your finances.',
  },
];

/**
 * Goes on the whole accordion, or on each item when they are separated.
 */
const CARD = 'overflow-hidden rounded-default border border-divider-primary bg-background-primary';

/**
 * Draws its own pressable through `render`, which also tells whether the item is open, so the
 * chevron can turn. The given props are spread before `className`, so the classes here win; they
 * have to reach the pressable, as they tie it to the item.
 */
function ChevronTrigger({ children }: { children: string }) {
  return (
    <QelAccordion.Trigger
      render={(props, { open }) => (
        <QelPressable
          role="button"
          {...props}
          className="flex-row items-center justify-between p-default active:opacity-70"
        >
          <QelText weight="medium">{children}</QelText>
          <QelChevronDownIcon size="lg" color="content.secondary" className={open ? 'rotate-180' : 'rotate-0'} />
        </QelPressable>
      )}
    />
  );
}

/**
 * Joined items share one card, with a line above each item but the first (`index > 0`). Separated
 * items are cards themselves with a gap between them, so they need no line.
 */
function Questions({
  type,
  withChevron,
  separated,
}: Pick<QelAccordionProps, 'type'> & { withChevron?: boolean; separated?: boolean }) {
  // Both choices accept a plain string as children, so the markup below is the same for either.
  const Trigger = withChevron ? ChevronTrigger : QelAccordion.Trigger;
  return (
    <QelAccordion type={type} defaultValue={['what']} className={separated ? 'gap-xs' : CARD}>
      {QUESTIONS.map(({ value, header, body }, index) => (
        <QelAccordion.Item
          key={value}
          value={value}
          className={separated ? CARD : index > 0 ? 'border-t border-t-divider-primary' : undefined}
        >
          <QelAccordion.Header>
            <Trigger>{header}</Trigger>
          </QelAccordion.Header>
          <QelAccordion.Content>
            <QelText color="secondary">{body}</QelText>
          </QelAccordion.Content>
        </QelAccordion.Item>
      ))}
    </QelAccordion>
  );
}

const meta: Meta<typeof QelAccordion> = {
  component: QelAccordion,
  decorators: [inColumn()],
  args: { type: 'single' },
  argTypes: { type: { control: { type: 'radio' }, options: TYPES } },
};
export default meta;

type Story = StoryObj<typeof QelAccordion>;

export const Default: Story = { render: ({ type }) => <Questions type={type} /> };

/**
 * The types side by side; this story ignores the `type` control.
 */
export const Gallery: Story = {
  render: () => (
    <>
      {TYPES.map((type) => (
        <Specimen key={type} caption={`type=${type}`}>
          <Questions type={type} />
        </Specimen>
      ))}
    </>
  ),
};

export const WithChevron: Story = { render: ({ type }) => <Questions type={type} withChevron /> };

export const SeparatedCards: Story = { render: ({ type }) => <Questions type={type} separated /> };

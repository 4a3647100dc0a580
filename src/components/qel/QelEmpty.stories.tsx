/*
 * Shows the empty state in its two forms: the short one, fed by props, and the composed one, built
 * from its parts. The Default and Variants stories follow the controls, and the others draw fixed
 * content. A captioned frame sets examples apart where several share a story.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { inColumn, selectOf } from '@/catalogue/specimens';
import { CheckAnimation } from '@/components/kit/motion/CheckAnimation';
import { QelButton } from './QelButton';
import { QelEmpty } from './QelEmpty';
import { QelAlertTriangleIcon, QelInboxIcon, QelStarIcon } from './QelIcon';
import { QelText } from './QelText';

/**
 * `unstyled` is missing because it belongs to the icon part alone; the whole component does not
 * accept it.
 */
const VARIANTS = ['default', 'brand', 'success', 'danger'] as const;

/**
 * The dashed border makes the bounds of the empty state visible, so a change in its padding can be
 * seen.
 */
function Example({ caption, children }: { caption: string; children: React.ReactNode }) {
  return (
    <View className="gap-xs">
      <QelText size="sm" weight="medium" color="secondary">
        {caption}
      </QelText>
      <View className="rounded-lg border border-dashed border-divider-primary">{children}</View>
    </View>
  );
}

/**
 * The animation brings its own size and look, so `unstyled` drops the circle and the icon defaults
 * around it. The short form cannot do this, as it gives its icon no variant.
 */
function CaughtUp() {
  return (
    <QelEmpty.Root>
      <QelEmpty.Icon variant="unstyled">
        <CheckAnimation size={80} />
      </QelEmpty.Icon>
      <QelEmpty.Title>You're all caught up</QelEmpty.Title>
      <QelEmpty.Description>No transactions need your review right now.</QelEmpty.Description>
    </QelEmpty.Root>
  );
}

const meta = {
  component: QelEmpty,
  decorators: [inColumn('gap-default')],
  args: { icon: <QelInboxIcon />, title: 'No transactions yet', description: 'Connect an account to get started.' },
  argTypes: { variant: selectOf(VARIANTS) },
} satisfies Meta<typeof QelEmpty>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * `variant` follows the spread args, so the variant control has no effect in this story.
 */
export const Variants: Story = {
  render: (args) => (
    <>
      {VARIANTS.map((variant) => (
        <Example key={variant} caption={variant}>
          <QelEmpty {...args} variant={variant} />
        </Example>
      ))}
    </>
  ),
};

/**
 * An icon's own color is set against the default from the variant, and `py-sm` against the root's
 * `py-2xl`. The second example has no icon or title, so neither part is drawn.
 */
export const Overrides: Story = {
  render: () => (
    <>
      <Example caption="Icon color">
        <QelEmpty icon={<QelStarIcon color="content.warning" />} title="No favorites" />
      </Example>
      <Example caption="Spacing">
        <QelEmpty className="py-sm" description="Nothing this month." />
      </Example>
    </>
  ),
};

export const EjectedIcon: Story = { render: () => <CaughtUp /> };

/**
 * Two actions need the composed form or children, as the short form has no prop for them.
 */
export const Composed: Story = {
  render: () => (
    <QelEmpty.Root>
      <QelEmpty.Icon>
        <QelInboxIcon />
      </QelEmpty.Icon>
      <QelEmpty.Title>No transactions yet</QelEmpty.Title>
      <QelEmpty.Description>Connect an account to get started.</QelEmpty.Description>
      <QelEmpty.Actions>
        <QelButton variant="primary">Add account</QelButton>
        <QelButton variant="default">Import CSV</QelButton>
      </QelEmpty.Actions>
    </QelEmpty.Root>
  ),
};

export const Gallery: Story = {
  render: () => (
    <>
      <Example caption="title-only">
        <QelEmpty title="Nothing here" />
      </Example>
      <Example caption="error">
        <QelEmpty
          variant="danger"
          icon={<QelAlertTriangleIcon />}
          title="Unable to load data"
          description="Please try again."
        />
      </Example>
      <Example caption="ejected-icon">
        <CaughtUp />
      </Example>
    </>
  ),
};

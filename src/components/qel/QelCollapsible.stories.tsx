/*
 * Shows the collapsible with each way of making its trigger: plain children, a rendered button,
 * and a rendered button that receives the trigger's children. The playground controls the open
 * state from outside, while the gallery leaves it to the collapsible.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { TOGGLE, Specimen, inColumn } from '@/catalogue/specimens';
import { QelButton } from './QelButton';
import { QelCollapsible } from './QelCollapsible';
import { QelChevronDownIcon, QelChevronUpIcon } from './QelIcon';
import { QelText } from './QelText';

/**
 * The stories have their own args type because `title` and `content` are not props of the
 * collapsible; each `render` places them in the parts.
 */
type Args = { title: string; content: string; defaultOpen: boolean };

const chevron = (open: boolean) => (open ? <QelChevronDownIcon /> : <QelChevronUpIcon />);

function Content({ text }: { text: string }) {
  // The padding sits on the text, inside the box whose height is measured, so the gap opens and
  // closes together with the text.
  return (
    <QelCollapsible.Content>
      <QelText className="pt-xs">{text}</QelText>
    </QelCollapsible.Content>
  );
}

function PlaygroundCollapsible({ title, content, defaultOpen }: Args) {
  // The state lives here because the chevron, which is built outside the collapsible's parts,
  // needs to know it. `defaultOpen` is only the starting value.
  const [open, setOpen] = useState(defaultOpen);
  return (
    <QelCollapsible open={open} onOpenChange={setOpen}>
      <QelCollapsible.Trigger
        render={
          <QelButton variant="primary" endIcon={chevron(open)}>
            {title}
          </QelButton>
        }
      />
      <Content text={content} />
    </QelCollapsible>
  );
}

const meta: Meta<Args> = {
  component: QelCollapsible,
  decorators: [inColumn()],
  args: {
    title: 'Click to expand',
    content: 'This is the collapsible content. It can hold any elements.',
    defaultOpen: false,
  },
  argTypes: { defaultOpen: TOGGLE },
};
export default meta;

type Story = StoryObj<Args>;

export const Playground: Story = { render: (args) => <PlaygroundCollapsible {...args} /> };

/**
 * Three kinds of trigger, each closed and open, make six specimens. The same two keys recur in all
 * three lists, which is allowed because React compares keys only within one array.
 */
export const Gallery: Story = {
  // Only the texts come from the args. The `defaultOpen` control has no effect here, as every
  // specimen sets its own.
  render: ({ title, content }) => (
    <>
      {[false, true].map((open) => (
        <Specimen key={String(open)} caption={open ? 'Open (defaultOpen)' : 'Closed (default)'}>
          <QelCollapsible defaultOpen={open}>
            <QelCollapsible.Trigger>
              <QelText weight="medium">{title}</QelText>
            </QelCollapsible.Trigger>
            <Content text={content} />
          </QelCollapsible>
        </Specimen>
      ))}
      {[false, true].map((open) => (
        <Specimen key={String(open)} caption={`${open ? 'Open' : 'Closed'} (render)`}>
          <QelCollapsible defaultOpen={open}>
            <QelCollapsible.Trigger
              render={
                <QelButton variant="primary" endIcon={chevron(open)}>
                  {title}
                </QelButton>
              }
            />
            <Content text={content} />
          </QelCollapsible>
        </Specimen>
      ))}
      {[false, true].map((open) => (
        <Specimen key={String(open)} caption={`${open ? 'Open' : 'Closed'} (render + children)`}>
          <QelCollapsible defaultOpen={open}>
            <QelCollapsible.Trigger render={<QelButton variant="primary" endIcon={chevron(open)} />}>
              Children injected into render button
            </QelCollapsible.Trigger>
            <Content text={content} />
          </QelCollapsible>
        </Specimen>
      ))}
    </>
  ),
};

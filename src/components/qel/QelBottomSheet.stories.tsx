/*
 * Puts the bottom sheet in the catalogue with different headers, actions, sizes and content. A
 * sheet is opened and closed through its ref, so a hook owns that ref and gives out present and
 * dismiss. Most stories go through a host that draws the open button and the sheet, and lets the
 * story build props that need dismiss, such as a close button. One story composes the sheet from
 * its parts instead, and another adds a selection kept in state.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useEffect, useRef, useState } from 'react';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { fn } from 'storybook/test';
import { isCaptureMode } from '@/catalogue/capture/determinism';
import { TOGGLE, inColumn, selectOf, TEXT_CONTROL } from '@/catalogue/specimens';
import { QelBottomSheet, type QelBottomSheetHandle, type QelBottomSheetProps } from './QelBottomSheet';
import { QelButton } from './QelButton';
import { QelCheckbox } from './QelCheckbox';
import { QelText } from './QelText';
import { QelView } from './QelView';
import { toggleValue } from './compound/toggleValue';

/**
 * Ids are the 1-based positions as strings, so 'Joint Checking' is '1' and 'Wallet' is '14'. The
 * stories below rely on this to preselect accounts.
 */
const ACCOUNTS = [
  'Joint Checking',
  'Everyday Savings',
  'Travel Rewards Card',
  'Cash Back Card',
  'Emergency Fund',
  'Brokerage',
  'Retirement Plan',
  'Health Savings',
  'College Fund',
  'Mortgage',
  'Auto Loan',
  'Student Loan',
  'Holiday Savings',
  'Wallet',
].map((name, index) => ({ id: String(index + 1), name }));

const ROW = 'flex-row-reverse justify-between py-sm';

/** A sheet's reference, with its open and close. A picture needs the sheet open, so capture mode presents it. */
function useSheet() {
  const ref = useRef<QelBottomSheetHandle>(null);
  // Runs after mount, when the ref is already filled; during the first render it is still null.
  // The empty list keeps a later re-render from opening a closed sheet again.
  useEffect(() => {
    if (isCaptureMode) void ref.current?.present();
  }, []);
  // The optional calls do nothing while the ref is empty, and void drops the promise, so both can
  // serve as plain press handlers.
  return [ref, { present: () => void ref.current?.present(), dismiss: () => void ref.current?.dismiss() }] as const;
}

function CloseButton({ onPress }: { onPress: () => void }) {
  return <QelBottomSheet.HeaderButton icon="x" accessibilityLabel="Close" onPress={onPress} />;
}

function ConfirmButton({ onPress }: { onPress: () => void }) {
  return <QelBottomSheet.HeaderButton icon="check" variant="primary" accessibilityLabel="Confirm" onPress={onPress} />;
}

/**
 * A plain function, not a component: it returns a fragment with the secondary button first. The
 * presses go to mock functions and do not call dismiss.
 */
function twoActions(secondary: string, primary: string) {
  return (
    <>
      <QelBottomSheet.ActionButton onPress={fn()}>{secondary}</QelBottomSheet.ActionButton>
      <QelBottomSheet.ActionButton variant="primary" onPress={fn()}>
        {primary}
      </QelBottomSheet.ActionButton>
    </>
  );
}

/**
 * withHandle exists because the ref is created in here, out of the story's reach. It is called on
 * render with dismiss, and its result is spread last, so it wins over the same prop given
 * directly. Left out, it adds nothing.
 */
function Host({
  withHandle,
  ...props
}: QelBottomSheetProps & { withHandle?: (dismiss: () => void) => QelBottomSheetProps }) {
  const [ref, { present, dismiss }] = useSheet();
  return (
    <>
      <QelButton variant="primary" onPress={present}>
        Open sheet
      </QelButton>
      <QelBottomSheet ref={ref} {...props} {...withHandle?.(dismiss)} />
    </>
  );
}

/**
 * Takes size, scrollable and actionsLayout from the args; the title and body are written out as
 * parts. The trigger opens the sheet, so just dismiss is taken from the hook, whose ref is still
 * needed for capture mode.
 */
function ComposedExample({ size, scrollable, actionsLayout }: QelBottomSheetProps) {
  const [ref, { dismiss }] = useSheet();
  return (
    <QelBottomSheet.Root>
      <QelBottomSheet.Trigger render={<QelButton variant="primary">Open sheet</QelButton>} />
      <QelBottomSheet.Content ref={ref} size={size} scrollable={scrollable} actionsLayout={actionsLayout}>
        <QelBottomSheet.Header>
          <QelBottomSheet.HeaderSlot side="left">
            <CloseButton onPress={dismiss} />
          </QelBottomSheet.HeaderSlot>
          <QelBottomSheet.Title>Select accounts</QelBottomSheet.Title>
          <QelBottomSheet.Description>3 selected</QelBottomSheet.Description>
          <QelBottomSheet.HeaderSlot side="right">
            <ConfirmButton onPress={dismiss} />
          </QelBottomSheet.HeaderSlot>
        </QelBottomSheet.Header>
        <QelBottomSheet.Body>
          {ACCOUNTS.map(({ id, name }) => (
            <QelCheckbox key={id} label={name} checked={Number(id) <= 3} className={ROW} />
          ))}
        </QelBottomSheet.Body>
        <QelBottomSheet.Footer>
          <QelBottomSheet.ActionButton onPress={dismiss}>Cancel</QelBottomSheet.ActionButton>
          <QelBottomSheet.ActionButton variant="primary" onPress={dismiss}>
            Confirm
          </QelBottomSheet.ActionButton>
        </QelBottomSheet.Footer>
      </QelBottomSheet.Content>
    </QelBottomSheet.Root>
  );
}

/**
 * The selection is held above the sheet because the subtitle, the actions and the checkboxes all
 * read it. With '1' and '3' selected the count is 2, giving '2 selected' and a '2 Selected'
 * button. 'Clear all' brings the count to 0, and both the subtitle and the actions become false.
 */
function AccountFilterSheet({ initialSelected = [], ...props }: QelBottomSheetProps & { initialSelected?: string[] }) {
  // initialSelected counts on the first render; later changes to it have no effect.
  const [selected, setSelected] = useState(initialSelected);
  const count = selected.length;
  return (
    <Host
      {...props}
      subtitle={count > 0 && `${count} selected`}
      withHandle={(dismiss) => ({
        headerLeft: <CloseButton onPress={dismiss} />,
        actions: count > 0 && (
          <>
            <QelBottomSheet.ActionButton onPress={() => setSelected([])}>Clear all</QelBottomSheet.ActionButton>
            <QelBottomSheet.ActionButton
              variant="primary"
              onPress={dismiss}
            >{`${count} Selected`}</QelBottomSheet.ActionButton>
          </>
        ),
      })}
    >
      {ACCOUNTS.map(({ id, name }) => (
        <QelCheckbox
          key={id}
          label={name}
          checked={selected.includes(id)}
          onCheckedChange={() => setSelected(toggleValue(selected, id, true))}
          className={ROW}
        />
      ))}
    </Host>
  );
}

/**
 * The height stays 220 while the width follows the container, and 'slice' crops instead of leaving
 * gaps. At a width of 320 the scale stays 1 and 35 units go from each side; at 780 it is 2 and 110
 * go from the top and from the bottom.
 */
function SplitBillPicture() {
  return (
    <Svg width="100%" height={220} viewBox="0 0 390 220" preserveAspectRatio="xMidYMid slice">
      <Rect width={390} height={220} fill="#F6DFC8" />
      <Circle cx={195} cy={210} r={150} fill="#EFC8A2" />
      <Path d="M140 44h110v140l-11-8-11 8-11-8-11 8-11-8-11 8-11-8-11 8-11-8-11 8z" fill="#FFFFFF" />
      <Path d="M158 74h74M158 98h48M158 122h62M204 150h28" stroke="#D8CEC4" strokeWidth={7} strokeLinecap="round" />
      <Circle cx={126} cy={140} r={24} fill="#B8541C" />
      <Circle cx={264} cy={96} r={24} fill="#3E7C66" />
    </Svg>
  );
}

const meta: Meta<typeof QelBottomSheet> = {
  component: QelBottomSheet,
  decorators: [inColumn('items-start')],
  parameters: { capture: 'fullScreen' },
  args: {
    title: 'Review transactions',
    children: (
      <QelText color="secondary">
        Twelve transactions came in since your last visit. Look through them now, or skip them and come back later.
      </QelText>
    ),
    onDismiss: fn(),
  },
  argTypes: {
    title: TEXT_CONTROL,
    subtitle: TEXT_CONTROL,
    size: selectOf(['auto', 'half', 'full']),
    actionsLayout: selectOf(['inline', 'stacked']),
    scrollable: TOGGLE,
    grabber: TOGGLE,
  },
};
export default meta;

type Story = StoryObj<typeof QelBottomSheet>;

export const WithHeader: Story = {
  args: { subtitle: 'January 2026' },
  render: (args) => (
    <Host
      {...args}
      withHandle={(dismiss) => ({
        headerLeft: <CloseButton onPress={dismiss} />,
        headerRight: <ConfirmButton onPress={dismiss} />,
      })}
    />
  ),
};

export const ActionsInline: Story = { render: (args) => <Host {...args} actions={twoActions('Skip', 'Reviewed')} /> };

export const ActionsStacked: Story = {
  args: { actionsLayout: 'stacked' },
  render: (args) => <Host {...args} actions={twoActions('Cancel', 'Continue')} />,
};

export const HeroImage: Story = {
  args: { title: undefined },
  // The children written here replace the ones from the shared args. The heading is part of the
  // body, so the accessibility label gives the sheet a name.
  render: (args) => (
    <Host
      {...args}
      accessibilityLabel="Split the bill"
      hero={<SplitBillPicture />}
      actions={
        <QelBottomSheet.ActionButton variant="primary" onPress={fn()}>
          Try it out
        </QelBottomSheet.ActionButton>
      }
      withHandle={(dismiss) => ({ headerRight: <CloseButton onPress={dismiss} /> })}
    >
      <QelView className="items-center gap-xs">
        <QelText size="lg" weight="medium">
          Split the bill in seconds
        </QelText>
        <QelText color="secondary" className="text-center">
          The fastest, simplest way to split group expenses, right inside Quorvan. Scan your receipt, share the link,
          and get paid.
        </QelText>
      </QelView>
    </Host>
  ),
};

export const SizeHalf: Story = {
  args: { size: 'half', grabber: true },
  render: (args) => <Host {...args} withHandle={(dismiss) => ({ headerRight: <CloseButton onPress={dismiss} /> })} />,
};

export const Composed: Story = {
  args: { size: 'half', scrollable: true },
  render: (args) => <ComposedExample {...args} />,
};

export const AccountFilter: Story = {
  args: { title: 'Accounts', scrollable: true },
  // Starts with 'Joint Checking' and 'Travel Rewards Card' ticked.
  render: (args) => <AccountFilterSheet {...args} initialSelected={['1', '3']} />,
};

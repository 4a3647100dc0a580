/*
 * Builds an accordion out of `QelCollapsible` items. The root holds the list of open values and
 * shares it, with a `toggle`, through context. An item looks itself up in that list and passes the
 * answer to its collapsible, and a press on the trigger comes back through the item to `toggle`.
 * So items keep no open state of their own, and their values have to differ within one accordion.
 */
import type { ComponentProps, ReactNode } from 'react';
import { cn } from '@/theme/classNames';
import { createPartContext } from './compound/createPartContext';
import { QelCollapsible, type QelCollapsibleTriggerProps } from './QelCollapsible';
import { QelText } from './QelText';
import { QelView } from './QelView';
import { toggleValue } from './compound/toggleValue';
import { useControllableState } from './compound/useControllableState';

/**
 * The message is for an item rendered outside the root, where there is no list to read.
 */
const [AccordionContext, useAccordion] = createPartContext<{
  openValues: string[];
  toggle: (value: string) => void;
}>('QelAccordion.Item must be used inside <QelAccordion>');

type PartProps = { children?: ReactNode; className?: string };

export type QelAccordionProps = ComponentProps<typeof QelView> & {
  type?: 'single' | 'multiple';
  /** The values of the open items: a list for both types. */
  value?: string[];
  /**
   * Open at the start when `value` is not given.
   */
  defaultValue?: string[];
  onValueChange?: (value: string[]) => void;
};

/**
 * `type` affects just what a toggle does to the list, not the shape of the list: `value` and
 * `onValueChange` deal in arrays for "single" as well.
 */
function QelAccordionRoot({ type = 'single', value, defaultValue = [], onValueChange, ...props }: QelAccordionProps) {
  const [openValues, setOpenValues] = useControllableState(value, defaultValue, onValueChange);
  const toggle = (item: string) => setOpenValues(toggleValue(openValues, item, type === 'multiple'));

  return (
    <AccordionContext value={{ openValues, toggle }}>
      <QelView {...props} />
    </AccordionContext>
  );
}

/**
 * The new open state that the collapsible reports is not used; the root works it out from its
 * list. Two items with the same value would open and close together.
 */
function QelAccordionItem({ value, ...props }: PartProps & { value: string }) {
  const { openValues, toggle } = useAccordion();
  return <QelCollapsible open={openValues.includes(value)} onOpenChange={() => toggle(value)} {...props} />;
}

function QelAccordionHeader(props: PartProps) {
  return <QelView role="heading" {...props} />;
}

function QelAccordionTrigger(props: QelCollapsibleTriggerProps) {
  // A caller that draws its own trigger gets no padding or text styling from here.
  if (props.render) return <QelCollapsible.Trigger {...props} />;

  const { children, className } = props;
  return (
    <QelCollapsible.Trigger {...props} className={cn('p-default active:opacity-70', className)}>
      {typeof children === 'string' ? <QelText weight="medium">{children}</QelText> : children}
    </QelCollapsible.Trigger>
  );
}

/**
 * The padding sits on an inner view, and `className` goes there too, not to the collapsible part
 * around it.
 */
function QelAccordionContent({ children, className }: PartProps) {
  return (
    <QelCollapsible.Content>
      <QelView className={cn('px-default pb-default', className)}>{children}</QelView>
    </QelCollapsible.Content>
  );
}

/** Collapsible items of which one, or any number, may be open. */
export const QelAccordion = Object.assign(QelAccordionRoot, {
  Root: QelAccordionRoot,
  Item: QelAccordionItem,
  Header: QelAccordionHeader,
  Trigger: QelAccordionTrigger,
  Content: QelAccordionContent,
});

/*
 * Builds a card from five styled boxes and two text parts. The parts share no context or state, so
 * any of them can be left out or used in another order.
 */
import type { ComponentProps } from 'react';
import { tv } from '@/theme/classNames';
import { QelText } from './QelText';
import { QelView } from './QelView';

/**
 * Called once on load: no variant depends on props, so the slot functions can serve every card.
 */
const slots = tv({
  slots: {
    root: 'flex-col overflow-hidden rounded-default bg-background-primary shadow-md',
    header: 'flex-row items-center gap-2xs rounded-t-default border-b border-b-divider-primary p-sm',
    action: 'ml-auto flex-row items-center gap-2xs',
    content: 'flex-col p-lg',
    footer: 'flex-row items-center border-t border-t-divider-primary p-default',
  },
})();

/**
 * Call this at module level only. A call during render would make a new component type each time,
 * and React would remount everything inside it.
 */
function boxPart(slot: 'root' | 'header' | 'action' | 'content' | 'footer') {
  return function QelCardPart({ className, ...props }: ComponentProps<typeof QelView>) {
    return <QelView className={slots[slot]({ className })} {...props} />;
  };
}

function QelCardTitle(props: ComponentProps<typeof QelText>) {
  return <QelText size="lg" weight="medium" {...props} />;
}

function QelCardDescription(props: ComponentProps<typeof QelText>) {
  return <QelText weight="medium" color="secondary" {...props} />;
}

const QelCardRoot = boxPart('root');

export const QelCard = Object.assign(QelCardRoot, {
  Root: QelCardRoot,
  Header: boxPart('header'),
  Title: QelCardTitle,
  Description: QelCardDescription,
  Action: boxPart('action'),
  Content: boxPart('content'),
  Footer: boxPart('footer'),
});

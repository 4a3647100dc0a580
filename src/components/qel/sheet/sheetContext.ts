/*
 * Holds what the parts of a bottom sheet share: class names per region, picked by variants, and a
 * context that hands those slots, the flags and the scroll offset to parts such as the header.
 */
import type { SharedValue } from 'react-native-reanimated';
import { tv } from '@/theme/classNames';
import { createPartContext } from '../compound/createPartContext';

/**
 * `hasHero` takes the header out of the flow and lays it over the top of the content, where `z-1`
 * keeps it in front. The body then no longer starts below the header and gets its own `pt-xl`.
 */
export const bottomSheet = tv({
  slots: {
    content: 'shrink',
    header: 'z-1 h-[78px] shrink-0 flex-row items-center gap-xs px-default',
    body: 'px-default',
    footer: 'shrink-0 gap-sm px-default pt-default',
    footerAction: '',
  },
  variants: {
    scrollable: { true: { footer: 'bg-background-page shadow-upcast' }, false: { body: 'shrink web:overflow-y-auto' } },
    actionsLayout: { inline: { footer: 'flex-row', footerAction: 'flex-1' }, stacked: {} },
    hasHeader: { false: { body: 'pt-xl' } },
    hasHero: { true: { header: 'absolute inset-x-0 top-0', body: 'pt-xl' } },
    bodyFill: { true: { content: 'flex-1', body: 'grow' } },
  },
});

export const [SheetContentContext, useSheetContent] = createPartContext<{
  slots: ReturnType<typeof bottomSheet>;
  scrollable: boolean;
  hasFooter: boolean;
  /** How far the body has been scrolled. */
  scrollY: SharedValue<number>;
}>('QelBottomSheet parts must be used inside <QelBottomSheet.Content>');

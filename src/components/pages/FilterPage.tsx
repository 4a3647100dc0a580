/*
 * Lays out filters as a scrolling body with a pinned footer. The footer has two forms: with
 * `onApply` the page draws both buttons itself and calls back, and without it
 * `FilterFooterButtons` takes over. The page keeps no filter values; the caller says what can be
 * cleared or applied.
 */
import type { PropsWithChildren } from 'react';
import { FilterFooterButtons } from '../forms/filters/FilterFooterButtons';
import { ScreenFooter } from '../kit/layout/ScreenFooter';
import { ScrollView } from '../kit/layout/ScrollView';
import { QelButton } from '../qel/QelButton';
import { QelView } from '../qel/QelView';

type Props = PropsWithChildren<{
  /**
   * Enables "Clear all" in the page's own footer, and is handed to `FilterFooterButtons` as
   * `isValid` in the other.
   */
  canClear: boolean;
  onClear: () => void;
  /**
   * Read only together with `onApply`; the form's footer doesn't receive it.
   */
  canApply?: boolean;
  /** Without it, "Apply" submits the form around the page. */
  onApply?: () => void;
}>;

/** Full-width rows under `FilterSectionHeader`s, and two buttons pinned under them. */
export function FilterPage({ canClear, onClear, canApply = true, onApply, children }: Props) {
  return (
    <>
      <ScrollView className="flex-1" contentContainerClassName="pb-xl">
        {children}
      </ScrollView>
      <ScreenFooter innerClassName="p-gutter">
        {onApply ? (
          <QelView className="flex-row items-center gap-default">
            <QelButton size="md" className="flex-1" disabled={!canClear} onPress={onClear}>
              Clear all
            </QelButton>
            <QelButton variant="primary" size="md" className="flex-1" disabled={!canApply} onPress={onApply}>
              Apply
            </QelButton>
          </QelView>
        ) : (
          <FilterFooterButtons isValid={canClear} onClear={onClear} />
        )}
      </ScreenFooter>
    </>
  );
}

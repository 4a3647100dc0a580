/*
 * Lists holdings grouped into sections, with a switch between their values and the changes of
 * their prices. The sections come from the holdings passed in, while the chosen view is the one
 * piece of state kept here. It decides both the figures in the rows and whether the section
 * headings name a period. Loading hides the switch, the sections, the fallback and the footer
 * behind a spinner.
 */
import { useMemo, useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { SegmentedControl } from '@/components/kit/inputs/SegmentedControl';
import { Dimmed } from '@/components/kit/layout/Dimmed';
import { ListBand } from '@/components/kit/lists/ListBand';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { describeDateRange } from '@common/lib/investments/filters';
import { HoldingRow } from './HoldingRow';
import { getAccountItself, getHoldingSections } from './holdings';
import { MarketPricesButton } from './MarketPricesButton';
import { getPriceChange, type ListedAggregate } from './periods';

type HoldingsView = 'value' | 'change';

const VIEWS: { title: string; value: HoldingsView }[] = [
  { title: 'Value', value: 'value' },
  { title: 'Change', value: 'change' },
];

interface Props {
  /** On whose page they stand, which what is left of its balance doesn't lead to. */
  accountId?: string;
  holdings: readonly ListedAggregate[];
  loading?: boolean;
  /**
   * Dims the list and keeps its rows from being pressed.
   */
  disabled?: boolean;
  /** The period of the changes. */
  dateRangeShortcut?: number;
  /**
   * Without it, the mark of manual holdings is left off.
   */
  showManualHoldingIndicator?: boolean;
  /** Shown while there are no holdings. */
  fallback?: ReactNode;
  /**
   * Shown below the sections, or below the fallback, once loading has ended.
   */
  footer?: ReactNode;
  /**
   * Gets the whole aggregate, so the caller can choose between the detail of a single holding and
   * that of several.
   */
  onPressHolding: (aggregate: ListedAggregate) => void;
}

/** Finds the first day of which any price in a section is known. For what was linked lately, that is later than in other sections. */
const findPricedSince = (aggregates: readonly ListedAggregate[]) =>
  aggregates.flatMap(({ security }) => security?.pricedSince ?? []).sort()[0];

/** Holdings in sections by type, with their values or the changes of their prices. */
export function HoldingsList(props: Props) {
  const { holdings, loading, disabled, dateRangeShortcut, fallback, onPressHolding } = props;
  const [view, setView] = useState<HoldingsView>('value');
  // Grouping is redone when the holdings change, not when the view is switched.
  const sections = useMemo(() => getHoldingSections(holdings), [holdings]);
  const showChange = view === 'change';

  // Name, ticker and type come from the security where there is one, and otherwise from the first
  // holding. The name ends as an empty string if neither has one.
  function drawRow(aggregate: ListedAggregate) {
    const {
      security,
      holdings: [holding],
    } = aggregate;
    // For some aggregates this gives the account that the row stands for. A share count would mean
    // nothing there, so the quantity is left out.
    const accountItself = getAccountItself(aggregate);
    // A row that stands for an account leads nowhere on that account's own page: with accountId
    // "a1", the row of "a1" can't be pressed, but that of "a2" can. Without an accountId such rows
    // lead on as usual.
    const leadsOn = !disabled && (!accountItself || accountItself.id !== props.accountId);
    // Uses the same period as the section headings, so figures and dates agree. When there is no
    // change for it, the row gets undefined and shows dashes.
    const change = getPriceChange(aggregate, dateRangeShortcut);
    return (
      <HoldingRow
        key={aggregate.id}
        name={security?.name ?? holding?.name ?? ''}
        ticker={security?.ticker ?? holding?.ticker}
        type={security?.type ?? holding?.type}
        isManual={props.showManualHoldingIndicator && holding?.isManual}
        quantity={accountItself ? undefined : aggregate.quantity}
        totalValue={aggregate.totalValue}
        showChange={showChange}
        changeDollars={change?.changeDollars}
        changePercent={change?.changePercent}
        onPress={leadsOn ? () => onPressHolding(aggregate) : undefined}
      />
    );
  }

  // The switch needs at least one section. In the change view, each heading describes the period
  // using the earliest day with a known price in that section, so headings can differ.
  return (
    <Dimmed disabled={disabled}>
      <View className="bg-background-primary">
        <View className="min-h-16 flex-row items-center gap-xs px-default">
          <QelText role="heading" aria-level={2} weight="medium">
            Holdings
          </QelText>
          <MarketPricesButton />
          {!loading && sections.length > 0 && (
            <View className="ml-auto w-44 max-w-[60%]">
              <SegmentedControl background="card" options={VIEWS} value={view} onChange={setView} />
            </View>
          )}
        </View>
        {loading ? (
          <View className="items-center p-3xl">
            <QelSpinner />
          </View>
        ) : (
          sections.map(({ title, aggregates }) => (
            <View key={title}>
              <ListBand
                title={title}
                right={showChange ? describeDateRange(dateRangeShortcut, findPricedSince(aggregates)) : undefined}
              />
              {aggregates.map(drawRow)}
            </View>
          ))
        )}
        {!loading && sections.length === 0 && fallback}
        {!loading && props.footer}
      </View>
    </Dimmed>
  );
}

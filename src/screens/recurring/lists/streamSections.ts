/*
 * Turns a sorted list of streams into titled sections: canceled streams are split off, the active
 * ones gathered by title, and the canceled ones put at the end if there are any.
 */
import { groupBy as groupItems } from 'es-toolkit';
import type { Mobile_GetAllRecurringTransactionItemsQuery } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';
import { getFrequencyLabel } from '@common/lib/recurring/frequencies';
import { splitActiveCanceledItems } from '@common/lib/recurring/streams';

export type StreamItem = Mobile_GetAllRecurringTransactionItemsQuery['recurringTransactionStreams'][number];

export interface StreamSection {
  title: string;
  data: StreamItem[];
}

/**
 * The title doubles as the grouping key, so items with equal titles share a section even when they
 * aren't neighbours. A missing or unknown grouping puts them all under 'Active'.
 */
function getGroupTitle({ stream, category }: StreamItem, groupBy: Maybe<string>) {
  if (groupBy === 'frequency') return getFrequencyLabel(stream.frequency);
  if (groupBy === 'category') return category?.name ?? 'No category';
  return 'Active';
}

/** A section for each run of items of one group, and last the canceled ones, which are due no more. */
export function getStreamSections(sortedItems: readonly StreamItem[], groupBy: Maybe<string>): StreamSection[] {
  const { active, canceled } = splitActiveCanceledItems(sortedItems);
  const sections = Object.entries(groupItems(active, (item) => getGroupTitle(item, groupBy))).map(([title, data]) => ({
    title,
    data,
  }));
  return canceled.length > 0 ? [...sections, { title: 'Canceled', data: canceled }] : sections;
}

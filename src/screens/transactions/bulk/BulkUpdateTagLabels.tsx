/*
 * Lists tag names in one run of text, with the removed ones struck through.
 */
import { Fragment } from 'react';
import { QelText } from '@/components/qel/QelText';
import type { TagLabel } from './bulkSummary';

export function BulkUpdateTagLabels({ data }: { data: readonly TagLabel[] }) {
  // The strike-through can't be heard, so screen readers get it in words: tax kept and trip
  // removed read "tax, remove trip".
  const spoken = data.map(({ name, isRemoved }) => (isRemoved ? `remove ${name}` : name)).join(', ');
  return (
    <QelText accessibilityLabel={spoken} className="flex-1 text-right">
      {data.map(({ name, isRemoved }, index) => (
        <Fragment key={name}>
          {index > 0 && ', '}
          <QelText color={isRemoved ? 'secondary' : 'primary'} className={isRemoved ? 'line-through' : undefined}>
            {name}
          </QelText>
        </Fragment>
      ))}
    </QelText>
  );
}

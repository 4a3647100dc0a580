import type { ReactNode } from 'react';
import { QelText } from '../qel/QelText';
import { QelView } from '../qel/QelView';

type Props = {
  /** A line over the figure. */
  caption?: string;
  /** A text, or what edits it in place. */
  figure: ReactNode;
  /** A sentence under it. */
  note?: string | false;
  /** Small buttons. */
  actions?: ReactNode;
};

/** What a detail is about, centred over its cards. */
export function DetailFigure({ caption, figure, note, actions }: Props) {
  return (
    <QelView className="items-center gap-sm py-xs">
      <QelView className="w-full items-center gap-2xs">
        {!!caption && (
          <QelText color="secondary" className="text-center">
            {caption}
          </QelText>
        )}
        {typeof figure === 'string' ? (
          <QelText size="2xl" weight="medium" className="text-center tabular-nums">
            {figure}
          </QelText>
        ) : (
          figure
        )}
        {!!note && (
          <QelText size="sm" color="secondary" className="max-w-[320px] text-center">
            {note}
          </QelText>
        )}
      </QelView>
      {!!actions && <QelView className="flex-row flex-wrap justify-center gap-xs">{actions}</QelView>}
    </QelView>
  );
}

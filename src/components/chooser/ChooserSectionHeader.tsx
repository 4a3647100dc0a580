/*
 * A one-line heading for a section of choices, drawn at a fixed height.
 */
import { QelText } from '../qel/QelText';
import { QelView } from '../qel/QelView';

/**
 * The view below takes its height from this constant, so code that reads it gets the height that
 * is drawn.
 */
export const CHOOSER_SECTION_HEADER_HEIGHT = 36;

export function ChooserSectionHeader({ title }: { title: string }) {
  return (
    <QelView
      className="justify-center border-b border-divider-primary bg-background-page px-default"
      style={{ height: CHOOSER_SECTION_HEADER_HEIGHT }}
    >
      <QelText role="heading" size="sm" weight="medium" color="secondary" numberOfLines={1}>
        {title}
      </QelText>
    </QelView>
  );
}

/*
 * Draws a table whose columns can be sorted by pressing their headers. Column widths are estimated
 * from the length of the texts, then compared with the measured width of the card: either the
 * columns share the room, or the table scrolls sideways with a column cut at the edge. Headers and
 * cells take their widths from the same function, which is what keeps them aligned, as each row is
 * laid out by itself. Sorting changes the order of the rows but not the widths or the alignment.
 */
import { range, sum } from 'es-toolkit';
import { useMemo, useState, type ReactNode } from 'react';
import { ScrollView, View, type ViewStyle } from 'react-native';
import { MeasureView } from '@/components/kit/layout/MeasureView';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText, type QelTextProps } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { isoDateToAbbreviatedMonthDayAndYear } from '@common/lib/dates';
import { makeBlockRenderer } from '../components/BlockRenderer';
import { TableBlock, type TableCell } from './blockDefinitions';
import { ISO_DAY } from './chartLabels';
import { EntityRenderer } from './EntityRenderer';
import { MessageCard } from './MessageCard';
import { sortTableRows, type SortDirection } from './sortTableRows';

/**
 * An estimate of the average width of a character, used in place of measuring the text.
 */
const CHARACTER_PX = 7.6;
const PADDING_PX = 30;
/** Of an entity's logo, or of the arrow that a sorted column's header gets. */
const ICON_PX = 22;
/** Longer texts wrap. */
const WIDEST_PX = 136;

/** About what each column needs. */
function getColumnWidths(headers: readonly string[], rows: readonly TableCell[][]) {
  // "Amount" as a header needs 30 + 6 × 7.6 + 22 = 97.6. A plain text of 14 characters would need
  // 136.4 and is held at 136.
  const measure = (text: string, hasIcon: boolean) =>
    Math.min(WIDEST_PX, PADDING_PX + text.length * CHARACTER_PX + (hasIcon ? ICON_PX : 0));
  // The longest of the header row and the rows sets the number of columns, so a row with more
  // cells than there are headers still gets a width for each. Headers count the arrow from the
  // start, so that sorting doesn't shift the columns.
  return range(Math.max(headers.length, ...rows.map(({ length }) => length))).map((position) =>
    Math.max(
      measure(headers[position] ?? '', true),
      ...rows.map((row) => measure(row[position]?.value ?? '', row[position]?.type !== 'text')),
    ),
  );
}

/**
 * The share of the cut column that stays visible at the edge.
 */
const CUT_AT = 0.6;
/** The estimates leave this much room. */
const GREATEST_SQUEEZE = 0.94;

/** How much to widen the columns of a table that scrolls, so that the edge cuts one in two and says so. */
function getStretch(columnWidths: readonly number[], width: number) {
  // Start is the unstretched left edge of the current column. The stretch stays 1 if even the
  // first column can't be cut within the width.
  let [start, stretch] = [0, 1];
  for (const columnWidth of columnWidths) {
    // For three columns of 136 in a width of 300, the cuts lie at 81.6, 217.6 and 353.6. The third
    // is too far even when squeezed (332.4), so the second decides: 300 / 217.6 is about 1.38.
    // Each column becomes 187.5 wide, and the edge falls at 0.6 of the second.
    const cut = start + CUT_AT * columnWidth;
    // A cut slightly past the edge is still accepted, which makes the stretch a little less than
    // 1, but not below 0.94.
    if (GREATEST_SQUEEZE * cut > width) break;
    // Each later cut that passes replaces the one before, so the table is widened as little as
    // possible.
    stretch = width / cut;
    start += columnWidth;
  }
  return stretch;
}

const SORT_NAMES = { asc: 'ascending', desc: 'descending' } as const;

/**
 * Takes the whole text, such as "−$1,234.50" or "12%", with either a hyphen or a true minus sign.
 * An empty text doesn't match, so one blank cell keeps its column at the left.
 */
const FIGURE = /^[+−-]?\$?[\d,.]+%?$/;

/** Figures stand at the right, as does whatever the last column holds. */
const isAtRight = (rows: readonly TableCell[][], position: number, columnCount: number) =>
  position === columnCount - 1 || rows.every((row) => FIGURE.test(row[position]?.value ?? ''));

const TEXT: QelTextProps = { size: 'sm', color: 'secondary', className: 'tabular-nums' };
const LAST_TEXT: QelTextProps = { size: 'sm', weight: 'medium', className: 'text-right tabular-nums' };

function Note({ children }: { children: ReactNode }) {
  return (
    <View className="min-h-20 items-center justify-center p-default">
      <QelText size="sm" color="secondary">
        {children}
      </QelText>
    </View>
  );
}

/**
 * Only a text that matches ISO_DAY is rewritten as a date. Others pass through unchanged.
 */
const formatText = (text: string) => (ISO_DAY.test(text) ? isoDateToAbbreviatedMonthDayAndYear(text) : text);

/** A text in a column of entities leaves the same room for an icon. */
function Cell({ cell, isLast, hasEntities }: { cell: TableCell; isLast: boolean; hasEntities?: boolean }) {
  const textStyle = isLast ? LAST_TEXT : TEXT;
  // In a column with entities, plain texts also go through EntityRenderer, so that their left
  // edges line up with the others.
  if (cell.type === 'text' && !hasEntities) return <QelText {...textStyle}>{formatText(cell.value)}</QelText>;
  return (
    <EntityRenderer
      entityType={cell.entityType}
      entityId={cell.entityId}
      filters={cell.filters}
      fallbackText={cell.value}
      textStyle={textStyle}
    />
  );
}

interface HeaderCellProps {
  /**
   * Read out by screen readers. A header without text gets its position instead, such as "Column
   * 2".
   */
  name: string;
  /** Of the column that the rows are sorted by. */
  direction?: SortDirection;
  alignsRight?: boolean;
  style: ViewStyle;
  onPress: () => void;
  children: string;
}

function HeaderCell({ name, direction, alignsRight, style, onPress, children }: HeaderCellProps) {
  return (
    <View role="columnheader" aria-sort={direction && SORT_NAMES[direction]} style={style}>
      <QelPressable
        aria-label={name}
        onPress={onPress}
        className={cn(
          'min-h-11 flex-row items-center gap-2xs px-sm py-xs active:bg-background-secondary-hover web:hover:bg-background-secondary-hover',
          alignsRight && 'justify-end',
        )}
      >
        <QelText size="sm" weight="medium" numberOfLines={2} className="shrink">
          {children}
        </QelText>
        {direction && <Icon name={direction === 'asc' ? 'chevron-up' : 'chevron-down'} size={16} />}
      </QelPressable>
    </View>
  );
}

interface TableProps {
  headers: readonly string[];
  rows: readonly TableCell[][];
  width: number;
}

function Table({ headers, rows, width }: TableProps) {
  // Undefined until the first press, when the rows stand in the order of the answer.
  const [sorting, setSorting] = useState<{ column: number; direction: SortDirection }>();
  const shownRows = useMemo(
    () => (sorting ? sortTableRows(rows, sorting.column, sorting.direction) : rows),
    [rows, sorting],
  );

  // Measured on the unsorted rows, as the order makes no difference to the widths.
  const columnWidths = useMemo(() => getColumnWidths(headers, rows), [headers, rows]);
  // Where there is room, the columns share it. Otherwise the table scrolls sideways.
  const fits = sum(columnWidths) <= width;
  const stretch = fits ? 1 : getStretch(columnWidths, width);
  const getColumnStyle = (position: number) => {
    // The same number serves as width or as flex share, depending on whether the table fits.
    const columnWidth = stretch * (columnWidths[position] ?? 0);
    // Basis and growth are equal, so spare room is dealt out in proportion: columns of 100 and 50
    // in a width of 300 become 200 and 100. In a scrolling table there is no room to share, and
    // the width is fixed.
    return fits ? { flexGrow: columnWidth, flexBasis: columnWidth, flexShrink: 0 } : { width: columnWidth };
  };
  const atRight = columnWidths.map((_, position) => isAtRight(rows, position, columnWidths.length));
  // One entity is enough to mark the column. A missing cell counts as text.
  const hasEntities = columnWidths.map((_, position) => rows.some((row) => (row[position]?.type ?? 'text') !== 'text'));
  // The first press on a column sorts it descending, the next ascending, and then the two
  // alternate. Moving to another column starts with descending again.
  const sort = (position: number) =>
    setSorting({
      column: position,
      direction: sorting?.column === position && sorting.direction === 'desc' ? 'asc' : 'desc',
    });

  const table = (
    <View role="table" className="min-w-full">
      {headers.length > 0 && (
        <View role="row" className="flex-row border-b border-divider-primary bg-background-secondary">
          {headers.map((header, position) => (
            <HeaderCell
              key={position}
              name={header || `Column ${position + 1}`}
              direction={sorting?.column === position ? sorting.direction : undefined}
              alignsRight={atRight[position]}
              style={getColumnStyle(position)}
              onPress={() => sort(position)}
            >
              {header}
            </HeaderCell>
          ))}
        </View>
      )}
      {shownRows.map((row, index) => (
        <View
          key={index}
          role="row"
          className={cn('flex-row items-center', index > 0 && 'border-t border-divider-primary')}
        >
          {row.map((cell, position) => {
            const isLast = position === row.length - 1;
            return (
              <View
                key={position}
                role="cell"
                className={cn('min-h-11 justify-center px-sm py-xs', atRight[position] && 'items-end')}
                style={getColumnStyle(position)}
              >
                <Cell cell={cell} isLast={isLast} hasEntities={hasEntities[position]} />
              </View>
            );
          })}
        </View>
      ))}
    </View>
  );
  if (fits) return table;
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator>
      {table}
    </ScrollView>
  );
}

export const TableBlockRenderer = makeBlockRenderer(TableBlock)(function TableOfAnswer({
  data: { headers, rows },
  incomplete,
}) {
  // Checked before the empty case, because a table that is still arriving may have no rows yet and
  // would otherwise claim to have no data.
  if (incomplete) {
    return (
      <MessageCard>
        <Note>Loading table data...</Note>
      </MessageCard>
    );
  }
  if (headers.length === 0 && rows.length === 0) {
    return (
      <MessageCard>
        <Note>No data available</Note>
      </MessageCard>
    );
  }
  // The table needs a width to choose between sharing and scrolling, so nothing is drawn inside
  // the card until the layout has been measured.
  return (
    <MessageCard>
      <MeasureView>{(layout) => !!layout && <Table headers={headers} rows={rows} width={layout.width} />}</MeasureView>
    </MessageCard>
  );
});

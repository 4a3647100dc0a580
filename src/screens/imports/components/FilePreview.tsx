/*
 * Shows the start of a file column by column, with a picker above each column for the field it is
 * taken for. The mapping itself belongs to the parent: a choice builds a whole new Columns object
 * and hands it to onChange, and the labels follow from the columns that come back. What is kept
 * here is the order of the columns, taken once on mount, so a file with other columns needs a
 * fresh mount.
 */
import { difference, range, uniq } from 'es-toolkit';
import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { RowGroup } from '@/components/forms/RowGroup';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { cn } from '@/theme/classNames';
import { FIELDS, type Columns, type Field } from '@common/rules/statements/columns';
import type { Line } from '@common/rules/statements/table';
import { FIELD_NAMES } from './fields';

const SHOWN_ROWS = 5;
/**
 * Stands for "no field" in the picker, whose options each need a value. It must differ from the
 * name of every field.
 */
const NOT_USED = 'none';
/** By these a person sees whether the file is taken for what it is. */
const TELLING: readonly Field[] = ['date', 'amount', 'debit', 'credit', 'merchant', 'statement'];

/** The first column begins where the rows of other cards do. */
const insetOf = (index: number) => (index === 0 ? 'pr-default pl-xl' : 'px-default');

interface Props {
  headings: readonly string[];
  lines: readonly Line[];
  columns: Columns;
  onChange: (columns: Columns) => void;
}

/** The first rows of a file, below what each column is taken for. */
export function FilePreview({ headings, lines, columns, onChange }: Props) {
  const rows = lines.slice(0, SHOWN_ROWS);
  // A row may have more cells than there are headings, or fewer, so the longest of them decides.
  // Only the shown rows are measured: with 3 headings and a shown row of 5 cells, the width is 5,
  // and the last two are headed "Column 4" and "Column 5".
  const width = Math.max(headings.length, ...rows.map(({ cells }) => cells.length));
  // Columns maps a field to its column, so this searches the other way round. Undefined means that
  // the column isn't used.
  const fieldOf = (column: number) => FIELDS.find((field) => columns[field] === column);
  // A phone shows two or three columns, so those that count come first. Where one is corrected, it stays.
  const [order] = useState(() => {
    // Fields without a column fall out through the empty array, while column 0 stays, since ??
    // replaces only null and undefined. uniq drops the repeats that come from joining the two
    // lists. With date in 0, amount in 3, merchant in 2 and a width of 4, used is 0, 3, 2 and the
    // order becomes 0, 3, 2, 1.
    const used = uniq([...TELLING, ...FIELDS].flatMap((field) => columns[field] ?? []));
    return [...used, ...difference(range(width), used)];
  });

  return (
    <RowGroup title="Columns">
      <ScrollView horizontal contentContainerClassName="min-w-full">
        {order.map((column, index) => (
          <View key={column} className="w-36 grow border-r border-divider-primary">
            <ColumnChoice
              className={insetOf(index)}
              heading={headings[column] || `Column ${column + 1}`}
              field={fieldOf(column)}
              onChange={(field) => {
                // Keeps a field to one column and a column to one field. Both the field this
                // column had and the place the chosen field had are let go. With date in 0 and
                // amount in 3, choosing date for column 3 leaves just date in 3, and amount has to
                // be assigned anew.
                const others = FIELDS.filter(
                  (each) => columns[each] !== undefined && columns[each] !== column && each !== field,
                );
                const kept = Object.fromEntries(others.map((each) => [each, columns[each]]));
                // Without a field the column was set to "Not used", and the remaining fields are
                // passed on as they are.
                onChange(field ? { ...kept, [field]: column } : kept);
              }}
            />
            {rows.map(({ number, cells }) => (
              <QelText
                key={number}
                size="sm"
                numberOfLines={1}
                color="secondary"
                className={cn('py-xs', insetOf(index))}
              >
                {cells[column]?.trim() || '\u00a0'}
              </QelText>
            ))}
          </View>
        ))}
      </ScrollView>
    </RowGroup>
  );
}

interface ChoiceProps {
  className: string;
  heading: string;
  field?: Field;
  onChange: (field?: Field) => void;
}

function ColumnChoice({ className, heading, field, onChange }: ChoiceProps) {
  // The picker returns a plain value, and looking it up in FIELDS gives it back its type. NOT_USED
  // matches nothing there and so arrives as undefined, which clears the column.
  const showChoice = useShowSingleChoice(({ value }) => onChange(FIELDS.find((each) => each === value)));
  const options = [
    { value: NOT_USED, title: 'Not used' },
    ...FIELDS.map((value) => ({ value, title: FIELD_NAMES[value] })),
  ];
  const name = field ? FIELD_NAMES[field] : 'Not used';
  return (
    <QelPressable
      aria-label={`${heading}: ${name}`}
      onPress={() => showChoice({ title: heading, options, value: field ?? NOT_USED, modal: false })}
      className={cn(
        'border-b border-divider-primary py-sm active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        className,
      )}
    >
      <View className="flex-row items-center gap-2xs">
        <QelText size="sm" weight="medium" numberOfLines={1} color={field ? 'primary' : 'secondary'} className="shrink">
          {name}
        </QelText>
        <Icon name="chevron-down" size={14} color="content.secondary" />
      </View>
      <QelText size="xs" color="secondary" numberOfLines={1}>
        {heading}
      </QelText>
    </QelPressable>
  );
}

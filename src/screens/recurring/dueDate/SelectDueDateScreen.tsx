/*
 * Lets the user pick a due date for a bill: the one synced from its statements, or a custom one.
 * The choice is reported through onSelect at once, and the screen then closes itself after a short
 * delay. The list compares each option with local state, so the mark moves without waiting for the
 * caller to pass a new value.
 */
import { useState } from 'react';
import type { Maybe } from '@common/lib/guards';
import { getDueDateOptions, getSyncedDueDateLabel } from '@common/lib/recurring/dueDates';
import { USE_STATEMENT_DUE_DATE_VALUE } from '@common/rules/recurring';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { SelectableListItem } from '@/components/kit/lists/SelectableListItem';
import { Screen } from '@/components/kit/layout/Screen';
import { useNavigation } from '@/navigation/useNavigation';

/** So that the mark is seen to move before the screen closes. */
const CLOSE_DELAY_MS = 250;

type Props = {
  value?: Maybe<string>;
  lastStatementDueDateDay?: Maybe<number>;
  onSelect: (value: string) => void;
};

/**
 * The synced choice is an ordinary option with a reserved value, so both sections go through the
 * same row and the same select function.
 */
const getDayOfTheMonthSections = (lastStatementDueDateDay: Maybe<number>) => [
  {
    title: 'Pulled monthly from Spinwheel',
    data: [{ value: USE_STATEMENT_DUE_DATE_VALUE, label: getSyncedDueDateLabel(lastStatementDueDateDay) }],
  },
  { title: 'Custom due date', data: getDueDateOptions() },
];

export function SelectDueDateScreen({ value, lastStatementDueDateDay, onSelect }: Props) {
  const { goBack } = useNavigation();
  // With || and not ??, an empty string also falls back to the synced option, as null and
  // undefined do.
  const [selected, setSelected] = useState(value || USE_STATEMENT_DUE_DATE_VALUE);
  // Built once, on the first render, so moving the mark doesn't rebuild the options. A later
  // change of lastStatementDueDateDay doesn't reach the label while the screen is open.
  const [sections] = useState(() => getDayOfTheMonthSections(lastStatementDueDateDay));

  // onSelect runs before the delay, so the caller has the value before the screen closes. Calling
  // goBack directly would leave no time to see the mark move.
  function select(day: string) {
    onSelect(day);
    setSelected(day);
    setTimeout(goBack, CLOSE_DELAY_MS);
  }

  return (
    <Screen>
      <SectionList
        sections={sections}
        initialNumToRender={33}
        keyExtractor={(option) => option.value}
        renderSectionHeader={({ section }) => <ListBand title={section.title} />}
        renderItem={({ item }) => (
          <SelectableListItem
            title={item.label}
            isSelected={item.value === selected}
            onPress={() => select(item.value)}
          />
        )}
      />
    </Screen>
  );
}

import { InputRow } from '@/components/forms/InputRow';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { useRuleRecords } from '../../editor/useRuleRecords';

type Props = { value: string; onChange: (goalId: string) => void };

/** A goal of the earlier system. */
export function LinkGoalOptions({ value, onChange }: Props) {
  const { goals = [] } = useRuleRecords().records;
  const showSingleChoice = useShowSingleChoice((option) => onChange(option.value));
  const options = goals.map(({ id, name }) => ({ value: id, title: name }));
  return (
    <InputRow.Button
      title="Goal"
      placeholder={value ? undefined : 'Select goal...'}
      value={options.find((option) => option.value === value)?.title}
      alwaysShowChevron
      onPress={() => showSingleChoice({ title: 'Select goal', options, value, modal: false })}
    />
  );
}

/*
 * Lets the user pick the benchmark to compare with, or none. The form here just holds the picker's
 * value; each choice goes straight to the caller through onChange, so there is nothing to submit.
 */
import { useRef } from 'react';
import { Field } from '@/components/forms/Field';
import { Form, type FormHandle } from '@/components/forms/Form';
import { Screen } from '@/components/kit/layout/Screen';
import { useOnRouteFocus } from '@/navigation/useOnRouteFocus';
import type { Maybe } from '@common/lib/guards';
import type { BenchmarkOption } from '@common/lib/investments/filters';
import { mapBenchmarkToOption, type Benchmark } from '../benchmarks';

const NONE: BenchmarkOption = { value: '', label: 'None' };

interface Props {
  selectedBenchmark: Maybe<BenchmarkOption>;
  benchmarks: readonly Benchmark[];
  /**
   * Gets null when there is to be no comparison.
   */
  onChange: (option: BenchmarkOption | null) => void;
}

export function BenchmarkFilterScreen({ selectedBenchmark, benchmarks, onChange }: Props) {
  const form = useRef<FormHandle<{ benchmark: string }>>(null);
  const options = benchmarks.map(mapBenchmarkToOption);
  // Opens the choice right away on arrival if no benchmark is set yet.
  useOnRouteFocus(() => !form.current?.values.benchmark && form.current?.focusField('benchmark'));

  // The picker shows None as well, but the chosen value is looked up in the benchmarks alone, so
  // choosing None finds nothing and reports null.
  return (
    <Screen statusBarDark>
      <Form ref={form} initialValues={{ benchmark: selectedBenchmark?.value ?? NONE.value }}>
        <Field.Picker
          alwaysShowChevron
          name="benchmark"
          label="Comparison to"
          placeholder={NONE.label}
          options={[NONE, ...options]}
          onValueChange={(chosen) => onChange(options.find(({ value }) => value === chosen) ?? null)}
        />
      </Form>
    </Screen>
  );
}

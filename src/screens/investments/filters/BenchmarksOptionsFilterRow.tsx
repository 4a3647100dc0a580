/*
 * Shows the chosen benchmark as a row of the filter form and opens the screen where it is changed.
 * It reads and writes the surrounding form, so it has to be drawn inside one. Until the benchmarks
 * are there, the row is disabled.
 */
import { useFormContext } from '@/components/forms/FormContext';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { useNavigation } from '@/navigation/useNavigation';
import { useTheme } from '@/theme/useTheme';
import type { InvestmentFilters } from '@common/lib/investments/filters';
import type { Benchmark } from '../benchmarks';
import { BenchmarkFilterScreenRoute } from '../routes';

export function BenchmarksOptionsFilterRow({ benchmarks }: { benchmarks?: readonly Benchmark[] }) {
  const { color } = useTheme().variables;
  const { push } = useNavigation();
  const { values, setFieldValue } = useFormContext<InvestmentFilters>();
  const { selectedBenchmark } = values;

  return (
    <SegwayLink
      title="Market Comparison"
      subtitle={selectedBenchmark?.label ?? 'None'}
      subtitleStyle={{ color: selectedBenchmark ? color.content.info : color.content.secondary }}
      arrowColor="content.secondary"
      disabled={!benchmarks}
      onPress={() =>
        push(BenchmarkFilterScreenRoute, {
          selectedBenchmark,
          benchmarks: benchmarks ?? [],
          // Changes the form's value and not the store, so the choice takes effect when the
          // filters are applied.
          onChange: (option) => void setFieldValue('selectedBenchmark', option),
        })
      }
    />
  );
}

/*
 * Renders the settings form of the investments widget, whose single field picks the benchmark that
 * the portfolio is compared with. The shared form gets the widget definition and the default
 * ticker, and the field's name matches the "benchmark" setting that the definition reads when it
 * fetches and draws.
 */
import { PickerField } from '@/components/forms/hook/PickerField';
import { getBenchmarkNameFromTicker } from '@/screens/investments/benchmarks';
import { WidgetConfigurationForm, type WidgetConfigurationProps } from '../WidgetConfigurationForm';
import { INVESTMENTS_WIDGET_BENCHMARKS, WIDGET_DEFAULT_BENCHMARK_TICKER } from './investmentsData';
import { investmentsWidget } from './investmentsKind';

/**
 * Built once at load; a ticker without a known name is shown as the ticker itself.
 */
const OPTIONS = INVESTMENTS_WIDGET_BENCHMARKS.map((ticker) => ({
  value: ticker,
  label: getBenchmarkNameFromTicker(ticker) ?? ticker,
}));

export const InvestmentsWidgetConfiguration = (props: WidgetConfigurationProps) => (
  <WidgetConfigurationForm
    {...props}
    widget={investmentsWidget}
    context="InvestmentsWidgetConfiguration"
    title="Investments"
    description="Track your investments."
    defaultValue={WIDGET_DEFAULT_BENCHMARK_TICKER}
  >
    {() => (
      <PickerField
        name="benchmark"
        label="Market comparison"
        placeholder="Choose a filter for this widget"
        options={OPTIONS}
      />
    )}
  </WidgetConfigurationForm>
);

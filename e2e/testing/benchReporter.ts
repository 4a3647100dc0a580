/*
 * Collects the samples that the benchmark's tests attach to their results, and turns them into a
 * table once the run ends. `onTestEnd` fills `samples`, and `onEnd` groups them by figure and has
 * `summarize` reduce each subject's values to one cell.
 */
import type { Reporter, TestCase, TestResult } from '@playwright/test/reporter';
import { BASELINE, SIZE, type Sample } from './benchmark.ts';

/**
 * One decimal at most below 20, none from there on: 12.34 gives "12.3" and 1234.6 gives "1,235".
 */
const format = (value: number) => value.toLocaleString('en-US', { maximumFractionDigits: value < 20 ? 1 : 0 });

function summarize(samples: Sample[], subject: Sample['subject']) {
  const values = samples.filter((sample) => sample.subject === subject).map(({ value }) => value);
  // With NaN both goal comparisons are false, so a figure without large samples reads as missed.
  if (values.length === 0) return { median: NaN, text: '–' };
  values.sort((a, b) => a - b);
  // Five values give the third; an even count gives the upper of the middle two, not their mean.
  const median = values[Math.floor(values.length / 2)] ?? NaN;
  return { median, text: `${format(median)} (${format(Math.min(...values))}–${format(Math.max(...values))})` };
}

/**
 * Prints the benchmark's one table: medians with their range, beside the same figure on the other clone, if there is one,
 * and for a small household.
 */
export default class BenchReporter implements Reporter {
  private samples: Sample[] = [];

  onTestEnd(test: TestCase, { attachments, error }: TestResult) {
    for (const { name, body } of attachments) {
      if (name === 'sample') this.samples.push(JSON.parse(String(body)) as Sample);
    }
    if (error) console.error(`${test.title}: ${error.message}`);
  }

  onError({ message }: { message?: string }) {
    console.error(message);
  }

  onEnd() {
    const hasOther = this.samples.some(({ subject }) => subject === 'other');
    // Each sample was parsed from JSON and has a `row` object of its own, so grouping goes by name
    // rather than identity.
    const lines = [...Map.groupBy(this.samples, ({ row }) => row.name).values()].flatMap((samples) => {
      const row = samples[0]?.row;
      if (!row) return [];
      const large = summarize(samples, 'large');
      const small = summarize(samples, 'small');
      // Decided once for the whole table, so that every line has as many cells as the head.
      const other = hasOther ? [summarize(samples, 'other').text] : [];
      const isMet = row.higherIsBetter ? large.median >= row.goal : large.median <= row.goal;
      // Medians of 300 and 150 give "2.00"; the check also avoids dividing by zero.
      const ratio = small.median > 0 ? (large.median / small.median).toFixed(2) : '–';
      const goal = `${row.higherIsBetter ? '≥' : '≤'} ${format(row.goal)}${isMet ? '' : ' (missed)'}`;
      return [[`${row.name} (${row.unit})`, large.text, ...other, small.text, ratio, goal]];
    });
    const other = hasOther ? ['The other clone'] : [];
    const head = ['Figure', `At ${format(SIZE)}`, ...other, `At ${format(BASELINE)}`, 'Ratio', 'Goal'];
    const widths = head.map((_, column) => Math.max(...[head, ...lines].map((cells) => cells[column]?.length ?? 0)));
    for (const cells of [head, widths.map((width) => '-'.repeat(width)), ...lines]) {
      console.log(`| ${cells.map((cell, column) => cell.padEnd(widths[column] ?? 0)).join(' | ')} |`);
    }
  }
}

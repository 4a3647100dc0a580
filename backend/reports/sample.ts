import { readSystemCategoryIds } from '../categories/categories.ts';
import type { Scope } from '../frame/context.ts';
import { newId } from '../frame/ids.ts';
import type { ReportViewOutput, TransactionFilterInput } from '../generated/resolvers.ts';

/** One saved report for each tab of the reports. */
export async function addSampleReports(scope: Scope) {
  const categoryId = await readSystemCategoryIds(scope);
  const reports: [name: string, view: ReportViewOutput, filters: TransactionFilterInput][] = [
    [
      'Where the year went',
      {
        analysisScope: 'cash_flow',
        chartType: 'sankey',
        dimensions: ['category_group', 'category'],
        timeframe: 'month',
      },
      { timeframePeriod: { unit: 'month', value: 12, includeCurrent: true } },
    ],
    [
      'Eating out, month by month',
      { analysisScope: 'spending', chartType: 'bar', dimensions: ['merchant'], timeframe: 'month' },
      {
        timeframePeriod: { unit: 'month', value: 6, includeCurrent: true },
        categories: [categoryId('restaurants'), categoryId('coffee_shops')],
      },
    ],
    [
      'Income by business',
      { analysisScope: 'income', chartType: 'pie', dimensions: ['business_entity'], timeframe: 'quarter' },
      { timeframePeriod: { unit: 'year', value: 1, includeCurrent: false } },
    ],
  ];
  await scope.db
    .insertInto('savedReport')
    .values(
      reports.map(([name, view, filters]) => ({
        id: newId(),
        name,
        view: JSON.stringify(view),
        filters: JSON.stringify(filters),
      })),
    )
    .execute();
}

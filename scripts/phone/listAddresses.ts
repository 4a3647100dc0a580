import { upperFirst } from 'es-toolkit';

/** What no record of the household can give. */
const NAMES: Record<string, string[]> = {
  widgetName: ['Budget'],
  widgetId: ['1'],
  dataProvider: ['PLAID'],
  token: ['1'],
};
/** For parameters that aren't called like the records that they mean. */
const TYPES: Record<string, string> = {
  activityId: 'ActivityNode',
  eventId: 'GoalEvent',
  goalId: 'SavingsGoal',
  insightId: 'FinancialInsightType',
  recordId: 'GoalAccountReconciliationRecord',
  'objectives/:goalId': 'GoalV2',
};

/** What a path can stand for, with the records that are known of each type: "accounts/7" for "accounts/:accountId". */
export function listAddresses(path: string, ids: ReadonlyMap<string, Set<string>>): string[] {
  const [parameter = '', name = '', isOptional] = /\/:(\w+)(\?)?/.exec(path) ?? [];
  if (!name) return [path];
  const type = TYPES[path] ?? TYPES[name] ?? upperFirst(name.replace(/Id$/, ''));
  // In an order that doesn't depend on which answer came first.
  const values = isOptional ? [''] : (NAMES[name] ?? [...(ids.get(type) ?? [])].sort());
  return values.flatMap((value) => listAddresses(path.replace(parameter, value && `/${value}`), ids));
}

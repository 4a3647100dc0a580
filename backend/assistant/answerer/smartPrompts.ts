import { listCategories } from '../../categories/categories.ts';
import type { Scope } from '../../frame/context.ts';
import { lookUpName, type NameKind } from '../tools/lookUpName.ts';
import { readGoals } from '../tools/readGoals.ts';
import { readMoney } from '../tools/readMoney.ts';
import { readMonthBudget } from '../tools/readMonthBudget.ts';
import type { PromptSuggestion } from '../types.ts';
import { isPlainName } from './findNames.ts';
import { findPeriod } from './findPeriod.ts';
import { MONEY_NAMES } from './measures/money/side.ts';

const MIN_PROMPTS = 3;
/** So many records are tried until one has a name that is sure to be understood. */
const MAX_TRIES = 5;

/** Each with what its name has to be found among. */
const TEMPLATES = {
  merchant: ['merchantSpending', 'How much did I spend at _ last month?', MONEY_NAMES],
  category: ['categoryTrend', 'How has my _ spending changed over the last 6 months?', MONEY_NAMES],
  budget: ['budgetLeft', 'How much is left in my _ budget?', ['category', 'group']],
  goal: ['goalProgress', 'How is my _ goal doing?', ['goal']],
} satisfies Record<string, [templateName: string, question: string, kinds: NameKind[]]>;
type EntityType = keyof typeof TEMPLATES;

interface Named {
  id: string;
  name: string;
  icon?: string | null;
}

function toPrompt(entityType: EntityType, { name, icon }: Omit<Named, 'id'>): PromptSuggestion {
  const [templateName, question] = TEMPLATES[entityType];
  const [before = '', after = ''] = question.split('_');
  return {
    promptText: `${before}${name}${after}`,
    promptSegments: [{ text: before }, { text: name, entityType, icon: icon ?? undefined }, { text: after }],
    category: entityType,
    subjectType: entityType,
    subjectName: name,
    templateName,
  };
}

/** The question about the first of these records that the answerer would recognise by its name alone. */
async function fill(scope: Scope, entityType: EntityType, records: Named[]): Promise<PromptSuggestion[]> {
  for (const record of records.slice(0, MAX_TRIES)) {
    const prompt = toPrompt(entityType, record);
    if (!isPlainName(record.name, prompt.promptText, scope.today())) continue;
    const { data } = await lookUpName.run(scope, { name: record.name, kinds: TEMPLATES[entityType][2] });
    if (data.matches.length === 1 && data.matches[0]?.id === record.id) return [prompt];
  }
  return [];
}

/** Questions about what the household spends on, plans and saves for. Too few to choose from are none. */
export async function composeSmartPrompts(scope: Scope): Promise<PromptSuggestion[]> {
  const lastMonth = findPeriod(['last', 'month'], 0, scope.today())?.period;
  // Bills are the same each month; what people choose to spend is worth asking about.
  const filters = { ...lastMonth, categoryType: 'expense', budgetVariability: 'flexible' } as const;
  const listBySpending = async (by: 'merchant' | 'category') =>
    (await readMoney(scope, filters, by)).rows.sort((a, b) => b.spending - a.spending);
  const icons = new Map((await listCategories(scope)).map(({ id, icon }) => [id, icon]));
  const categories = (await listBySpending('category')).map((row) => ({ ...row, icon: icons.get(row.id) }));
  const [category] = await fill(scope, 'category', categories);
  const budget = await readMonthBudget.run(scope, { kind: 'spending' });
  const planned = budget.data.rows.filter((row) => row.planned > 0);
  const others = categories.filter(
    ({ id, name }) => name !== category?.subjectName && planned.some((row) => row.id === id),
  );
  const goals = (await readGoals.run(scope, {})).data.filter(({ percent }) => (percent ?? 0) < 100);
  const prompts = [
    ...(await fill(scope, 'merchant', await listBySpending('merchant'))),
    ...(category ? [category] : []),
    // Where all that is flexible has one budget, that is what to ask about.
    ...(planned.some(({ kind }) => kind === 'flexible')
      ? [toPrompt('budget', { name: 'flexible' })]
      : await fill(scope, 'budget', others)),
    ...(await fill(scope, 'goal', goals)),
  ];
  return prompts.length >= MIN_PROMPTS ? prompts : [];
}

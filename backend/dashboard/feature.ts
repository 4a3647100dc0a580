import { array, object, string } from 'yup';
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { Refusal } from '../frame/refusal.ts';
import type { MutationUpdateDashboardConfigArgs } from '../generated/resolvers.ts';
import { readHousehold } from '../household/members.ts';
import { readPreferences, updatePreferences } from '../household/preferences.ts';

const MAX_CONFIG_LENGTH = 50_000;

const HALF = object({
  layout: array(array(string().required()).required()).required(),
  widgets: object().required(),
}).required();

const CONFIG = object({ web: HALF, mobile: HALF }).required();

const HALF_CHANGES = object({ layout: array(), widgets: object() });
const CHANGES = object({ web: HALF_CHANGES, mobile: HALF_CHANGES }).required();

type Stored = Partial<Record<'web' | 'mobile', { widgets?: object }>> | null | undefined;

/**
 * Lays what a member has changed over the stored configuration: a half, a layout or a widget that is left out stays. Only
 * the outline is checked: widget names and settings that this server doesn't know are kept as they come.
 */
function mergeConfig(stored: Stored, text: string) {
  if (text.length > MAX_CONFIG_LENGTH) throw new Refusal('This dashboard is too large to save.');
  try {
    const changes = CHANGES.validateSync(JSON.parse(text), { strict: true });
    const mergeHalf = (name: 'web' | 'mobile') => {
      const [before, after] = [stored?.[name], changes[name]];
      if (!before) return after;
      return { ...before, ...after, widgets: { ...before.widgets, ...after?.widgets } };
    };
    return CONFIG.validateSync({ web: mergeHalf('web'), mobile: mergeHalf('mobile') }, { strict: true });
  } catch {
    throw new Refusal('A dashboard needs a layout and widgets for both web and mobile.');
  }
}

const SHOWN_IN_SAMPLE = [
  'getting_started',
  'net_worth',
  'cash_flow',
  'plan',
  'transactions',
  'investments',
  'business_entities',
  'recurring',
  'review',
  'savings_goals',
  'goals',
  'credit_score',
  'recap',
  'found_money',
];
/** Listed too, so that they can be switched on. */
const HIDDEN_IN_SAMPLE = ['advice'];

const toWidgets = (names: readonly string[], enabled: boolean) =>
  Object.fromEntries(names.map((name) => [name, { enabled }]));

const SAMPLE_HALF = {
  layout: [[...SHOWN_IN_SAMPLE, ...HIDDEN_IN_SAMPLE]],
  widgets: { ...toWidgets(SHOWN_IN_SAMPLE, true), ...toWidgets(HIDDEN_IN_SAMPLE, false) },
};

export const dashboard: Feature = {
  name: 'dashboard',
  flags: {
    // Switched on, the banner reads `message` and `link` from the flag's configuration.
    'show-outage-banner': { treatment: 'off' },
    // Likewise `message`, and for a button `actionName` with the link `actionValue`.
    'dashboard-inline-message': { treatment: 'off' },
  },
  async addSample(scope) {
    await updatePreferences(scope, { dashboardConfig: { web: SAMPLE_HALF, mobile: SAMPLE_HALF } });
  },
  resolvers: {
    Mutation: {
      async updateDashboardConfig(_: unknown, { input }: MutationUpdateDashboardConfigArgs, context: Context) {
        const { dashboardConfig } = await readPreferences(context);
        await updatePreferences(context, { dashboardConfig: mergeConfig(dashboardConfig, input) });
        return { household: await readHousehold(context) };
      },
    },
  },
};

import { array, object, string } from 'yup';
import type { Context } from '../frame/context.ts';
import type { Feature } from '../frame/feature.ts';
import { Refusal } from '../frame/refusal.ts';
import type { MutationUpdateDashboardConfigArgs } from '../generated/resolvers.ts';
import { readHousehold } from '../household/members.ts';
import { updatePreferences } from '../household/preferences.ts';

const MAX_CONFIG_LENGTH = 50_000;

const HALF = object({
  layout: array(array(string().required()).required()).required(),
  widgets: object().required(),
}).required();

const CONFIG = object({ web: HALF, mobile: HALF }).required();

/** Only the outline is checked: widget names and settings that this server doesn't know are kept as they come. */
function parseConfig(text: string) {
  if (text.length > MAX_CONFIG_LENGTH) throw new Refusal('This dashboard is too large to save.');
  try {
    return CONFIG.validateSync(JSON.parse(text), { strict: true });
  } catch {
    throw new Refusal('A dashboard needs a layout and widgets for both web and mobile.');
  }
}

export const dashboard: Feature = {
  name: 'dashboard',
  flags: {
    // Switched on, the banner reads `message` and `link` from the flag's configuration.
    'show-outage-banner': { treatment: 'off' },
    // Likewise `message`, and for a button `actionName` with the link `actionValue`.
    'dashboard-inline-message': { treatment: 'off' },
  },
  resolvers: {
    Mutation: {
      async updateDashboardConfig(_: unknown, { input }: MutationUpdateDashboardConfigArgs, context: Context) {
        await updatePreferences(context, { dashboardConfig: parseConfig(input) });
        return { household: await readHousehold(context) };
      },
    },
  },
};

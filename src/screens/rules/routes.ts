/*
 * Registers the screens of the rules area as navigation routes, each with its name and
 * presentation options. Every screen is wrapped in a dynamic import, so its module is loaded on
 * demand, and the then step picks the named export out of that module.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideHeader } from '@/navigation/presets';

/**
 * The one route here with a path of its own. It also hides the bottom tabs.
 */
export const RulesSettingsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./list/RulesSettingsScreen').then((m) => m.RulesSettingsScreen)),
  { routeName: 'RulesSettings', path: 'settings/rules', title: 'Rules', options: { bottomTabs: { visible: false } } },
);

export const CreateEditRuleScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./editor/CreateEditRuleScreen').then((m) => m.CreateEditRuleScreen)),
  { routeName: 'CreateEditRuleScreen' },
);

/**
 * The shared preset is passed as the whole options object, so further options would have to be
 * merged with it.
 */
export const ConfirmRuleScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./editor/ConfirmRuleScreen').then((m) => m.ConfirmRuleScreen)),
  { routeName: 'ConfirmRuleScreen', options: hideHeader },
);

export const RulesOptionsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./options/RulesOptionsScreen').then((m) => m.RulesOptionsScreen)),
  { routeName: 'RulesOptionsScreen' },
);

export const RulesSplitsScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./options/RulesSplitsScreen').then((m) => m.RulesSplitsScreen)),
  { routeName: 'RulesSplitsScreen' },
);

/**
 * Reads the rule being edited from the store, so the route needs no rule handed to it.
 */
export const RulePreviewScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./preview/RulePreviewScreen').then((m) => m.RulePreviewScreen)),
  { routeName: 'RulePreviewScreen', backgroundColor: 'background.primary', title: 'Preview' },
);

/**
 * The route name lacks the suffix of the constant, so a search for the constant's full name does
 * not find this string.
 */
export const SelectSavingsGoalScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./options/SelectSavingsGoalScreen').then((m) => m.SelectSavingsGoalScreen)),
  { routeName: 'SelectSavingsGoal', backgroundColor: 'background.secondary' },
);

/*
 * Looks up the icon and the name for a recap card's module in one table, with an answer for
 * modules that it doesn't hold.
 */
import type { IconName } from '@/components/kit/media/Icon';
import { RecapModule } from '@common/generated/graphql';
import type { Maybe } from '@common/lib/guards';

/**
 * Keyed by string and not by RecapModule, so the lookups compile for a missing module too.
 */
const MODULES: Record<string, { icon: IconName; name: string }> = {
  [RecapModule.INTRO]: { icon: 'sparkles', name: 'Overview' },
  [RecapModule.NET_WORTH]: { icon: 'dollar-sign', name: 'Net worth' },
  [RecapModule.SPENDING]: { icon: 'pie-chart', name: 'Spending' },
  [RecapModule.RECURRING]: { icon: 'calendar', name: 'Recurring' },
  [RecapModule.OUTRO]: { icon: 'sparkles', name: 'Conclusion' },
};

/**
 * A missing module and an unknown one both end at the circle, so callers needn't check first.
 */
export const getRecapModuleIcon = (module: Maybe<RecapModule>): IconName => MODULES[module ?? '']?.icon ?? 'circle';

/** Undefined for a topic that this app doesn't know. */
export const getRecapModuleName = (module: Maybe<RecapModule>) => MODULES[module ?? '']?.name;

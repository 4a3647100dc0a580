import type { IconName } from '@/components/kit/media/Icon';

/** Marks a budget whose rest rolls over to the next month. */
export const ROLLOVER_ICON_NAME: IconName = 'rotate-cw';

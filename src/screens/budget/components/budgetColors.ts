import type { ColorToken } from '@/theme/colors';

const METER_COLORS: Partial<Record<string, ColorToken>> = {
  green: 'progress-success',
  red: 'progress-danger',
  yellow: 'progress-warning',
  blue: 'progress-info',
  orange: 'progress-brand',
};

/** The colour of a bar, from the name that the budget's rules give. */
export const themeColorToProgressColor = (name: string): ColorToken => METER_COLORS[name] ?? 'content-brand';

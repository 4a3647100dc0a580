/*
 * Looks up the icon and the colour that belong to an account type's name. Names without an entry
 * get no icon and a grey colour.
 */
import { ACCOUNT_TYPE_TO_COLOR_MAP } from '@common/constants/accounts';
import type { Maybe } from '@common/lib/guards';
import { ACCOUNT_TYPE_TO_ICON_MAP } from '@common/rules/accountTypes';
import type { IconName } from '@/components/kit/media/Icon';
import { resolveColor, type ColorName } from '@/theme/colors';
import type { BaseTheme } from '@/theme/Theme';

/**
 * Typed as partial, so that a lookup by an arbitrary string has to reckon with `undefined`.
 */
const ICONS: Partial<Record<string, IconName>> = ACCOUNT_TYPE_TO_ICON_MAP;

/** The icon of a type or subtype name, if it has one. */
export const getIcon = (name: Maybe<string>) => (name ? ICONS[name] : undefined);

/**
 * The name is matched exactly as given, so a caller with a display name has to put it in lower
 * case first, as the balance chart does.
 */
export function getAccountColor(typeName: string, theme: BaseTheme) {
  const colors: Partial<Record<string, ColorName>> = ACCOUNT_TYPE_TO_COLOR_MAP(theme);
  return resolveColor(colors[typeName] ?? 'gray9', theme);
}

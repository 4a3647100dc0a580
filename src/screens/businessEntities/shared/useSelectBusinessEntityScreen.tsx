/*
 * Builds the list of businesses to choose from and returns a function that opens it as a
 * single-choice screen. The options come from `useBusinessEntityOptions`, get a name, a color and
 * an icon here, and are also returned for callers that show them elsewhere. The chosen option goes
 * to `onSelectEntity`.
 */
import { useMemo } from 'react';
import type { ListOption } from '@/components/forms/listSelect/options';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useTheme } from '@/theme/useTheme';
import { NO_CHANGE_OPTION } from '@common/constants/bulkEdit';
import {
  BUSINESS_ENTITY_HOUSEHOLD_LABEL,
  BUSINESS_ENTITY_NONE_LABEL,
  BUSINESS_ENTITY_NONE_VALUE,
  formatBusinessEntityLabel,
} from '@common/lib/businessEntitySet';
import { BusinessEntityIcon, type NonePresentation } from './BusinessEntityIcon';
import { useBusinessEntityOptions } from './useBusinessEntityOptions';

export type BusinessListOption = ListOption & { name: string; logoUrl?: string | null; color?: string | null };

type Settings = {
  onSelectEntity: (option: BusinessListOption) => void;
  initialBusinessEntityId?: string | null;
  /** Marks this option "(default)"; null means no business. */
  defaultBusinessEntityId?: string | null;
  modal?: boolean;
  title?: string;
  /**
   * Its default is worked out from `nonePresentation`, which therefore has to stand before it
   * where the settings are destructured.
   */
  noneOptionLabel?: string;
  nonePresentation?: NonePresentation;
  includeNoChangeOption?: boolean;
  /** Without an initial id, preselects nothing instead of "no business". */
  treatNilAsOriginal?: boolean;
};

/** The list on which the business of an account or a transaction is chosen. */
export function useSelectBusinessEntityScreen({
  onSelectEntity,
  initialBusinessEntityId,
  defaultBusinessEntityId,
  modal = true,
  title = 'Entity',
  nonePresentation = 'household',
  noneOptionLabel = nonePresentation === 'hidden' ? BUSINESS_ENTITY_NONE_LABEL : BUSINESS_ENTITY_HOUSEHOLD_LABEL,
  includeNoChangeOption = false,
  treatNilAsOriginal = false,
}: Settings) {
  const { options, isLoadingInitialData } = useBusinessEntityOptions({ noneOptionLabel });
  const noneColor = useTheme().variables.color.content.secondary;
  const showSingleChoice = useShowSingleChoice(onSelectEntity);

  const businessEntityOptions = useMemo<BusinessListOption[]>(() => {
    // `label` is taken out of the spread because `name` and `title` replace it, both with the text
    // that may carry the default mark.
    const entities = options.map(({ label, ...option }) => {
      const name = formatBusinessEntityLabel(option.value, label, defaultBusinessEntityId);
      return {
        ...option,
        name,
        title: name,
        titleStyle: option.value === BUSINESS_ENTITY_NONE_VALUE ? { color: noneColor } : undefined,
        icon: <BusinessEntityIcon {...option} iconSize={14} nonePresentation={nonePresentation} />,
      };
    });
    // "No change" goes in front and skips the mapping above, since it is not a business and gets
    // neither an icon nor a default mark.
    return includeNoChangeOption ? [NO_CHANGE_OPTION, ...entities] : entities;
  }, [options, defaultBusinessEntityId, nonePresentation, includeNoChangeOption, noneColor]);

  // With the initial id `b1`, `b1` is preselected. With null it is the none option, or nothing at
  // all when `treatNilAsOriginal` is set, so that a missing business isn't presented as a choice
  // already made.
  const showSelectBusinessEntityScreen = useStableCallback(() =>
    showSingleChoice({
      title,
      options: businessEntityOptions,
      value: initialBusinessEntityId ?? (treatNilAsOriginal ? undefined : BUSINESS_ENTITY_NONE_VALUE),
      modal,
    }),
  );

  return { showSelectBusinessEntityScreen, businessEntityOptions, isLoadingInitialData };
}

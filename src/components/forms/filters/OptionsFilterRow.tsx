/*
 * Draws one filter as a link that sums up its choice and opens a list to change it. The row keeps
 * no state: the choice comes in through `selected`, and changes go from the list straight to the
 * caller's callback. While options load the link is disabled, and after a failed load it becomes a
 * retry link.
 */
import { upperFirst } from 'es-toolkit';
import { isValidElement, type ReactNode } from 'react';
import { View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import type { ColorName } from '@/theme/colors';
import { useTheme } from '@/theme/useTheme';
import type { ListSelectScreenProps } from '../listSelect/ListSelectScreen';
import type { SelectedOption } from '../listSelect/options';
import { ListSelectScreenRoute } from '../routes';

/** What the row doesn't use itself goes to the list that it opens. */
export type OptionsFilterRowProps = ListSelectScreenProps & {
  /**
   * Also the source of default texts: 'tags' gives the title "Tags" and, with nothing chosen, "All
   * tags".
   */
  name: string;
  subtitle?: ReactNode;
  emptySubtitle?: string;
  isLoadingOptions?: boolean;
  /** Given when the options couldn't be loaded: a press asks for them again. */
  onRetryOptions?: () => unknown;
  arrowColor?: ColorName;
  titleStyle?: StyleProp<TextStyle>;
  style?: StyleProp<ViewStyle>;
  className?: string;
};

/**
 * A single missing title turns the whole summary into a count, as a partial list would mislead:
 * 'Tax' and an untitled entry give "2 selected".
 */
function summarize(selected: readonly SelectedOption[]) {
  const titles = selected.map(({ title }) => title);
  return titles.every(Boolean) ? titles.join(', ') : `${selected.length} selected`;
}

export function OptionsFilterRow({
  name,
  title = upperFirst(name),
  subtitle,
  emptySubtitle = `All ${name}`,
  isLoadingOptions,
  onRetryOptions,
  arrowColor,
  titleStyle,
  style,
  className,
  ...listProps
}: OptionsFilterRowProps) {
  const { push } = useNavigation();
  const { color, variables } = useTheme();
  // Read from `listProps` and not taken out of it above, because the list needs `selected` as
  // well.
  const selected = listProps.selected ?? [];
  const hasChoice = selected.length > 0;
  // Loading comes before everything else. A `subtitle` then replaces the summary even when nothing
  // is chosen, since `??` passes over just null and undefined.
  const shown = isLoadingOptions ? 'Loading...' : (subtitle ?? (hasChoice ? summarize(selected) : emptySubtitle));

  // During a new attempt the row falls through to "Loading...", although `onRetryOptions` may
  // still be given. `allSettled` accepts a plain result as well as a promise, and keeps a rejected
  // retry from becoming an unhandled rejection.
  if (onRetryOptions && !isLoadingOptions) {
    return (
      <SegwayLink
        title={title}
        subtitle="Couldn't load the list. Try again"
        subtitleStyle={{ color: variables.color.content.danger }}
        showRightIcon={false}
        onPress={() => void Promise.allSettled([onRetryOptions()])}
        titleStyle={titleStyle}
        style={style}
        className={className}
      />
    );
  }

  // Text goes into the link as its subtitle, an element into the view below it; `isValidElement`
  // decides both, so the two never show together.
  return (
    <View>
      <SegwayLink
        title={title}
        subtitle={isValidElement(shown) ? undefined : shown}
        subtitleStyle={{ color: hasChoice && !isLoadingOptions ? color.blue9 : variables.color.content.secondary }}
        showRightIcon={!isLoadingOptions}
        disabled={isLoadingOptions}
        onPress={() => push(ListSelectScreenRoute, { ...listProps, title })}
        arrowColor={arrowColor}
        titleStyle={titleStyle}
        style={style}
        className={className}
      />
      {/* Under the link and not inside it: pills are buttons of their own. */}
      {isValidElement(shown) && (
        <View className={cn('bg-background-primary px-xl', hasChoice && '-mt-md pb-md')}>{shown}</View>
      )}
    </View>
  );
}

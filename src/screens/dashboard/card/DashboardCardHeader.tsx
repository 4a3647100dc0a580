/*
 * Draws the top of a card: its title and subtitle, and the controls beside them. With `onPress`, a
 * pressable fills the header behind all of this, and pointer events decide who gets a touch. The
 * wrappers let touches on their empty space fall through, the title and subtitle let go of theirs,
 * and the buttons keep their own.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { ContextMenu, type ContextMenuProps } from '@/components/kit/overlays/ContextMenu';
import type { TooltipModalProps } from '@/components/kit/overlays/TooltipModal';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { TooltipModalRoute } from '@/components/routes';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';

export interface DashboardCardHeaderProps {
  /**
   * A string becomes a level 2 heading of at most two lines. Any other node is drawn as it is, so
   * it brings its own heading, and a pressable header then needs `pressLabel` to have a name.
   */
  title?: ReactNode;
  subtitle?: ReactNode;
  /**
   * Also adds the chevron, but beside the subtitle: a header without a subtitle is pressable and
   * shows none.
   */
  onPress?: () => void;
  /** What a screen reader calls the press; by default the title, if that is a text. */
  pressLabel?: string;
  /** For a press that folds the card rather than opening a screen. */
  isExpanded?: boolean;
  showHeaderBorder?: boolean;
  tooltip?: TooltipModalProps;
  contextMenu?: Pick<ContextMenuProps, 'title' | 'actions'>;
  /**
   * Stands before the menu, while `button` stands after it.
   */
  headerAccessory?: ReactNode;
  button?: ReactNode;
  style?: StyleProp<ViewStyle>;
  /**
   * Drawn below the subtitle. They stay touchable, unlike the title and subtitle, so controls
   * among them work under a pressable header.
   */
  children?: ReactNode;
}

/** The props that give a `QelText` the look of a card's title, and of its subtitle. */
export const titleStyle = { size: 'base', weight: 'medium' } as const;
export const subtitleStyle = { size: 'sm', weight: 'medium', color: 'secondary' } as const;

/**
 * Undefined and false differ here. Undefined means that the press doesn't fold anything, and
 * points right; false is a folded card and points down; true is an open one and points up.
 */
function getChevron({ isExpanded }: DashboardCardHeaderProps) {
  if (isExpanded === undefined) return 'chevron-right';
  return isExpanded ? 'chevron-up' : 'chevron-down';
}

function MoreIcon() {
  return <Icon name="more-horizontal" size={24} color="content.secondary" />;
}

/**
 * A component of its own, so the navigation hook runs only for headers that have a tooltip.
 */
function TooltipButton({ tooltip }: { tooltip: TooltipModalProps }) {
  const { showModal } = useNavigation();
  return (
    <Touchable useMinimumArea aria-label="More information" onPress={() => showModal(TooltipModalRoute, tooltip)}>
      <Icon name="info" color="content.secondary" />
    </Touchable>
  );
}

export function DashboardCardHeader(props: DashboardCardHeaderProps) {
  const { title, subtitle, onPress, showHeaderBorder = true, tooltip, contextMenu } = props;
  return (
    <View
      className={cn(
        'flex-row items-center justify-between gap-sm px-default py-sm',
        showHeaderBorder && 'border-b border-divider-primary',
      )}
      style={props.style}
    >
      {/* Behind the content and not around it: one button can't hold another. */}
      {onPress && (
        <QelPressable
          aria-label={props.pressLabel ?? (typeof title === 'string' ? title : undefined)}
          aria-expanded={props.isExpanded}
          onPress={onPress}
          className="absolute inset-0 rounded-t-lg active:bg-background-primary-hover web:hover:bg-background-primary-hover"
        />
      )}
      <View className="flex-1" style={styles.passThrough}>
        <View className="flex-row items-center gap-xs" style={styles.passThrough}>
          <View className="shrink" style={onPress && styles.untouchable}>
            {typeof title === 'string' ? (
              <QelText {...titleStyle} role="heading" aria-level={2} numberOfLines={2}>
                {title}
              </QelText>
            ) : (
              title
            )}
          </View>
          {tooltip && <TooltipButton tooltip={tooltip} />}
        </View>
        {!!subtitle && (
          <View className="min-h-6 flex-row items-center gap-2xs" style={onPress && styles.untouchable}>
            {typeof subtitle === 'string' ? (
              <QelText {...subtitleStyle} className="shrink">
                {subtitle}
              </QelText>
            ) : (
              subtitle
            )}
            {onPress && <Icon name={getChevron(props)} size={12} color="content.secondary" />}
          </View>
        )}
        {props.children}
      </View>
      {/* Nearer to each other, one icon would take its neighbour's presses. */}
      <View className="flex-row items-center gap-xl" style={styles.passThrough}>
        {props.headerAccessory}
        {contextMenu && (
          <ContextMenu {...contextMenu}>
            <Touchable useMinimumArea aria-label={contextMenu.title ?? 'Card options'}>
              <MoreIcon />
            </Touchable>
          </ContextMenu>
        )}
        {props.button}
      </View>
    </View>
  );
}

/**
 * `box-none` takes the view itself out of touch handling but not its children, while `none` takes
 * out both. A button inside a title node therefore gets no presses while the header has `onPress`.
 */
const styles = StyleSheet.create({
  passThrough: { pointerEvents: 'box-none' },
  untouchable: { pointerEvents: 'none' },
});

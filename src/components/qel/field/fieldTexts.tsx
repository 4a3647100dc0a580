/*
 * Draws the texts around a field's inputs: the label with its optional mark and info button, and
 * the description and error lines. All of them read ids and state from the field context, which is
 * how the control can refer to them without knowing where they are. Description and error share
 * one layout, in which a tone selects the colour and the default icon.
 */
import { isValidElement, type ComponentProps, type ReactElement, type ReactNode } from 'react';
import { useNavigation } from '@/navigation/useNavigation';
import { cn } from '@/theme/classNames';
import { TooltipModalRoute } from '../../routes';
import type { TooltipModalProps } from '@/components/kit/overlays/TooltipModal';
import { QelDynamicIcon, QelInfoIcon } from '../QelIcon';
import { QelPressable } from '../QelPressable';
import { QelText } from '../QelText';
import { QelView } from '../QelView';
import { useFieldStylesContext } from './fieldContext';

type IconName = ComponentProps<typeof QelDynamicIcon>['name'];

/**
 * Each colour is used twice: as it stands for the text, and behind the prefix `content.` for the
 * icon. A new tone needs a name that works in both places.
 */
const TONES = {
  default: { color: 'secondary', icon: undefined },
  danger: { color: 'danger', icon: 'alert-circle' },
  warning: { color: 'warning', icon: 'alert-triangle' },
  success: { color: 'success', icon: 'check-circle' },
} as const;

/** What the info button tells: a text, an element, or the whole tooltip. */
export type FieldInfo = string | ReactElement | TooltipModalProps;

type PartProps = { children?: ReactNode; className?: string };
type DetailProps = PartProps & { tone?: keyof typeof TONES; icon?: IconName };

function InfoButton({ info, disabled }: { info: FieldInfo; disabled: boolean }) {
  const { showModal } = useNavigation();
  // A string or an element becomes the tooltip's text, while a plain object is taken as its full
  // props. Elements are objects too, hence the explicit check for them.
  const openInfoTooltip = () =>
    showModal(TooltipModalRoute, typeof info === 'string' || isValidElement(info) ? { text: info } : info);

  return (
    <QelPressable
      useMinimumArea
      role="button"
      aria-label="More information"
      disabled={disabled}
      onPress={openInfoTooltip}
      className="rounded-full active:opacity-60"
    >
      <QelInfoIcon size="xs" color="content.secondary" />
    </QelPressable>
  );
}

/**
 * The id sits on the text alone, so the optional mark and the info button do not become part of
 * the input's name. Pressing the text focuses the control, and `role="none"` keeps it from being
 * presented as a control of its own.
 */
export function QelFieldLabel({ children, className, info }: PartProps & { info?: FieldInfo | null }) {
  const { slots, labelId, optional, disabled, focusControl } = useFieldStylesContext();

  return (
    <QelView className={slots.label()}>
      <QelText
        id={labelId}
        size="sm"
        weight="medium"
        className={slots.labelText({ className })}
        onPress={focusControl}
        suppressHighlighting
        role="none"
      >
        {children}
      </QelText>
      {optional && (
        <QelText aria-hidden size="xs" weight="medium" color="secondary">
          (optional)
        </QelText>
      )}
      {info != null && <InfoButton info={info} disabled={disabled} />}
    </QelView>
  );
}

/**
 * The icon's default reads `tone`, so `tone` must come first in the parameter list. A danger tone
 * alone gives `alert-circle`; an icon passed by the caller replaces it. The remaining props, `id`
 * and `role`, go to the outer view and so cover icon and text together.
 */
function FieldDetailContent({
  tone = 'default',
  icon = TONES[tone].icon,
  className,
  children,
  ...props
}: DetailProps & { id: string; role?: 'alert' }) {
  const { inline } = useFieldStylesContext();
  const { color } = TONES[tone];

  return (
    <QelView className={cn('flex-row gap-2xs', !inline && 'px-sm')} {...props}>
      {icon && (
        <QelView className="pt-0.75">
          <QelDynamicIcon name={icon} size="xs" color={`content.${color}`} />
        </QelView>
      )}
      <QelText size="xs" color={color} className={cn('shrink', className)}>
        {children}
      </QelText>
    </QelView>
  );
}

export function QelFieldDescription(props: DetailProps) {
  return <FieldDetailContent id={useFieldStylesContext().descriptionId} {...props} />;
}

/**
 * The tone follows the content: "Required" is drawn as danger with its icon, while an empty string
 * or no children gives the default tone, no icon and a single space.
 */
export function QelFieldError({ children }: { children?: ReactNode }) {
  const { errorId } = useFieldStylesContext();
  // An empty error keeps the line's room without alarming anyone.
  return (
    <FieldDetailContent id={errorId} role="alert" tone={children ? 'danger' : 'default'}>
      {children || ' '}
    </FieldDetailContent>
  );
}

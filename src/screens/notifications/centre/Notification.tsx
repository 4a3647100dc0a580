/*
 * Draws one item of the notification centre: icon, title, body and age, with two buttons below
 * where the item has an action. The title is first split into icon and heading, and a logo takes
 * precedence over that icon. The component holds no state; presses go to the three callbacks, and
 * which one the row calls depends on whether there is an action.
 */
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { Markdown, type MarkdownRules } from '@/components/kit/text/Markdown';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { Text } from '@/components/kit/text/Text';
import { QelButton } from '@/components/qel/QelButton';
import { InstitutionLogo } from '@/screens/institutions/InstitutionLogo';
import type { NotificationItem } from './useNotifications';

type Props = {
  data: NotificationItem;
  /** For the item's action; for the item itself where it has none. */
  onPress: () => void;
  /**
   * For a press on the row itself where the item has an action, since the button then takes
   * onPress.
   */
  onPressSecondary: () => void;
  onDismiss: () => void;
};

/** The first word of a title is the item's icon, unless the item is pinned. */
export function splitTitle({ title, isPinned }: Pick<NotificationItem, 'title' | 'isPinned'>) {
  // A pinned title stays whole and a missing one stays as it is, both without an icon.
  if (!title || isPinned) return { heading: title };
  // "🎉 Great news" gives 🎉 and "Great news". A single word becomes the icon and leaves an empty
  // heading, which isn't drawn.
  const [icon, ...words] = title.split(' ');
  return { icon, heading: words.join(' ') };
}

function ItemIcon({ logo, text }: { logo: NotificationItem['logo']; text?: string }) {
  // A logo that starts with "http" is loaded as an address; any other text is passed on unchanged.
  if (logo) return <InstitutionLogo size={32} logo={logo.startsWith('http') ? { kind: 'network', uri: logo } : logo} />;
  if (text) return <Text size="small">{text}</Text>;
  return <Icon name="dollar-sign" size={16} color="content.primary" />;
}

export function Notification({ data, onPress, onPressSecondary, onDismiss }: Props) {
  const { body, actionLabel, createdAt, readAt, isPinned, logo } = data;
  const { icon, heading } = splitTitle(data);
  // Pinned items keep the stronger colour even after they are read.
  const color = isPinned || !readAt ? 'content.primary' : 'content.secondary';
  // The title is drawn as a Markdown heading, so that marks inside it work. This rule brings it
  // down to small text in the item's colour.
  const rules: MarkdownRules = {
    heading: ({ key }, children) => (
      <Text key={key} size="small" fontStyle="medium" color={color}>
        {children}
      </Text>
    ),
  };

  return (
    <View className="border-b border-divider-primary bg-background-primary">
      <Touchable onPress={actionLabel ? onPressSecondary : onPress} className="flex-row gap-sm p-default">
        <View className="size-8 items-center justify-center overflow-hidden rounded-full bg-background-secondary">
          <ItemIcon logo={logo} text={icon} />
        </View>
        <View className="min-w-0 flex-1 gap-2xs">
          {!!heading && <Markdown rules={rules}>{`# ${heading}`}</Markdown>}
          {!!body && (
            <Markdown textSize="small" textColor={color}>
              {body}
            </Markdown>
          )}
        </View>
        <RelativeDateLabel short date={createdAt} size="xsmall" color="content.secondary" className="shrink-0" />
      </Touchable>
      {!!actionLabel && (
        <View className="-mt-2xs flex-row gap-xs pb-default pl-15 pr-default">
          <QelButton size="sm" variant="primary" aria-label={`${actionLabel}: ${heading}`} onPress={onPress}>
            {actionLabel}
          </QelButton>
          <QelButton size="sm" aria-label={`Dismiss: ${heading}`} onPress={onDismiss}>
            Dismiss
          </QelButton>
        </View>
      )}
    </View>
  );
}

/*
 * Lays out a row for a person outside the member list: two lines of text, an optional extra
 * control and a button for removal. Invitations and access grants both use it and supply their own
 * wording and callbacks.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { QelText } from '@/components/qel/QelText';

/**
 * email is simply the upper line of text, and access grants put a name there when they have one.
 * removeLabel is what a screen reader announces, since the button shows just an icon. children
 * stand between the text and that button, as the resend control does.
 */
type Props = { email: string; caption: string; removeLabel: string; onRemove: () => void; children?: ReactNode };

/** Somebody who isn't a member: invited, or let in for a while. */
export function PersonRow({ email, caption, removeLabel, onRemove, children }: Props) {
  return (
    <View className="min-h-16 flex-row items-center gap-sm border-b border-divider-primary px-default py-sm">
      <View className="flex-1 gap-3xs">
        <QelText weight="medium" numberOfLines={2}>
          {email}
        </QelText>
        <QelText size="sm" color="secondary">
          {caption}
        </QelText>
      </View>
      {children}
      <Touchable useMinimumArea aria-label={removeLabel} onPress={onRemove}>
        <Icon name="x" size={16} color="content.secondary" />
      </Touchable>
    </View>
  );
}

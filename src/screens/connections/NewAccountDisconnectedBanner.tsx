/*
 * Puts the content for a disconnected new account into a padded card, keeping style for the card
 * and passing every other prop on.
 */
import type { ComponentProps } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Card } from '@/components/kit/layout/Card';
import { NewAccountDisconnectedContent } from './repair/NewAccountDisconnectedContent';

type Props = ComponentProps<typeof NewAccountDisconnectedContent> & { style?: StyleProp<ViewStyle> };

export function NewAccountDisconnectedBanner({ style, ...props }: Props) {
  return (
    <Card padding style={style}>
      <NewAccountDisconnectedContent {...props} />
    </Card>
  );
}

/*
 * Wraps a picture in a button with a camera badge, and shows that a change is under way. It keeps
 * no state: the parent runs the change and holds `isBusy` true until it ends.
 */
import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { Touchable } from '../buttons/Touchable';
import { Icon } from './Icon';

type Props = PropsWithChildren<{
  accessibilityLabel: string;
  /** Lays a spinner over the picture, and takes no press. */
  isBusy: boolean;
  onPress: () => void;
}>;

/** A round picture that a press changes. */
export function EditablePicture({ accessibilityLabel, isBusy, onPress, children }: Props) {
  // While busy the button is disabled, which stops a second press from starting another change.
  // The spinner's layer follows the children, so it lies on top of them and is clipped to the same
  // circle. The badge sits outside that clipping view, which would otherwise cut it off at the
  // corner.
  return (
    <View className="items-center">
      <Touchable aria-label={accessibilityLabel} aria-busy={isBusy} disabled={isBusy} onPress={onPress}>
        <View className="overflow-hidden rounded-full bg-background-primary shadow-sm">
          {children}
          {isBusy && (
            <View className="absolute inset-0 items-center justify-center bg-black/30">
              <QelSpinner />
            </View>
          )}
        </View>
        <View className="absolute right-0 bottom-0 size-8 items-center justify-center rounded-full border border-border-primary bg-background-primary">
          <Icon name="camera" />
        </View>
      </Touchable>
    </View>
  );
}

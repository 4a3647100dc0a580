/*
 * An eye button without state of its own: the parent says whether the text is shown. Label and
 * icon tell what a press will do, not how things are now.
 */
import { Touchable } from '@/components/kit/buttons/Touchable';
import { Icon } from '@/components/kit/media/Icon';
import { keepFocusProps } from '@/platform/inputProps';

export function PasswordToggle({ isShown, onPress }: { isShown: boolean; onPress: () => void }) {
  return (
    <Touchable
      useMinimumArea
      aria-label={isShown ? 'Hide password' : 'Show password'}
      onPress={onPress}
      {...keepFocusProps}
    >
      <Icon name={isShown ? 'eye-off' : 'eye'} size={16} color="content.primary" />
    </Touchable>
  );
}

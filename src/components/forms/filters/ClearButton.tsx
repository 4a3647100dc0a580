/*
 * Draws a link-coloured "Clear" that can be pressed; what gets cleared is up to the caller.
 */
import { Touchable } from '@/components/kit/buttons/Touchable';
import { CapsHeading } from '../CapsHeading';

export function ClearButton({ onPress }: { onPress: () => void }) {
  return (
    <Touchable useMinimumArea onPress={onPress}>
      <CapsHeading role={undefined} color="content.link">
        Clear
      </CapsHeading>
    </Touchable>
  );
}

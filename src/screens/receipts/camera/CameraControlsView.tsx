/*
 * Draws the layer over a live camera picture: buttons to close, choose a photo and switch the
 * flash at the top, a frame with a hint in the middle and the shutter below. It holds no state.
 * Flash mode and readiness come in as props and presses go out through callbacks, so the flash
 * button changes only once the parent passes another flashMode.
 */
import { Touchable } from '@/components/kit/buttons/Touchable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { cn } from '@/theme/classNames';
import { HeaderButton, HeaderContainer } from './HeaderContainer';

export type FlashMode = 'off' | 'on';

type Props = {
  /**
   * Without a flash, its button is left out and not just disabled.
   */
  hasFlash: boolean;
  flashMode: FlashMode;
  /** While the camera starts, there is nothing to take. */
  isStarting?: boolean;
  onDismiss: () => void;
  onSelectFromGallery: () => void;
  /**
   * Isn't called while isStarting is set, as the shutter is disabled and dimmed then. Closing and
   * choosing a photo still work.
   */
  onCapturePhoto: () => void;
  /**
   * Doesn't say which mode comes next; the parent has to derive it from the current one.
   */
  onToggleFlashMode: () => void;
};

/**
 * Each entry pins a square to one corner and draws just the two borders that meet there, which
 * leaves the sides of the frame open. The strings are React keys too, so they have to differ.
 */
const CORNERS = [
  'top-0 left-0 rounded-tl-lg border-t-3 border-l-3',
  'top-0 right-0 rounded-tr-lg border-t-3 border-r-3',
  'bottom-0 left-0 rounded-bl-lg border-b-3 border-l-3',
  'right-0 bottom-0 rounded-br-lg border-r-3 border-b-3',
];

/** Where to hold the receipt. The photo takes in what lies around it as well. */
function ReceiptFrame() {
  // Without pointer events, touches on the frame go to what lies beneath it. It takes four fifths
  // of the width and the height that is left, each up to a limit.
  return (
    <QelView className="max-h-160 w-4/5 max-w-90 flex-1" style={{ pointerEvents: 'none' }}>
      {CORNERS.map((place) => (
        <QelView key={place} className={`absolute size-9 border-white ${place}`} />
      ))}
    </QelView>
  );
}

/** What lies over the live picture. */
export function CameraControlsView(props: Props) {
  // Anything but 'off' counts as on, so a mode added to FlashMode would light the button without a
  // change here.
  const isFlashOn = props.flashMode !== 'off';
  return (
    <QelView className="absolute inset-0 items-center justify-end gap-lg px-default pt-28 pb-12">
      <HeaderContainer>
        <HeaderButton name="x" label="Close" onPress={props.onDismiss} />
        <QelView className="flex-row gap-sm">
          <HeaderButton name="image" label="Choose a photo" onPress={props.onSelectFromGallery} />
          {props.hasFlash && (
            <HeaderButton
              name={isFlashOn ? 'zap' : 'zap-off'}
              label="Flash"
              isOn={isFlashOn}
              onPress={props.onToggleFlashMode}
            />
          )}
        </QelView>
      </HeaderContainer>
      <QelView className="w-full flex-1 items-center justify-center">
        <ReceiptFrame />
      </QelView>
      <QelView className="rounded-full bg-black/60 px-default py-2xs">
        <QelText size="sm" weight="medium" color="white" className="text-center">
          Fit the whole receipt in the frame
        </QelText>
      </QelView>
      <Touchable
        hapticFeedback
        aria-label="Take photo"
        disabled={props.isStarting}
        onPress={props.onCapturePhoto}
        className="size-18 items-center justify-center rounded-full border-4 border-white"
      >
        <QelView className={cn('size-14 rounded-full bg-white', props.isStarting && 'opacity-40')} />
      </Touchable>
    </QelView>
  );
}

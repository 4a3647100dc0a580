// The dashboard needs no gestures but these. On pointer events, they spare the first screen the gesture library.
import { useEffect, useEffectEvent, useRef, type PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { cancelPress } from './cancelPress';
import './gestures.css';
import type { Drag, LongPressAreaProps, SidewaysDragProps } from './gestureTypes';

const LONG_PRESS_MS = 500;
const LONG_PRESS_SLACK = 10;
/** A drag's speed is that of its last moments. */
const SPEED_WINDOW_MS = 100;

/** The touches that an area has taken for itself, by their first event. */
const taken = new WeakSet<PointerEvent>();

/**
 * Calls `onTouch` when a finger or the main button goes down inside the element that gets the returned ref. Its signal
 * is aborted when that touch is over.
 */
function useTouches(onTouch: (down: PointerEvent, over: AbortController, area: Element) => void) {
  const ref = useRef<HTMLDivElement>(null);
  const handleTouch = useEffectEvent(onTouch);
  useEffect(() => {
    const area = ref.current?.firstElementChild;
    if (!area) return;
    let over: AbortController | undefined;
    const begin = (down: Event) => {
      if (!(down instanceof PointerEvent) || !down.isPrimary || down.button !== 0) return;
      over?.abort();
      const touch = (over = new AbortController());
      handleTouch(down, touch, area);
      for (const name of ['pointerup', 'pointercancel'] as const) follow(down, name, touch, () => touch.abort());
    };
    area.addEventListener('pointerdown', begin);
    return () => {
      area.removeEventListener('pointerdown', begin);
      over?.abort();
    };
  }, []);
  return ref;
}

function follow(
  down: PointerEvent,
  name: 'pointermove' | 'pointerup' | 'pointercancel',
  { signal }: AbortController,
  listener: (event: PointerEvent) => void,
) {
  window.addEventListener(name, (event) => event.pointerId === down.pointerId && listener(event), {
    capture: true,
    signal,
  });
}

export function GestureRoot({ children }: PropsWithChildren) {
  return <View style={styles.fill}>{children}</View>;
}

export function SidewaysDrag({ startsAfter, givesUpAfter, children, ...props }: SidewaysDragProps) {
  const handlers = useRef(props);
  useEffect(() => void (handlers.current = props));

  const ref = useTouches((down, over, area) => {
    let start: PointerEvent | undefined;
    let recent = [down];

    function measure(event: PointerEvent): Drag {
      recent = [...recent.filter(({ timeStamp }) => event.timeStamp - timeStamp < SPEED_WINDOW_MS), event];
      const [earlier = event] = recent;
      return {
        x: event.clientX - area.getBoundingClientRect().left,
        translationX: event.clientX - (start ?? down).clientX,
        velocityX: (1000 * (event.clientX - earlier.clientX)) / (event.timeStamp - earlier.timeStamp || Infinity),
      };
    }

    follow(down, 'pointermove', over, (event) => {
      if (start) return handlers.current.onMove(measure(event));
      if (taken.has(down) || Math.abs(event.clientY - down.clientY) > givesUpAfter) return over.abort();
      if (Math.abs(event.clientX - down.clientX) <= startsAfter) return;
      taken.add(down);
      start = event;
      cancelPress();
      handlers.current.onStart(measure(event));
    });
    follow(down, 'pointerup', over, (event) => start && handlers.current.onEnd(measure(event)));
    // A cancelled touch has no position of its own.
    follow(
      down,
      'pointercancel',
      over,
      () => start && handlers.current.onEnd({ ...measure(recent.at(-1) ?? down), velocityX: 0 }),
    );
  });

  return (
    <div ref={ref} className="sideways-drag" onDragStart={(event) => event.preventDefault()}>
      {children}
    </div>
  );
}

/** A right click and the keyboard's menu key count as a long press too. */
export function LongPressArea({ onLongPress, children }: LongPressAreaProps) {
  const ref = useTouches((down, over) => {
    const timer = setTimeout(() => {
      cancelPress();
      onLongPress();
    }, LONG_PRESS_MS);
    over.signal.addEventListener('abort', () => clearTimeout(timer));
    follow(down, 'pointermove', over, ({ clientX, clientY }) => {
      if (Math.hypot(clientX - down.clientX, clientY - down.clientY) > LONG_PRESS_SLACK) over.abort();
    });
  });

  return (
    <div
      ref={ref}
      className="long-press-area"
      onContextMenu={(event) => {
        event.preventDefault();
        onLongPress();
      }}
    >
      {children}
    </div>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });

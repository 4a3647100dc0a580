import { useMemo, useState, type ComponentProps, type ComponentRef } from 'react';
import { ScrollView } from 'react-native';
import { useAnimatedRef, useScrollOffset, type AnimatedRef } from 'react-native-reanimated';
import { mergeRefs } from '@/components/qel/compound/mergeRefs';

type ScrollArea = ComponentRef<typeof ScrollView>;
type ScrollProps = ComponentProps<typeof ScrollView>;

function TrackedScrollView({ tracker, ref, ...props }: ScrollProps & { tracker: AnimatedRef<ScrollArea> }) {
  const refs = useMemo(() => mergeRefs<ScrollArea>((view) => void (view && tracker(view)), ref), [tracker, ref]);
  return <ScrollView {...props} ref={refs} />;
}

/** How far a recycling list is scrolled, for styles that follow it on the UI thread. Give the list the component. */
export function useScrollOffsetOfList() {
  const tracker = useAnimatedRef<ScrollArea>();
  const offset = useScrollOffset(tracker);
  const [renderScrollComponent] = useState(() => (props: ScrollProps) => (
    <TrackedScrollView {...props} tracker={tracker} />
  ));
  return { offset, renderScrollComponent };
}

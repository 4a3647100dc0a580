/*
 * Wraps the native scroll view with the app's habits: scrolling to the top, keeping its place and
 * following the focused field. The hooks read one inner ref, and the caller's ref is served from
 * it.
 */
import { useEffect, useImperativeHandle, useRef, type ComponentRef, type Ref } from 'react';
import { ScrollView as NativeScrollView, type ScrollViewProps as NativeScrollViewProps } from 'react-native';
import { useKeptPlace } from '@/navigation/useKeptPlace';
import { useScrollToTop } from '@/navigation/useScrollToTop';
import { followFocusedField } from '@/platform/focusedField';
import type { Theme } from '@/theme/Theme';
import { spacePx, staticTheme } from '@/theme/tokens';

/**
 * Both scales in one lookup; where they share a key, the value from `spacePx` wins.
 */
const SIDE_PADDINGS = { ...staticTheme.spacing, ...spacePx };

type Handle = ComponentRef<typeof NativeScrollView>;

export type ScrollViewProps = NativeScrollViewProps & {
  /** Turn it off where the screen itself keeps the focused field clear of the keyboard. */
  avoidKeyboard?: boolean;
  /**
   * The value found is read as a whole number, so '16px' would give a padding of 16.
   */
  sidePadding?: keyof Theme['spacing'] | keyof typeof spacePx;
  ref?: Ref<Handle>;
};

export function ScrollView({
  avoidKeyboard = true,
  sidePadding,
  contentContainerStyle,
  ref,
  ...props
}: ScrollViewProps) {
  const view = useRef<Handle>(null);
  // The inner ref is already taken by the hooks, so the caller's ref is handed the same native
  // view once it is mounted.
  useImperativeHandle(ref, () => view.current!, []);
  // A horizontal list gives null, which leaves the two hooks below without a view to act on.
  const getList = () => (props.horizontal ? null : view.current);
  useScrollToTop(getList);
  useKeptPlace(getList, { isWhole: true });
  useEffect(() => (avoidKeyboard ? followFocusedField(() => view.current) : undefined), [avoidKeyboard]);

  return (
    <NativeScrollView
      keyboardShouldPersistTaps="handled"
      {...props}
      ref={view}
      contentContainerStyle={[
        sidePadding && { paddingHorizontal: parseInt(String(SIDE_PADDINGS[sidePadding]), 10) },
        contentContainerStyle,
      ]}
    />
  );
}

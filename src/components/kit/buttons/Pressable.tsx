// The kits share one pressable; its children and its style may be functions of the press state.
export { QelPressable as Pressable, type QelPressableProps as PressableProps } from '@/components/qel/QelPressable';

import type { ComponentRef } from 'react';
import type { View } from 'react-native';

export function ifInView(view: ComponentRef<typeof View> | null, callback: () => void) {
  // It tells of the element's place once by itself, without having the page laid out for that.
  const observer = new IntersectionObserver(([entry]) => {
    observer.disconnect();
    if (entry?.isIntersecting) callback();
  });
  if (view) observer.observe(view as unknown as Element);
  return () => observer.disconnect();
}

import { useEffect, useState } from 'react';

import { onKeyboardVisibilityChange } from '@/platform/keyboard';

/** Whether the on-screen keyboard is up. False until the first change after the component has shown. */
export function useKeyboard() {
  const [isVisible, setIsVisible] = useState(false);
  useEffect(() => onKeyboardVisibilityChange(setIsVisible), []);
  return { isVisible };
}

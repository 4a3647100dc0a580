import { Keyboard, TextInput, type ScrollView } from 'react-native';
import type { ComponentRef } from 'react';
import { isIOS } from './device';

const MARGIN = 16;

type ScrollArea = ComponentRef<typeof ScrollView>;

/** Scrolls just as far as it takes to show the field that has the focus, if it lies in this area. */
function showFocusedField(area: ScrollArea) {
  const content = area.getInnerViewRef();
  if (!content) return;
  TextInput.State.currentlyFocusedInput()?.measureLayout(content, (_left, top, _width, height) => {
    area.measureInWindow((_x, areaTop, _areaWidth, areaHeight) => {
      content.measureInWindow((_contentX, contentTop) => {
        const y = top + height + MARGIN - areaHeight;
        if (y > areaTop - contentTop) area.scrollTo({ y });
      });
    });
  });
}

/** For a scroll area that has made way for the keyboard. Android then shows the focused field by itself. */
export function followFocusedField(getArea: () => ScrollArea | null): () => void {
  if (!isIOS) return () => {};
  const subscription = Keyboard.addListener('keyboardDidShow', () => {
    const area = getArea();
    if (area) showFocusedField(area);
  });
  return () => subscription.remove();
}

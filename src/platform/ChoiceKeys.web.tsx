import { useEffect, useRef, type KeyboardEvent } from 'react';
import type { ChoiceKeysProps } from './ChoiceKeys';

const CHOICE =
  ':is(button, [role="radio"], [role="checkbox"], [role="menuitem"]):not(:disabled, [aria-disabled="true"])';
/** Makes something instead of choosing it. */
const ACTION = '[aria-haspopup]';
const CONTENTS = { display: 'contents' };

/** The arrow keys go through the choices. From the search, Enter goes to the first one, and there it chooses. */
export function ChoiceKeys({ search, isInView, children }: ChoiceKeysProps) {
  const top = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const hasSearch = Boolean(search);

  const findInput = () => top.current?.querySelector('input');
  const findChoices = () => Array.from(list.current?.querySelectorAll<HTMLElement>(CHOICE) ?? []);

  useEffect(() => {
    if (!isInView || hasSearch) return;
    // A frame later, when a menu around them has noted where the focus was, to give it back.
    const frame = requestAnimationFrame(() => {
      const choices = findChoices();
      (choices.find(({ ariaChecked }) => ariaChecked === 'true') ?? choices[0])?.focus();
    });
    return () => cancelAnimationFrame(frame);
  }, [isInView, hasSearch]);

  function handleKeyDown(event: KeyboardEvent) {
    const { key, target, nativeEvent } = event;
    if (nativeEvent.isComposing || event.altKey || event.ctrlKey || event.metaKey) return;
    const input = findInput();
    const choices = findChoices();
    const place = choices.findIndex((choice) => choice === target);
    if (place < 0 && target !== input) return;

    if (key === 'ArrowDown' || key === 'ArrowUp' || (key === 'Enter' && target === input)) {
      event.preventDefault();
      const next = place + (key === 'ArrowUp' ? -1 : 1);
      const firstChoice = key === 'Enter' && choices.find((choice) => !choice.matches(ACTION));
      (firstChoice || (next === -1 ? input : choices[next]))?.focus();
    } else if (key.length === 1 && key !== ' ' && place >= 0) {
      // Typing goes on with the search.
      input?.focus();
    }
  }

  return (
    // Text fields stop key events on their way up.
    <div onKeyDownCapture={handleKeyDown} style={CONTENTS}>
      <div ref={top} style={CONTENTS}>
        {search}
      </div>
      <div ref={list} style={CONTENTS}>
        {children}
      </div>
    </div>
  );
}

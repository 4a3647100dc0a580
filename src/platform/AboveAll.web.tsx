import './aboveAll.css';
import { useLayoutEffect, useState, type PropsWithChildren } from 'react';
import { createPortal } from 'react-dom';

const FOCUS_EVENTS = ['focusin', 'focusout', 'focus', 'blur'];
const keepToItself = (event: Event) => event.stopImmediatePropagation();

/** A field that is left saves or formats what stands in it. Here nobody has left it, so it hears nothing. */
function moveFocusUnnoticed(target: Element | null) {
  for (const type of FOCUS_EVENTS) window.addEventListener(type, keepToItself, true);
  if (target instanceof HTMLElement) target.focus({ preventScroll: true });
  for (const type of FOCUS_EVENTS) window.removeEventListener(type, keepToItself, true);
}

/** Hidden parts of a page can't be found, focused or read out, but keep their state, and their frames stay loaded. */
export function AboveAll({ children }: PropsWithChildren) {
  const [host] = useState(() =>
    Object.assign(document.createElement('div'), { className: 'above-all', role: 'main', tabIndex: -1 }),
  );

  useLayoutEffect(() => {
    const focused = document.activeElement;
    document.body.append(host);
    moveFocusUnnoticed(host);
    document.body.classList.add('is-covered');
    return () => {
      document.body.classList.remove('is-covered');
      moveFocusUnnoticed(focused);
      host.remove();
    };
  }, [host]);

  return createPortal(children, host);
}

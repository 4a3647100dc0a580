import { useState, type PropsWithChildren } from 'react';
import { createPortal } from 'react-dom';

// The level of the modals that hold sheets: among equals the later one is on top, so the next sheet covers this.
const LAYER = { position: 'fixed', inset: 0, zIndex: 9999, display: 'flex', pointerEvents: 'none' } as const;

export function AboveSheets({ children }: PropsWithChildren) {
  const [isLifted] = useState(() => document.querySelector('[aria-modal="true"]') !== null);
  return isLifted ? createPortal(<div style={LAYER}>{children}</div>, document.body) : children;
}

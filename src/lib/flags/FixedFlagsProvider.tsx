import { mapValues } from 'es-toolkit';
import { type ReactNode, useMemo } from 'react';

import { type FlagSnapshot, type ServiceTreatment, SplitContext } from './SplitContext';

type Props = {
  /** Treatments by flag name. A flag that is not named reads "control". */
  flags?: Record<string, string | ServiceTreatment>;
  children?: ReactNode;
};

/** Answers the flag hooks without the service, for stories and tests. */
export function FixedFlagsProvider({ flags, children }: Props) {
  const value = useMemo(() => {
    const treatments = mapValues(flags ?? {}, (flag) => (typeof flag === 'string' ? { treatment: flag } : flag));
    const snapshot: FlagSnapshot = { status: 'ready', treatments };
    return { user: snapshot, anonymous: snapshot };
  }, [flags]);
  return <SplitContext value={value}>{children}</SplitContext>;
}

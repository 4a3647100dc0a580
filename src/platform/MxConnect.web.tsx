import type { MxConnectProps } from './MxConnect';

/** A browser links through the stand-in only. */
export const MxConnect = (_props: MxConnectProps) => null;

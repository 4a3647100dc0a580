import type { FinicityConnectProps } from './FinicityConnect';

/** A browser links through the stand-in only. */
export const FinicityConnect = (_props: FinicityConnectProps) => null;

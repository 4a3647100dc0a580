import { Component, type ReactNode } from 'react';

import { captureException } from './errorService';

type Props = {
  /** Drawn in place of the children once drawing them has failed. */
  errorComponent?: ReactNode;
  /** Reports the failure unless given. */
  onError?: (error: Error) => void;
  children?: ReactNode;
};

/** Keeps a failure in one part of a screen from taking the app down. */
export class ErrorBoundary extends Component<Props, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: Error) {
    (this.props.onError ?? captureException)(error);
  }

  override render() {
    return this.state.hasFailed ? this.props.errorComponent : this.props.children;
  }
}

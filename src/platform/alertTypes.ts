export type AlertButton = {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
};

export type AlertOptions = {
  /** Lets a press beside the alert close it (Android and the browser). */
  cancelable?: boolean;
  /** Runs when the alert closes without one of its buttons. */
  onDismiss?: () => void;
  /** Belongs to what covers the app, such as the lock, and doesn't wait for it to go. */
  isAboveCover?: boolean;
};

export type ShowAlert = (title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions) => void;

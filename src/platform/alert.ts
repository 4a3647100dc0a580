import { Alert } from 'react-native';

import type { ShowAlert } from './alertTypes';

export type { AlertButton, AlertOptions } from './alertTypes';

/** Shows a system alert. It belongs to no screen, so it outlives screens and changes of root. */
export const showAlert: ShowAlert = (...alert) => Alert.alert(...alert);

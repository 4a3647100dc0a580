/*
 * Builds and reports the errors of the home screen widgets. Each exported function is bound to one
 * error type and takes the details of a single failure; all of them go through captureWidgetError,
 * so reports share one name and one set of tags. The functions return the error instead of
 * throwing it, which leaves the caller free to carry on.
 */
import { captureException } from '@/lib/errors/errorService';

export const AndroidWidgetErrorType = {
  INVALID_NAME: 'Android widget name does not exist in the widget map',
  SETTINGS_NOT_FOUND: 'Widget settings not found',
  SETTINGS_MISMATCH: 'Widget settings mismatch',
  FAILED_TO_OPEN_URL: 'Failed to open URL for widget',
  FAILED_TO_UPDATE_SETTINGS: 'Failed to update settings for widget',
  NOT_FOUND: 'Widget not found on device home screen',
  SETTINGS_STORAGE_ERROR: 'Failed to store widget settings',
  UNHANDLED_CLICK_ACTION: 'Unhandled click action',
  API_ERROR: 'Android Widget API Error',
  CONFIG_ERROR: 'Android Widget Configuration Error',
} as const;

/**
 * The union of the message texts above, so a free-form message does not compile.
 */
type WidgetErrorType = (typeof AndroidWidgetErrorType)[keyof typeof AndroidWidgetErrorType];

type WidgetErrorDetails = {
  /** Empty where no widget is concerned, as is the name. */
  widgetId: string | number;
  widgetName: string;
  /** The operation that failed. */
  context?: string;
  /**
   * Handed to the Error constructor, which keeps the original failure as the cause.
   */
  options?: { cause?: unknown };
};

function captureWidgetError(
  errorType: WidgetErrorType,
  { widgetId, widgetName, context, options }: WidgetErrorDetails,
): Error {
  // The type's text is the message itself, and tests match on it; details of the single case
  // belong in the tags and extras, so that messages stay uniform.
  const error = new Error(errorType, options);
  error.name = 'AndroidWidgetError';
  // As a string, the id 17 and the id "17" give the same tag.
  const tags = { widgetId: String(widgetId), widgetName, errorType };
  // An empty context is reported as "unknown", just like a missing one.
  captureException(error, { tags, extra: { widgetData: { ...tags, context: context || 'unknown' } } });
  return error;
}

const makeCapture = (errorType: WidgetErrorType) => (details: WidgetErrorDetails) =>
  captureWidgetError(errorType, details);

export const captureWidgetInvalidNameError = makeCapture(AndroidWidgetErrorType.INVALID_NAME);
export const captureWidgetSettingsNotFoundError = makeCapture(AndroidWidgetErrorType.SETTINGS_NOT_FOUND);
export const captureWidgetSettingsMismatchError = makeCapture(AndroidWidgetErrorType.SETTINGS_MISMATCH);
export const captureWidgetFailedToOpenURLError = makeCapture(AndroidWidgetErrorType.FAILED_TO_OPEN_URL);
export const captureWidgetFailedToUpdateSettingsError = makeCapture(AndroidWidgetErrorType.FAILED_TO_UPDATE_SETTINGS);
export const captureWidgetNotFoundError = makeCapture(AndroidWidgetErrorType.NOT_FOUND);
export const captureWidgetSettingsStorageError = makeCapture(AndroidWidgetErrorType.SETTINGS_STORAGE_ERROR);
export const captureWidgetUnhandledClickActionError = makeCapture(AndroidWidgetErrorType.UNHANDLED_CLICK_ACTION);
export const captureWidgetApiError = makeCapture(AndroidWidgetErrorType.API_ERROR);
export const captureWidgetConfigError = makeCapture(AndroidWidgetErrorType.CONFIG_ERROR);

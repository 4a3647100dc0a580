/** Only Android has widgets that the app draws. */
export function takeWidgetTasks(): void {}

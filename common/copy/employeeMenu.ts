/**
 * Explains the feature flag tools for employees, above all their limits: an override stays in this
 * app, and viewing as a non-employee leaves direct employee checks untouched.
 */
export const EMPLOYEE_MENU = {
  FEATURE_FLAGS: {
    WARNING: 'An override is for testing in this app only. It changes neither the flag service nor the backend.',
    VIEW_AS_NON_EMPLOYEE_TOOLTIP: {
      DESCRIPTION: 'Evaluates feature flags as they would be for a member who is not an employee.',
      NOT_AFFECTED_TITLE: 'Not affected by this toggle:',
      NOT_AFFECTED_ITEMS: ['Backend state', 'Direct employee checks (assistant debug info, savings goal internals)'],
    },
  },
};

/**
 * Tells visitors of the demo what is disabled and invites them to sign up.
 */
export const DEMO_HOUSEHOLD = {
  PAGE_DISABLED: 'This page is disabled in demo mode',
  FEATURE_DISABLED: 'This feature is disabled in demo mode',
  MODAL_SUBTITLE: 'Please sign up to access all of the features Quorvan has to offer.',
};

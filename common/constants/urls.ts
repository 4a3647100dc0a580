// The one setting that shared texts need. It is read here because `common` can't import the app's settings.
export const SITE_DOMAIN = process.env.EXPO_PUBLIC_SITE_DOMAIN || 'quorvan.example';

export const SUPPORT_EMAIL = `support@${SITE_DOMAIN}`;
export const TERMS_OF_USE_URL = `https://${SITE_DOMAIN}/terms`;
export const PRIVACY_POLICY_URL = `https://${SITE_DOMAIN}/privacy`;
export const STATIC_ASSETS_BASE_URL = `https://static.${SITE_DOMAIN}`;

export const HELP_CENTER_URL = `https://help.${SITE_DOMAIN}/hc/en-us`;
export const HELP_CENTER_AI_ASSISTANT = `${HELP_CENTER_URL}/articles/ai-assistant`;
export const HELP_CENTER_GOALS_V3_REFUNDS_URL = `${HELP_CENTER_URL}/articles/refunds-in-goals`;
export const APPLE_CARD_LOGO_URL = `${STATIC_ASSETS_BASE_URL}/institutions/apple-card.png`;

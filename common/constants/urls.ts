// The one setting that shared texts need. It is read here because `common` can't import the app's settings.
const OWN_SITE = process.env.EXPO_PUBLIC_SITE_DOMAIN;

/** While none is set, a name that nobody can register: addresses under it are recognised, and never opened. */
export const SITE_DOMAIN = OWN_SITE || 'quorvan.example';

/** Whether there is a web app apart from this one. The household server has none, so no text may send anyone there. */
export const HAS_OWN_SITE = Boolean(OWN_SITE);

/** Without a site of our own, links lead to the server's plain pages. `openURL` completes their paths. */
export const orServerPage = (url: string, page: string) => (OWN_SITE ? url : page);

export const SUPPORT_EMAIL = `support@${SITE_DOMAIN}`;
export const SUPPORT_EMAIL_URL = orServerPage(`mailto:${SUPPORT_EMAIL}`, '/about/help');
export const TERMS_OF_USE_URL = orServerPage(`https://${SITE_DOMAIN}/terms`, '/about/terms');
export const PRIVACY_POLICY_URL = orServerPage(`https://${SITE_DOMAIN}/privacy`, '/about/privacy');
export const STATIC_ASSETS_BASE_URL = `https://static.${SITE_DOMAIN}`;

/** The server's help page has a topic for each article. */
const serverHelp = (path: string) => `/about/help${path.replace(/^.*\//, '#')}`;
const helpPage = (path = '') => orServerPage(`https://help.${SITE_DOMAIN}/hc/en-us${path}`, serverHelp(path));
const blogPage = (path: string) => orServerPage(`https://${SITE_DOMAIN}/blog${path}`, serverHelp(path));

export const HELP_CENTER_URL = helpPage();
export const HELP_CENTER_AI_ASSISTANT = helpPage('/articles/ai-assistant');
export const HELP_CENTER_AI_IN_QUORVAN = helpPage('/articles/ai-in-quorvan');
export const HELP_CENTER_BUDGETS_ARTICLE_URL = helpPage('/articles/budgets');
export const HELP_CENTER_CONNECTION_ISSUES_URL = helpPage('/articles/connection-issues');
export const HELP_CENTER_CONNECTION_STATUS_US = helpPage('/articles/connection-status-us');
export const HELP_CENTER_DATA_PROVIDERS_URL = helpPage('/articles/data-providers-and-connections');
export const HELP_CENTER_DEBT_PAYDOWN_ARTICLE_URL = helpPage('/articles/debt-paydown');
export const HELP_CENTER_GOALS_V3_OVER_ALLOCATED_URL = helpPage('/articles/over-allocated-goal-accounts');
export const HELP_CENTER_GOALS_V3_REFUNDS_URL = helpPage('/articles/refunds-in-goals');
export const HELP_CENTER_ROLLOVER_ARTICLE_URL = helpPage('/articles/rollover');
export const BUSINESS_TRACKING_WALKTHROUGH_URL = helpPage('/articles/business-tracking-walkthrough');

export const CONNECTION_STATUS_DASHBOARD_URL = orServerPage(`https://status.${SITE_DOMAIN}`, '/about/help');

export const BLOG_DEBT_AVALANCHE_METHOD_URL = blogPage('/debt-avalanche-method');
export const BLOG_DEBT_SNOWBALL_METHOD_URL = blogPage('/debt-snowball-method');
export const BLOG_FLEX_BUDGET_URL = blogPage('/flex-budget');
export const BLOG_FLEX_VS_CATEGORY_BUDGET_URL = blogPage('/flex-vs-category-budget');

export const APPLE_CARD_LOGO_URL = `${STATIC_ASSETS_BASE_URL}/institutions/apple-card.png`;

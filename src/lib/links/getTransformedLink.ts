import { NAVIGATION_PATHS, TabRoute } from '@common/constants/navigation';

/** The route path that a link means: "/links/spending" leads to "cash-flow". */
export function getTransformedLink(path: string, query: Partial<Record<string, string>> = {}) {
  const routePath = path.replace(/^\/?(links\/)?/, '').replace(/^spending/, 'cash-flow');

  if (routePath.includes('budget-exceeded')) {
    const target = query.type === 'group' ? 'category-groups' : 'categories';
    const details = routePath.replace('budget-exceeded', target);
    // The month that it tells of, whenever somebody reads it.
    return query.month ? `${details}/${encodeURIComponent(query.month)}` : details;
  }
  if (routePath === 'transactions' && query.swipeToReview === 'true') {
    return NAVIGATION_PATHS.RAPID_TRANSACTION_REVIEW;
  }
  // They are about one insight, which such a link doesn't name.
  if (/^advice\/(insight|not-interested)\/?$/.test(routePath)) return 'advice';
  // Where the web app has its form.
  if (routePath === 'settings/contact-support') return 'dashboard/contact-support';
  return routePath;
}

/** From a category that a link opened, the way back leads to the budget. */
export function getTransformedLinkAdditionalNavigationArgs(routePath: string) {
  return /^(categories|category-groups)/.test(routePath) ? { backRouteName: TabRoute.Budget } : {};
}

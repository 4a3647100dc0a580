/*
 * Declares the routes of the support screens. Each screen sits behind a dynamic import, so
 * declaring a route doesn't load its code, and `.then` picks the named export out of the module.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { hideBackButton } from '@/navigation/presets';

export const ContactSupportScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./form/ContactSupportScreen').then((m) => m.ContactSupportScreen)),
  {
    routeName: 'ContactSupportScreen',
    path: 'dashboard/contact-support',
    title: 'Contact Support',
    navBarStyle: 'white',
    // Makes a link open it as the modal that it is everywhere else.
    ipadModalSize: 'medium',
  },
);

/**
 * Has no `path`, unlike its two neighbours, and takes the preset that hides the back button.
 */
export const ContactSupportSuccessScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./form/ContactSupportSuccessScreen').then((m) => m.ContactSupportSuccessScreen)),
  {
    routeName: 'ContactSupportSuccessScreen',
    backgroundColor: 'background.primary',
    title: 'Message sent',
    navBarStyle: 'white',
    options: hideBackButton,
  },
);

/**
 * The module is named only inside the loader; a static import of it here would undo the lazy
 * loading.
 */
export const DecagonChatScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./chat/DecagonChatScreen').then((m) => m.DecagonChatScreen)),
  { routeName: 'DecagonChatScreen', path: 'settings/decagon-chat', title: 'Support', ipadModalSize: 'large' },
);

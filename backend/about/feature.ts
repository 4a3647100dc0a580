import type { Feature } from '../frame/feature.ts';
import { markup, page } from '../frame/page.ts';
import { publicRoute } from '../frame/rest.ts';
import { showHelp } from './help.ts';
import { showPrivacy } from './privacy.ts';

const showTerms = () =>
  page(
    'Terms of use',
    markup`<p>No terms of use are set for this server. If you have a question, ask whoever runs it.</p>`,
  );

/** Where the app's links to terms, privacy and help lead while no address of their own is set. */
export const about: Feature = {
  name: 'about',
  routes: [
    publicRoute('GET', '/about/help', showHelp),
    publicRoute('GET', '/about/terms', showTerms),
    publicRoute('GET', '/about/privacy', ({ services, baseUrl }) => showPrivacy(services.settings, baseUrl)),
  ],
};

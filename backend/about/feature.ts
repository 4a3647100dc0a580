import type { Feature } from '../frame/feature.ts';
import { markup, page } from '../frame/page.ts';
import { publicRoute } from '../frame/rest.ts';
import { showHelp } from './help.ts';

const PAGES = {
  terms: ['Terms of use', 'No terms of use are set for this server.'],
  privacy: ['Privacy policy', 'No privacy policy is set for this server.'],
} as const;

/** Where the app's links to terms, privacy and help lead while no address of their own is set. */
export const about: Feature = {
  name: 'about',
  routes: [
    publicRoute('GET', '/about/help', showHelp),
    ...Object.entries(PAGES).map(([name, [title, text]]) =>
      publicRoute('GET', `/about/${name}`, () =>
        page(title, markup`<p>${text} If you have a question, ask whoever runs it.</p>`),
      ),
    ),
  ],
};

import { markup, page } from '../frame/page.ts';
import { isLoopback, type Settings } from '../settings.ts';

interface Recipient {
  who: string;
  /** What they are sent. */
  what: string;
}

/** What the app sends to an address that it was built with, by the setting's name. */
const SENT_BY_APP: Record<string, string> = {
  EXPO_PUBLIC_API_URL: 'All that you do in the app. It keeps your data there, not on this server.',
  EXPO_PUBLIC_WEB_APP_URL: 'The links with which you sign in on another device.',
  EXPO_PUBLIC_ANALYTICS_URL: 'What you do in the app, such as the screens that you open, with your name and email.',
  EXPO_PUBLIC_ERROR_REPORTING_DSN: 'Errors of the app, and what you did before them, with your name and email.',
  EXPO_PUBLIC_FLAG_SERVICE_URL:
    'The kind of device that you use and the app’s version, with an id for you and one for the device. It decides which features you see.',
  EXPO_PUBLIC_IMAGE_HOST_URL: 'The pictures and attachments that you upload.',
  EXPO_PUBLIC_IMAGE_DELIVERY_URL: 'Which uploaded pictures you look at.',
  EXPO_PUBLIC_PHOTO_SERVICE_URL: 'What you search for when you choose a photo for a goal.',
  EXPO_PUBLIC_INSTITUTION_STATUS_URL: 'Which banks and other institutions you look at.',
  EXPO_PUBLIC_COINBASE_URL: 'What you enter there to link Coinbase.',
  EXPO_PUBLIC_SUPPORT_CHAT_URL:
    'Your name, your email, the institutions that you have linked, and what you write, once you open the support chat.',
  EXPO_PUBLIC_LINK_CLICKS_URL: 'Which links in our messages you follow.',
  EXPO_PUBLIC_FEATURE_REQUESTS_URL: 'Your name and email, once you open the page for feature requests.',
  EXPO_PUBLIC_GOALS_FEEDBACK_URL: 'What you write as feedback on goals.',
  EXPO_PUBLIC_INSIGHT_FEEDBACK_URL: 'What you write as feedback on advice.',
};

const STYLE = `
  dl, dd { margin: 0; }
  dt { margin-top: 12px; }
  dd { color: var(--content-secondary); }
`;

const isOn = (value?: string) => value === '1' || value === 'true';

const placeOf = (host: string) => (isLoopback(host) ? 'on this machine' : host);

function listRecipients(settings: Settings, baseUrl: string) {
  const { mail, model, plaid, providers, appEnvironment } = settings;
  const recipients: Recipient[] = [];
  if (mail) {
    recipients.push({
      who: `The mail server ${placeOf(new URL(mail.url).hostname)}`,
      what: 'Every mail to you, such as codes to sign in with, and notifications with their amounts.',
    });
  }
  if (model) {
    recipients.push({
      who: `The language model ${model.name}, ${placeOf(new URL(model.url).hostname)}`,
      what: 'Your questions to the assistant, what was said before in the conversation, and the names and figures that answer them. You can turn the assistant off in the settings, under Preferences.',
    });
  }
  if (plaid) {
    recipients.push({
      who: 'Plaid',
      what: 'Which banks you search for and link, and what you enter to sign in there. It reads your accounts and transactions at the bank, and passes them on to this server.',
    });
  }
  if (providers.apple) recipients.push({ who: 'Apple', what: 'That you sign in here, if you do so with Apple.' });
  if (providers.google) recipients.push({ who: 'Google', what: 'That you sign in here, if you do so with Google.' });
  if (appEnvironment.EXPO_PUBLIC_RECAPTCHA_SITE_KEY) {
    recipients.push({ who: 'Google’s reCAPTCHA', what: 'What tells you from a robot, if you are asked on a phone.' });
  }
  if (isOn(appEnvironment.EXPO_PUBLIC_PUSH)) {
    recipients.push({ who: 'Apple or Google', what: 'That your phone takes notifications of this app.' });
  }

  const ownHosts = [baseUrl, settings.publicUrl].map((url) => url && URL.parse(url)?.host);
  for (const [name, what] of Object.entries(SENT_BY_APP)) {
    // A path leads to a page of this server.
    const url = URL.parse(appEnvironment[name] ?? '');
    const isOwn = !url || ownHosts.includes(url.host) || isLoopback(url.hostname);
    if (!isOwn) recipients.push({ who: url.hostname, what });
  }
  return recipients;
}

/** Says what holds with the settings in force, so that people know what they agree to. */
export function showPrivacy(settings: Settings, baseUrl: string) {
  const recipients = listRecipients(settings, baseUrl);
  const { mail, supportEmail, supportStaff, advisors } = settings;
  return page(
    'Privacy policy',
    [
      markup`<p>Your data is on the server of whoever gave you this address. If you have a question, ask them.</p>
        <article>
          <h2>What this server keeps</h2>
          <p>What you and your household enter, link and upload: who you are, your accounts, transactions, plans, receipts and
            files, your conversations with the assistant, and your messages to support.</p>
          <p>Passwords can’t be read back, and the secret of an authenticator app is encrypted. Nothing else is: whoever runs
            the server can read it.</p>
        </article>
        <article>
          <h2>Who else sees it</h2>
          <p>Everybody in your household sees all of its accounts and transactions. A picture or attachment opens for anybody who has
            its address, which can’t be guessed.</p>
          ${
            advisors.length > 0
              ? markup`<p>An advisor sees its accounts and latest transactions if the household’s owner mails them a link, for 30
                  days at most.</p>`
              : undefined
          }
          ${
            supportStaff.length > 0
              ? markup`<p>Those who support the app can use it as you if you let them in, for seven days at most.</p>`
              : undefined
          }
          <p>${
            mail && supportEmail
              ? 'Your messages to support are mailed to whoever answers them.'
              : 'Your messages to support wait on this server for whoever runs it.'
          }</p>
          ${
            mail
              ? undefined
              : markup`<p>Mails to you don’t leave this server. Whoever runs it can read them until it stops.</p>`
          }
        </article>`,
      recipients.length > 0
        ? markup`<article>
            <h2>To whom data is sent</h2>
            <dl>${recipients.map(({ who, what }) => markup`<dt><strong>${who}</strong></dt><dd>${what}</dd>`)}</dl>
          </article>`
        : markup`<article><h2>To whom data is sent</h2><p>To nobody.</p></article>`,
      markup`<article>
          <h2>How long it is kept</h2>
          <p>Until you delete it, and your messages to support as long as the household. If you leave the household, your
            accounts and transactions stay in it, but nothing new comes from the banks that you have logged in to.</p>
          <p>If the owner deletes the household in the security settings, all of it leaves the database at once. It stays in
            backups, and in the copies that the server makes before an update, of which it keeps three.</p>
        </article>`,
    ],
    { layout: 'cards', style: STYLE },
  );
}

import { markup, page, type Theme } from '../frame/page.ts';
import type { Settings } from '../settings.ts';
import { describeSupport } from './standIn.ts';

/** In the place of the browser's own arrow. Its grey reads in both themes. */
const CHEVRON = encodeURIComponent(
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="#8f887d" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"><path d="m6 9 6 6 6-6"/></svg>',
);

const STYLE = `
  html, body { height: 100%; }
  body { display: flex; flex-direction: column; background: var(--background-page); }
  main { display: flex; flex-direction: column; flex: 1; min-height: 0; width: 100%; max-width: 592px; padding: 0; text-align: left; }
  h1 { position: absolute; width: 1px; height: 1px; margin: -1px; overflow: hidden; clip-path: inset(50%); }
  [role='log'] { flex: 1; overflow-y: auto; padding: 16px; }
  [role='log'] p { width: fit-content; max-width: 85%; margin: 8px 0 0; padding: 10px 14px; border-radius: 16px 16px 16px 4px;
    background: var(--background-primary); color: var(--content-primary); white-space: pre-line; box-shadow: 0 1px 2px var(--shadow-card); }
  [role='log'] p.own { margin-left: auto; border-radius: 16px 16px 4px 16px; background: var(--background-brand);
    color: var(--content-white); box-shadow: none; }
  [role='log'] p.failure { color: var(--content-danger); }
  form { margin: 0; padding: 0 16px 8px; }
  fieldset { background: var(--background-primary); }
  select { display: block; width: 100%; padding: 12px 40px 12px 16px; border: 0; border-bottom: 1px solid var(--divider-primary);
    appearance: none; background: url("data:image/svg+xml,${CHEVRON}") no-repeat right 12px center / 18px; color: inherit;
    font: inherit; line-height: 24px; text-overflow: ellipsis; cursor: pointer; }
  select:focus-visible { outline: none; }
  option { background: var(--background-primary); color: var(--content-primary); }
  textarea { height: 48px; }
  button { margin-top: 12px; }
  button:disabled { opacity: 0.5; cursor: default; }
  [hidden] { display: none; }
`;

/** It speaks the app's chat protocol: it reports that it has loaded, and is told who the member is. */
const SCRIPT = `
  const log = document.querySelector('[role=log]');
  const form = document.querySelector('form');
  const { message, institution } = form.elements;
  const send = form.querySelector('button');
  const identity = {};

  function say(text, className) {
    const bubble = document.createElement('p');
    bubble.textContent = text;
    if (className) bubble.className = className;
    log.append(bubble);
    log.scrollTop = log.scrollHeight;
  }

  function offerInstitutions({ institutions, prefilledInstitutionData: preset }) {
    const known = Array.isArray(institutions) ? institutions : [];
    const isListed = preset && known.some(({ credentialId }) => credentialId === preset.credentialId);
    const chosen = institution.value || (preset && preset.credentialId) || '';
    institution.replaceChildren(new Option('Not about an institution', ''));
    for (const { name, credentialId } of isListed || !preset ? known : [preset, ...known]) {
      institution.append(new Option('About ' + name, credentialId));
    }
    institution.value = chosen;
    institution.hidden = institution.options.length < 2;
  }

  addEventListener('message', ({ source, data }) => {
    if ((source !== parent && source !== window) || typeof data !== 'string') return;
    let told;
    try {
      told = JSON.parse(data);
    } catch {
      return;
    }
    if (told.userId) identity.userId = told.userId;
    if (told.userIdAuth) Object.assign(identity, told.userIdAuth);
    if (told.metadata) offerInstitutions(told.metadata);
    send.disabled = !identity.userId || !identity.signature;
  });

  form.addEventListener('submit', async (event) => {
    event.preventDefault();
    if (send.disabled) return;
    const text = message.value;
    send.disabled = true;
    try {
      const body = JSON.stringify({ ...identity, message: text, credentialId: institution.value || undefined });
      const answer = await fetch(location.pathname, { method: 'POST', body });
      const { reply, ...refusal } = await answer.json();
      if (reply) {
        say(text, 'own');
        say(reply);
        message.value = '';
      } else {
        say(refusal.detail || Object.values(refusal).flat().join(' '), 'failure');
      }
    } catch {
      say('Your message could not be sent. Please try again.', 'failure');
    }
    send.disabled = false;
    message.focus();
  });

  setTimeout(() => {
    if (!identity.signature) say('We could not find out who you are. Please close the chat and open it again.', 'failure');
  }, 20000);

  const loaded = JSON.stringify({ type: 'DECAGON_LOADED' });
  if (window.ReactNativeWebView) window.ReactNativeWebView.postMessage(loaded);
  else if (parent !== window) parent.postMessage(loaded, '*');
`;

/** The chat that the app shows while no other is set. */
export const chatPage = (settings: Settings, theme?: Theme) =>
  page(
    'Support',
    markup`<div role="log" aria-label="Messages" tabindex="0">
        <p>Hello! How can we help?</p>
        <p>${describeSupport(settings)} Whoever answers does so by email.</p>
      </div>
      <form>
        <fieldset>
          <select name="institution" aria-label="Institution" hidden></select>
          <label>Message <textarea name="message" required minlength="12" maxlength="10000"></textarea></label>
        </fieldset>
        <button disabled>Send</button>
      </form>`,
    { framedBy: settings.allowedOrigins, theme, style: STYLE, script: SCRIPT },
  );

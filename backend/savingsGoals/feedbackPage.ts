import { attempts } from '../auth/attempts.ts';
import type { Visit } from '../frame/context.ts';
import { HOUR_MS } from '../frame/dates.ts';
import { markup, page } from '../frame/page.ts';
import { publicRoute, type RestRequest } from '../frame/rest.ts';

const MAX_LENGTH = 5000;
const MAX_MAILS_PER_HOUR = 20;

interface FeedbackForm {
  path: string;
  question: string;
  /** Of the mails. */
  subject: string;
}

/** The routes of a form that the app shows in a frame. It mails what is written to whoever runs the server. */
export function feedbackForm({ path, question, subject }: FeedbackForm) {
  const formPage = ({ services }: Visit, text = '', problem?: string) =>
    page(
      'Share your feedback',
      markup`<p>${question}</p>
        ${problem && markup`<p role="alert">${problem}</p>`}
        <form method="post">
          <fieldset><label>Feedback <textarea name="feedback" required maxlength="${String(MAX_LENGTH)}">${text}</textarea></label></fieldset>
          <button>Send</button>
        </form>`,
      { status: problem ? 400 : 200, framedBy: services.settings.allowedOrigins },
    );

  /** Anybody can send it, so only so much of it arrives. */
  async function send(visit: Visit, { body }: RestRequest) {
    const { settings } = visit.services;
    // The form has one field. To look through very many takes long.
    const [field] = body.toString().split('&', 1);
    const text = new URLSearchParams(field).get('feedback')?.trim() ?? '';
    if (!text || text.length > MAX_LENGTH) {
      return formPage(visit, text, `Please write up to ${MAX_LENGTH} characters.`);
    }
    if ((await attempts(visit, 'goals feedback', HOUR_MS).add()) > MAX_MAILS_PER_HOUR) {
      return formPage(visit, text, 'There is a lot of feedback right now. Please try again in an hour.');
    }
    visit.sendMail({ to: settings.mail?.from ?? 'feedback@localhost', subject, text });
    return page('Thank you', markup`<p>Your feedback was sent.</p>`, { framedBy: settings.allowedOrigins });
  }

  return [publicRoute('GET', path, (visit) => formPage(visit)), publicRoute('POST', path, send)];
}

/** For as long as savings goals are presented as new. */
export const feedbackRoutes = feedbackForm({
  path: '/about/goals-feedback',
  question: 'How do savings goals work for you, and what do you miss?',
  subject: 'Feedback on savings goals',
});
